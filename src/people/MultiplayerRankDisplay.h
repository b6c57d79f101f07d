#pragma once

#include "ui/style/UIStyledItem.h"

class Label;
class UISprite;

// The badge of a player's rank, with the way to the next one.
class MultiplayerRankDisplay : public Component {
public:
    Ref<UIStyledItem> badgeStile, badgeTextStile;
    Ref<UISprite> levelProgress;
    Ref<Label> levelLabel, playerTitleLabel;
    FIELDS(MultiplayerRankDisplay, Component, badgeStile, badgeTextStile, levelProgress, levelLabel,
           playerTitleLabel)

    void Init(double rankLevel); // hides itself when there are no ranks
    static bool AreRanksShown();
};
