#include "profile/ProfileData.h"

#include "base/Log.h"
#include "engine/core/GameClock.h"
#include "engine/core/PerGame.h"
#include "engine/text/Codes.h"
#include "foundation/core/KoruFormat.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

namespace {

constexpr const char* socialGraph = "https://graph.facebook.com";
PerGame<std::unique_ptr<IdentityRequests>> provided;

void Take(std::optional<std::string>& field, const std::string& news) {
    if (!news.empty()) field = news;
}

} // namespace

std::unique_ptr<IdentityRequests>& IdentityRequests::Provided() { return *provided; }

ProtoModels::PlayerModel::PlayerProfileData& ProfileData::profileData() {
    return player.model.Complete([](auto& model) -> auto& { return FindOrMake(model.profileData); });
}

void ProfileData::LoadPlayerData() {
    const bool isSocial = player.Model().hasLoggedIntoFacebook;
    Log::Info(std::string("Load player data ") + (isSocial ? "True" : "False"));
    const auto& known = profileData();
    if (isSocial ? known.isFbDataKnown || isGettingProfile : known.isPidKnown || isGettingPid) return;
    IdentityRequests* requests = IdentityRequests::Provided().get();
    if (!requests) return Failed();
    if (isSocial) {
        Log::Info("PROFILE REQUEST");
        isGettingProfile = true;
        requests->GetSocialProfile(
            [this, lives = std::weak_ptr(life)](const IdentityRequests::Profile* profile) {
                if (lives.expired()) return;
                isGettingProfile = false;
                if (!profile) return Failed();
                auto& data = profileData();
                Take(data.playerName, profile->name);
                Take(data.lastKnowPid, profile->pid);
                Take(data.fbPlayerId, profile->id);
                Take(data.avatarImageUrl, profile->pictureUrl);
                data.timeLastSet = GameClock::Current().UtcNow();
                data.isFbDataKnown = true;
                Changed();
            });
        return;
    }
    isGettingPid = true;
    requests->GetPlayerId([this, lives = std::weak_ptr(life)](const std::string* pid) {
        if (lives.expired()) return;
        isGettingPid = false;
        if (!pid || pid->empty()) return Failed();
        profileData().isPidKnown = true;
        profileData().lastKnowPid = *pid;
        Changed();
    });
}

void ProfileData::Changed() {
    player.Save();
    onDataChanged(*this);
    Log::Info("On data changed");
}

void ProfileData::Failed() {
    onRequestFailed(*this);
    Log::Info("On REquest failed");
}

std::string ProfileData::imageUrlSmall() {
    if (!player.isAvatarVisibleToOtherUsers()) return "";
    const auto& data = profileData();
    if (const std::string id = data.fbPlayerId.value_or(""); !id.empty())
        return std::string(socialGraph) + "/" + PercentEncode(id) + "/picture?width=100&height=100";
    if (const std::string url = data.avatarImageUrl.value_or(""); !url.empty()) return url;
    LoadPlayerData();
    return "";
}

std::string ProfileData::name() {
    const auto& data = profileData();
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
    if (data.lastKnowPid.value_or("").empty()) LoadPlayerData();
    return "You";
}
