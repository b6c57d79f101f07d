#pragma once

#include "play/display/Avatar.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

#include <optional>

class AvatarDisplay;
class Label;
class MultiplayerRankDisplay;
class PlayerBreakDisplay;
class PottedBallsDisplay;
class UIScoreCounter;
class UISprite;
class Widget;

// One player's side of a score board. Each game links what it shows.
class SeatBoard : public Component {
public:
    Ref<Label> nameLabel, scoreLabel, timeLabel;
    Ref<UISprite> flagSprite;
    Ref<AvatarDisplay> avatarDisplay;

    Ref<UISprite> fillSprite;                  // the clock of the turn
    Ref<Widget> timeoutContainer, timeoutBack; // the second one takes the clock's colour
    Ref<Label> timeoutLabel;
    Ref<UIAnimationElement> lastSecondsAnimation; // at each of the last five

    Ref<PottedBallsDisplay> pottedBallsDisplay; // pool
    Ref<PlayerBreakDisplay> playerBreakDisplay; // snooker
    Ref<UIScoreCounter> scoreCounter;           // a score that counts up to each new one

    Ref<MultiplayerRankDisplay> multiplayerRankDisplay;
    Ref<SceneObject> playerProfileButton, infoText; // while there is a profile to open

    Ref<Widget> messageContainer; // what the player says
    Ref<Label> messageLabel;
    float messageDuration = 3; // seconds of real time

    UIStyledItem::StyleSet activeStyle, notActiveStyle;
    Ref<UIAnimationElement> animateToActive, animateFromActive; // the turn comes, and goes

    FIELDS(SeatBoard, Component, nameLabel, scoreLabel, timeLabel, flagSprite, avatarDisplay, fillSprite,
           timeoutContainer, timeoutBack, timeoutLabel, lastSecondsAnimation, pottedBallsDisplay,
           playerBreakDisplay, scoreCounter, multiplayerRankDisplay, playerProfileButton, infoText,
           messageContainer, messageLabel, messageDuration, activeStyle, notActiveStyle, animateToActive,
           animateFromActive)

    struct Player {
        std::string name;
        int flag = 0;
        MatchDisplay::Profile profile;
        bool hideRank = false;
    };
    void Init(const Player& player);
    void SetActive(bool isPlaying);
    void SetScore(int score) const;
    void SetAvatar(const MatchDisplay::Avatar& avatar) const;
    void SetFill(float fill, const std::string& text, Color color) const;
    void SetTimeoutActive(bool active) const;
    void SetPlayerBreakActive(bool active) const;
    void ShowProfile();

    void ShowMessage(const std::string& text);
    void HideMessage();
    void ListOperations(OperationList& list) override;

private:
    void OnFrame(float seconds) override;
    void ShowProfileParts(bool hideRank) const;

    MatchDisplay::Profile playerProfile;
    std::optional<bool> isActive;
    bool isMessageContainerActive = false;
    float messageTime = 0;
};
