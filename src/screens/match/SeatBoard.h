/*
 * Groups the widgets of one seat with the methods that fill them, so that the pool and snooker
 * boards can share them. Most methods are const because they change the linked widgets and not the
 * links; Init also stores the starting score.
 */
#pragma once

#include "play/MatchDisplay.h"
#include "ui/style/UIStyledItem.h"

class Label;
class PlayerBreakDisplay;
class PottedBallsDisplay;
class UISprite;
class Widget;

// One player's side of a score board. Each game links what it shows.
struct SeatBoard {
    Ref<Label> nameLabel, scoreLabel, timeLabel, timeoutLabel, rankLabel, rankLabelActive;
    Ref<Widget> timeoutContainer;
    Ref<UISprite> avatarDisplay, fillSprite;
    // Either of these two displays may stay unlinked, as their users test them first.
    Ref<PottedBallsDisplay> pottedBallsDisplay; // pool
    Ref<PlayerBreakDisplay> playerBreakDisplay; // snooker
    UIStyledItem::StyleSet activeStyle, notActiveStyle;
    FIELDS(SeatBoard, NoBase, nameLabel, scoreLabel, timeLabel, timeoutLabel, rankLabel, rankLabelActive,
           timeoutContainer, avatarDisplay, fillSprite, pottedBallsDisplay, playerBreakDisplay, activeStyle,
           notActiveStyle)

    int originalScore = 0; // is added to every score

    // The score is the one the player starts with, and later scores are added to it.
    void Init(const std::string& name, int score = 0);
    void SetActive(bool isPlaying) const { (isPlaying ? activeStyle : notActiveStyle).Apply(); }
    void SetScore(int score) const;
    void SetRank(const std::string& rank) const;
    void SetAvatar(const MatchDisplay::Avatar& avatar) const;
    void SetFill(float fill, const std::string& text, Color color) const;
    void SetTimeoutActive(bool active) const;
    void SetPlayerBreakActive(bool active) const;
};
