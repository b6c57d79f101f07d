#include "screens/career/FriendMarkers.h"

#include "base/MathEx.h"
#include "career/StageDefinition.h"
#include "engine/core/Application.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "people/AvatarDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(FriendProfileButton)
DESCRIBED(FriendProfileDisplayController)

void FriendProfileButton::Init(const FriendProfilesManager::FriendProfile& profile) {
    friendId = profile.fbIdForApp;
    if (picture) picture->ShowUrlOrSprite(profile.pictureUrl, "portrait-friend");
    UITools::ChangeText(name, KoruFormat::FirstName(profile.playerName));
}

void FriendProfileButton::ListOperations(OperationList& list) {
    list.Add("OnClickFriendButton", &FriendProfileButton::OnClickFriendButton);
}

void FriendProfileButton::OnClickFriendButton() {
    if (count > 1 && fannedFor < 0 && displayController) displayController->ExpandButtonsAtStage(stage);
}

FriendProfileButton* FriendProfileDisplayController::Find(const std::string& friendId) const {
    for (const auto& object : friends.UsedObjects())
        if (auto* marker = object->Get<FriendProfileButton>(); marker->friendId == friendId) return marker;
    return nullptr;
}

void FriendProfileDisplayController::UpdateProfileButtons(const std::vector<Ref<PlayerCareerButton>>& map) {
    stages.clear();
    std::ranges::copy_if(map, std::back_inserter(stages),
                         [](const auto& button) { return !button->stage->isOptional; });
    if (stages.empty()) return;
    const int last = static_cast<int>(stages.size()) - 1;
    const FriendProfilesManager& known = *FriendProfilesManager::instance();
    std::vector<int> all(stages.size()), placed(stages.size());
    const auto stageOf = [&](const auto& profile) { return std::clamp(profile.maxStageReached(), 0, last); };
    for (const auto& profile : known.friendsProfiles())
        all[static_cast<size_t>(stageOf(profile))]++;
    // Those who are on the map keep their places; of the others there are so many as fit.
    for (const bool isNew : {false, true})
        for (const auto& profile : known.friendsProfiles()) {
            const int stage = stageOf(profile);
            int& before = placed[static_cast<size_t>(stage)];
            FriendProfileButton* marker = Find(profile.fbIdForApp);
            if ((marker != nullptr) == isNew || (isNew && before >= maxFriendsAtSinglePosition)) continue;
            if (isNew) {
                marker = friends.NextElement<FriendProfileButton>();
                if (!marker) return;
                marker->displayController = this;
                marker->at = static_cast<float>(stage);
            }
            marker->Init(profile);
            marker->stage = stage;
            marker->slot = before++;
            marker->count = all[static_cast<size_t>(stage)];
            marker->fannedFor = -1;
        }

    const bool isSignedIn = KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook;
    if (!myProfileButton) return;
    if (!isSignedIn) {
        myProfileButton->friendId.clear();
        return myProfileButton->Owner().SetActive(false);
    }
    const bool isFirst = myProfileButton->friendId.empty();
    myProfileButton->friendId = "*";
    myProfileButton->stage = std::clamp(PlayerCareer::instance()->maxStageReached(), 0, last);
    if (isFirst) myProfileButton->at = static_cast<float>(myProfileButton->stage);
    if (myProfileButton->picture)
        myProfileButton->picture->ShowUrlOrSprite(known.myProfileImageUrl(), "portrait-you");
}

// The first one stays; the others go by turns to the side and up.
void FriendProfileDisplayController::ExpandButtonsAtStage(int stage) {
    for (const auto& object : friends.UsedObjects())
        if (auto* marker = object->Get<FriendProfileButton>(); marker->stage == stage) marker->fannedFor = 0;
}

void FriendProfileDisplayController::OnLateFrame(float) {
    if (stages.empty()) return;
    const double seconds = Application::Current().clock.RealDelta();
    if (myProfileButton && !myProfileButton->friendId.empty()) Place(*myProfileButton, myProfileOffset);
    for (const auto& object : friends.UsedObjects()) {
        auto& marker = *object->Get<FriendProfileButton>();
        const float whole = 2 * expansionTime + expansionWaitTime;
        if (marker.fannedFor >= 0) marker.fannedFor += seconds;
        if (marker.fannedFor > whole) marker.fannedFor = -1;
        const auto since = static_cast<float>(marker.fannedFor);
        const float fanned = Clamp01(std::min(since, whole - since) / expansionTime);
        const Vector3 home = buttonStageOffset + multipleFriendsOffset * static_cast<float>(marker.slot);
        const auto steps = static_cast<float>((marker.slot + 1) / 2);
        const Vector3 out = buttonStageOffset +
                            (marker.slot % 2 ? expansionHorizontalOffset : expansionVerticalOffset) * steps;
        Place(marker, home + (out - home) * fanned);
        UITools::SetActive(marker.name, fanned > 0.5f);
    }
}

// Between two stages on the way, else at his own; as large and as clear as the map is there.
void FriendProfileDisplayController::Place(FriendProfileButton& marker, Vector3 offset) {
    const auto goal = static_cast<float>(marker.stage);
    const auto seconds = static_cast<float>(Application::Current().clock.RealDelta());
    marker.at += (goal - marker.at) * std::min(1.0f, lerpSpeed * seconds);
    if (std::fabs(goal - marker.at) < 0.01f) marker.at = goal;
    marker.at = std::min(marker.at, static_cast<float>(stages.size() - 1)); // another map may be shorter
    const auto before = static_cast<size_t>(marker.at);
    const SceneObject &from = stages[before]->Owner(),
                      &to = stages[std::min(before + 1, stages.size() - 1)]->Owner();
    const float part = marker.at - std::floor(marker.at);
    const auto between = [part](Vector3 one, Vector3 other) { return one + (other - one) * part; };
    const Vector3 scale = between(from.transform.LocalScale(), to.transform.LocalScale());
    Transform& place = marker.GetTransform();
    place.SetLocalScale(scale);
    place.SetLocalPosition(between(from.transform.LocalPosition(), to.transform.LocalPosition()) +
                           offset * scale.x);
    marker.Owner().SetActive(from.IsActiveSelf());
    UITools::SetAlpha(marker.Get<Widget>(), from.Get<Widget>()->Alpha());
}
