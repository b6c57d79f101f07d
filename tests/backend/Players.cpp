/*
 * Gives players their identity, keeps their saved files and answers the smaller requests around
 * them. An installation and a sign-in are both keys that lead to a player id, and several keys may
 * lead to the same player. Saved files hang on that id, so whichever key leads there finds the
 * same state. Writes to them are checked against snapshot or revision numbers, and the answer is
 * the state as it then stands in the store.
 */
#include "backend/TestBackend.h"

#include "base/Guid.h"
#include "records/models/LegacyRecords.h"
#include "records/models/match/Positions.h"
#include "records/models/server/CloudSyncData.h"
#include "records/models/server/FriendsProfiles.h"
#include "records/models/server/RequestCache.h"

#include <algorithm>
#include <set>

using namespace ProtoModels;
using CloudFile = CloudSyncData::CloudSyncFile;

namespace {

// The same key gives the same player for ever.
std::string PlayerFor(Store& store, const std::string& key) {
    if (const auto known = store.Get("player", key)) return *known;
    // The 1000 keeps these ids apart from the small ones, 1 to 20, that Ladder::AddRegulars gives
    // out.
    const std::string pid = std::to_string(1000 + store.NextNumber("player"));
    store.Put("player", key, pid);
    return pid;
}

// A first sign-in takes the player along who was here before, unless he is somebody else's already.
std::string PlayerForLogin(Store& store, const std::string& key, const std::string& installation) {
    const auto here = store.Get("player", installation);
    const auto isHis = [&](const auto& entry) {
        return entry.first.starts_with("fb:") && entry.second == here;
    };
    // Say an installation belongs to 1001. The first account to sign in there takes over 1001. A
    // second account finds 1001 already under an "fb:" key and gets a new player. When the first
    // returns, its own key is known and leads to 1001 again.
    if (here && !store.Get("player", key) && std::ranges::none_of(store.All("player"), isHis))
        store.Put("player", key, *here);
    return PlayerFor(store, key);
}

std::string AllFiles(Store& store, const std::string& pid) {
    CloudSyncData all;
    // Stands for "no snapshot yet"; Update counts on from it, so the first snapshot has to be
    // number 0.
    all.snapshotId = -1;
    if (const auto snapshot = store.Read<CloudSyncData>("snapshot", pid)) {
        all.snapshotId = snapshot->snapshotId;
        all.snapshotGUID = snapshot->snapshotGUID;
    }
    for (const auto& [name, file] : store.ReadAll<CloudFile>("cloud/" + pid))
        all.files.Add(file);
    return Store::ToText(all);
}

// Whoever writes must know what stands there: a second device gets the newer state instead.
std::string Update(Store& store, const Question& question) {
    const std::string pid = question["pid"];
    const auto sent = ProtoIO::LoadFromBase64String<CloudSyncData>(question.body);
    if (!sent) throw Refusal{"no files in the body"};
    const bool isSnapshot = !question["snapshotId"].empty();
    const int id = static_cast<int>(question.Number("snapshotId"));
    if (isSnapshot) {
        const auto stored = store.Read<CloudSyncData>("snapshot", pid);
        // A snapshot must follow directly on the stored one. After 4, 5 is accepted; if two
        // devices both send 5, the second fails here and nothing of his is written.
        if (id != (stored ? stored->snapshotId : -1) + 1) return AllFiles(store, pid);
        CloudSyncData snapshot;
        snapshot.snapshotId = id;
        snapshot.snapshotGUID = question["snapshotGUID"];
        store.Write("snapshot", pid, snapshot);
    }
    for (const auto& file : sent->files) {
        const auto stored = store.Read<CloudFile>("cloud/" + pid, file->key.value_or(""));
        // Within an accepted snapshot the files are taken whatever their revision. Without one,
        // each file is judged alone: revision 0 if it is new, otherwise one more than the stored.
        // A file that doesn't fit is skipped, and the sender sees the stored one in the answer.
        if (isSnapshot || file->revision == (stored ? stored->revision + 1 : 0))
            store.Write("cloud/" + pid, file->key.value_or(""), *file);
    }
    return AllFiles(store, pid);
}

// Each once, whatever keys lead to him.
std::set<std::string> Others(Store& store, const std::string& pid) {
    std::set<std::string> others;
    for (const auto& [key, other] : store.All("player"))
        if (other != pid) others.insert(other);
    return others;
}

// Everybody else known to the server counts as a friend, for invitations as well as for playing.
std::string Friends(Store& store, const std::string& pid) {
    InvitableFriends friends;
    for (const std::string& other : Others(store, pid)) {
        auto& player = friends.data.AddNew();
        player.id = other;
        player.name = "Player " + other;
    }
    return Store::ToText(friends);
}

} // namespace

void TestBackend::OnPlayers() {
    On("client/nonce", [this](const Question&) {
        const std::string nonce = NewGuid();
        store.Put("nonce", nonce, "");
        return nonce;
    });
    // The game gets milliseconds here, while now() counts seconds.
    On("client/time", [this](const Question&) { return std::to_string(now() * 1000); });
    On("users/getId", [this](const Question& question) {
        if (question["installId"].empty()) throw Refusal{"who are you?"};
        ProtoModels::Pid answer;
        answer.pid = PlayerFor(store, question["installId"]);
        // The secret belongs to the installation, not the player, and stays the same when a
        // sign-in moves the installation to someone else. A new one is used if none is stored.
        answer.secret = store.Get("secret", question["installId"]).value_or(NewGuid());
        store.Put("secret", question["installId"], *answer.secret);
        return Store::ToText(answer);
    });
    On("login/fb", [this](const Question& question) {
        if (question["accessToken"].empty()) throw Refusal{"no token"};
        FBLogin answer;
        answer.fbId = question["accessToken"];
        // The token itself serves as the account's id, so the same token leads to the same player
        // again. The prefix keeps accounts apart from installations, which share the kind
        // "player", and PlayerForLogin recognises accounts by it.
        answer.pid = PlayerForLogin(store, "fb:" + question["accessToken"], question["installId"]);
        store.Put("player", question["installId"], *answer.pid); // from now on this installation is his
        return Store::ToText(answer);
    });

    On("cs/get", [this](const Question& question) { return AllFiles(store, question["pid"]); });
    On("cs/update", [this](const Question& question) { return Update(store, question); });
    On("cs/getProfiles", [this](const Question& question) {
        FriendsProfiles profiles;
        for (const std::string& pid : Others(store, question["pid"])) {
            auto& profile = profiles.profiles.AddNew();
            profile.id = pid;
            profile.name = "Player " + pid;
            // The filename may be given several times. A file the player doesn't have is left out,
            // but his profile is still listed.
            for (const std::string& name : question.All("filename"))
                if (const auto file = store.Read<CloudFile>("cloud/" + pid, name)) profile.files.Add(file);
        }
        return Store::ToText(profiles);
    });

    On("facebook/getPlayerProfile", [](const Question& question) {
        FBPlayerProfile profile;
        profile.id = question["pid"];
        profile.name = "Player " + question["pid"];
        return Store::ToText(profile);
    });
    On("facebook/getInvitableFriends",
       [this](const Question& question) { return Friends(store, question["pid"]); });
    On("facebook/getPlayingFriends",
       [this](const Question& question) { return Friends(store, question["pid"]); });

    On("getposition", [this](const Question& question) {
        Positions positions;
        positions.serverTimeTimestamp = now();
        positions.pid = question["pid"];
        for (const auto& [name, position] : store.ReadAll<ProtoModels::Position>("position"))
            positions.position.Add(position);
        return Store::ToText(positions);
    });
    On("inappads/adbundle", [this](const Question& question) { // an archive, if one was put there
        return store.Get("ads", question["app"]).value_or("");
    });
    On("ia/exchange", [](const Question& question) {
        CurrencyExchange answer;
        answer.currency = "EUR";
        // One fixed rate for whatever isn't EUR: 10 becomes 9. An amount that is no number counts
        // as 0.
        answer.amount = std::atof(question["amount"].c_str()) * (question["currency"] == "EUR" ? 1 : 0.9);
        return Store::ToText(answer);
    });
}
