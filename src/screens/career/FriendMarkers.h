#pragma once

#include "screens/career/PlayerCareerButton.h"
#include "social/FriendProfilesManager.h"
#include "ui/widgets/UIElementPool.h"

class AvatarDisplay;
class FriendProfileDisplayController;

// Somebody on the map, beside the stage that he has come to.
class FriendProfileButton : public Component {
public:
    Ref<AvatarDisplay> picture;
    Ref<Label> name; // seen while those at one stage are fanned out
    FIELDS(FriendProfileButton, Component, picture, name)

    void Init(const FriendProfilesManager::FriendProfile& profile);
    void ListOperations(OperationList& list) override;
    void OnClickFriendButton();

    std::string friendId;
    Ref<FriendProfileDisplayController> displayController;
    int stage = 0;           // that he has reached
    float at = 0;            // where he is on his way there, in stages
    int slot = 0, count = 1; // of those at his stage
    double fannedFor = -1;   // seconds; below 0 he isn't
};

// The player and his friends on the map. Who has come further since he was last seen walks there.
class FriendProfileDisplayController : public Component {
public:
    Ref<FriendProfileButton> myProfileButton;
    UIElementPool friends;
    Vector3 buttonStageOffset, multipleFriendsOffset, myProfileOffset;
    Vector3 expansionHorizontalOffset, expansionVerticalOffset;
    int maxFriendsAtSinglePosition = 3;
    float lerpSpeed = 1, expansionTime = 0.5f, expansionWaitTime = 5; // seconds, but for the first
    FIELDS(FriendProfileDisplayController, Component, myProfileButton, friends, buttonStageOffset,
           multipleFriendsOffset, myProfileOffset, expansionHorizontalOffset, expansionVerticalOffset,
           maxFriendsAtSinglePosition, lerpSpeed, expansionTime, expansionWaitTime)

    // With the map as it has just been laid out.
    void UpdateProfileButtons(const std::vector<Ref<PlayerCareerButton>>& map);
    void ExpandButtonsAtStage(int stage);

private:
    void OnLateFrame(float seconds) override;
    void Place(FriendProfileButton& marker, Vector3 offset);
    FriendProfileButton* Find(const std::string& friendId) const;
    std::vector<Ref<PlayerCareerButton>> stages; // in their order, without optional ones
};
