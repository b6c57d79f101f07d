/*
 * Keeps the player's friends and their career results, fetched from the server, along with the
 * name and picture under which others see the player. RefreshFriendProfiles sends a request, and
 * its answer replaces `record` and `current` together before onProfilesAvailable is raised. A
 * second list holds the friends as last stored, read from a file at the start and replaced by
 * StoreProfileRecords, so that callers can compare the two.
 */
#include "social/FriendProfilesManager.h"

#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/SocialRequests.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

// The file of a player that holds his career.
constexpr const char* careerFile = "cs.bytes";

bool IsSignedIn() { return KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook; }

} // namespace

// ---- A friend ----

int FriendProfilesManager::FriendProfile::starsCollected() const {
    int stars = 0;
    // Counts the stars of every stage in the score; a friend who has only begun has no stages and
    // gets 0.
    for (const auto& stage : careerScore->stageScores)
        stars += stage->stars;
    return stars;
}

int FriendProfilesManager::FriendProfile::cupsCollected() const {
    int cups = 0;
    for (const auto& stage : careerScore->stageScores)
        for (const auto& goal : stage->challenges)
            cups += goal->isCompleted;
    return cups;
}

const ProtoModels::CareerScoreDAO::StageScore*
FriendProfilesManager::FriendProfile::GetStageScore(const std::string& stageId) const {
    for (const auto& stage : careerScore->stageScores)
        if (stage->name == stageId) return stage.get();
    return nullptr;
}

// Whatever is missing or does not read is as if he had only begun.
FriendProfilesManager::Friends FriendProfilesManager::ReadFriends(const Record& record) {
    Friends friends;
    for (const auto& profile : record.profiles) {
        const std::string id = profile->id.value_or("");
        // Of profiles with the same id the first one stays. Those without an id can't be told
        // apart, so they are all kept.
        if (!id.empty() && std::ranges::count(friends, id, &FriendProfile::fbIdForApp)) continue;
        FriendProfile& one = friends.emplace_back();
        one.fbIdForApp = id;
        one.playerName = profile->name.value_or("");
        if (profile->picture && profile->picture->data)
            one.pictureUrl = profile->picture->data->url.value_or("");
        for (const auto& file : profile->files)
            if (file->key == careerFile && !one.careerScore)
                one.careerScore =
                    ProtoIO::LoadFromBase64String<ProtoModels::CareerScoreDAO>(file->data.value_or(""));
        // Keeps careerScore from ever being null, which the counting methods above rely on without
        // a check.
        if (!one.careerScore) one.careerScore = std::make_shared<ProtoModels::CareerScoreDAO>();
    }
    return friends;
}

// ---- All of them ----

FriendProfilesManager::FriendProfilesManager() {
    // Only lastStored is filled from the file. `record` and `current` stay empty until the server
    // has answered.
    if (const auto stored = ProtoIO::LoadFromFile<Record>(Filename)) lastStored = ReadFriends(*stored);
}

std::string FriendProfilesManager::PlayerName() const {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    // Profile data goes first where it is in use. Otherwise the first name from the network is
    // used, unless the player has turned that off, and his own name is the last resort.
    if (ConfigBase::instance()->usingProfileData) return player.profileData().name();
    if (record && record->myName && !player.Model().disableFacebookNameInMultiplayer)
        return KoruFormat::FirstName(*record->myName);
    return player.GetName();
}

std::string FriendProfilesManager::myProfileImageUrl() const {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    // A hidden avatar gives an empty address whatever the source would be.
    if (!player.isAvatarVisibleToOtherUsers()) return {};
    if (ConfigBase::instance()->usingProfileData) return player.profileData().imageUrlSmall();
    return record && record->myPicture && record->myPicture->data ? record->myPicture->data->url.value_or("")
                                                                  : "";
}

// Who is not signed in has no friends here, and whoever shows them hears so at once.
void FriendProfilesManager::RefreshFriendProfiles() {
    // One request at a time: a call made meanwhile is dropped, and its caller hears of the running
    // one through the event.
    if (inRequest) return;
    if (!IsSignedIn()) {
        record = nullptr;
        current.clear();
        return onProfilesAvailable();
    }
    inRequest = true;
    const auto request = std::make_shared<KoruServerGetFriendProfiles>(std::vector<std::string>{careerFile});
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        request, [this, life = std::weak_ptr(alive)](ServerRequest& done) {
            // Checked before `this` is touched, since the answer may come after the manager is
            // gone; `alive` ends with it.
            if (!life.expired()) OnRefreshProfilesFinished(done);
        });
}

void FriendProfilesManager::OnRefreshProfilesFinished(ServerRequest& request) {
    // Cleared before anything else, so that after a failure too the next refresh can go out.
    inRequest = false;
    const auto answer = request.GetResponse<Record>();
    if (request.status == ServerRequest::RequestStatus::Success && answer) {
        record = answer;
        current = ReadFriends(*answer);
        return onProfilesAvailable();
    }
    // Only a refusal says that he is signed out there; all else may be the line.
    if (!KoruSupportMenu::instance()->isNetworkConnected() ||
        request.errorMessage != ConfigBase::instance()->facebookError)
        return;
    // With the flag off, the next refresh takes the path of a player who isn't signed in and sends
    // no request.
    KoruPlayerSettings::instance()->model.Change([](auto& player) { player.hasLoggedIntoFacebook = false; });
    record = nullptr;
    current.clear();
    onProfilesAvailable();
}

void FriendProfilesManager::StoreProfileRecords() {
    // Without an answer there is nothing to store, so signing out doesn't wipe the stored friends.
    // Otherwise list and file come from the same answer and match at the next start.
    if (!record) return;
    lastStored = current;
    ProtoIO::SaveToFileLater(Filename, record);
}
