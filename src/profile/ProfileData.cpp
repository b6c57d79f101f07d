/*
 * Gives out the player's name and picture from the profile in his record, and asks the server for
 * what is missing. The getters answer at once with what they have and call LoadPlayerData when
 * they lack something. It requests the social profile or just the player id, depending on how he
 * is logged in. The answer is stored through Note, and then Tell raises an event, on which
 * listeners can read again.
 */
#include "profile/ProfileData.h"

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/text/Codes.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/SocialRequests.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <utility>

namespace {

constexpr const char* socialGraph = "https://graph.facebook.com";

// An answer without a value, or with an empty one, leaves what was known before.
void Take(std::optional<std::string>& field, const std::optional<std::string>& news) {
    if (news && !news->empty()) field = news;
}

} // namespace

const ProtoModels::PlayerModel::PlayerProfileData& ProfileData::profileData() {
    return player.model.Complete([](auto& model) -> auto& { return FindOrMake(model.profileData); });
}

void ProfileData::LoadPlayerData() {
    const bool isSocial = player.Model().hasLoggedIntoFacebook;
    Log::Info(std::string("Load player data ") + (isSocial ? "True" : "False"));
    const auto& known = profileData();
    if (isSocial) {
        // exchange raises the flag and returns its old value, so a second call during a request
        // does nothing. The known check comes first; otherwise the flag would go up with no
        // request to lower it.
        if (!known.isFbDataKnown && !std::exchange(isGettingProfile, true)) GetSocialProfile();
    } else if (!known.isPidKnown && !std::exchange(isGettingPid, true)) {
        GetPlayerId();
    }
}

// While the listeners hear of an answer no other request begins: one that reads the name would go round for
// ever.
void ProfileData::GetSocialProfile() {
    Log::Info("PROFILE REQUEST");
    const auto answered = [this, lives = std::weak_ptr(life)](ServerRequest& request) {
        // Once this object is gone its life has expired, and nothing here may touch its members.
        // The check must therefore stay first.
        if (lives.expired()) return;
        const auto profile = request.GetResponse<ProtoModels::FBPlayerProfile>();
        const auto take = [&](auto& data) {
            Take(data.playerName, profile->name);
            Take(data.lastKnowPid, static_cast<PlayerProfileRequest&>(request).pid);
            Take(data.fbPlayerId, profile->id);
            if (profile->picture && profile->picture->data)
                Take(data.avatarImageUrl, profile->picture->data->url);
            data.timeLastSet = GameClock::Current().UtcNow();
            data.isFbDataKnown = true;
        };
        // take dereferences the profile, so it runs only when there is one. On failure the record
        // stays as it was.
        if (profile) player.model.Note(profileData(), take);
        Tell(profile != nullptr);
        // Lowered after a failure too, so that a later read can try again.
        isGettingProfile = false;
    };
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(std::make_shared<PlayerProfileRequest>(),
                                                                 answered);
}

void ProfileData::GetPlayerId() {
    KoruServerRequestsBackend::instance()->ExecuteGetPlayerId(
        [this, lives = std::weak_ptr(life)](const std::string& pid) {
            if (lives.expired()) return;
            const auto take = [&](auto& data) {
                data.isPidKnown = true;
                data.lastKnowPid = pid;
            };
            // An empty id counts as a failure: isPidKnown stays false and the next load asks once
            // more.
            if (!pid.empty()) player.model.Note(profileData(), take);
            Tell(!pid.empty());
            isGettingPid = false;
        });
}

void ProfileData::Tell(bool isChanged) {
    if (isChanged) {
        onDataChanged(*this);
        Log::Info("On data changed");
    } else {
        onRequestFailed(*this);
        Log::Info("On REquest failed");
    }
}

std::string ProfileData::imageUrlSmall() {
    // A hidden avatar gives no address and starts no request either.
    if (!player.isAvatarVisibleToOtherUsers()) return "";
    const auto& data = profileData();
    // The id is preferred to the stored address, which serves only when there is no id.
    if (const std::string id = data.fbPlayerId.value_or(""); !id.empty())
        return std::string(socialGraph) + "/" + PercentEncode(id) + "/picture?width=100&height=100";
    if (const std::string url = data.avatarImageUrl.value_or(""); !url.empty()) return url;
    // The empty result holds for now; the picture can be read after onDataChanged.
    LoadPlayerData();
    return "";
}

std::string ProfileData::name() {
    const auto& data = profileData();
    // Others see the first name only if the player has not switched his profile off for
    // multiplayer. Otherwise he appears by his id, so 123 becomes "Guest-123".
    if (const std::string name = data.playerName.value_or("");
        !name.empty() && !player.Model().disableProfileImageInMultiplayer)
        return KoruFormat::FirstName(name);
    if (const std::string pid = data.lastKnowPid.value_or(""); !pid.empty()) return "Guest-" + pid;
    LoadPlayerData();
    return "You";
}

std::string ProfileData::nameLocal() {
    const auto& data = profileData();
    if (const std::string name = data.playerName.value_or(""); !name.empty())
        return KoruFormat::FirstName(name);
    // A known id is enough here: no request starts for the name alone.
    if (data.lastKnowPid.value_or("").empty()) LoadPlayerData();
    return "You";
}
