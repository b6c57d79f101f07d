#include "people/MultiplayerRankDisplay.h"

#include "foundation/localisation/L10NString.h"
#include "foundation/switches/KoruAB.h"
#include "profile/GameAchievementsConfig.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(MultiplayerRankDisplay)

bool MultiplayerRankDisplay::AreRanksShown() {
    return KoruAB::GetBool("Multiplayer_Profile_Rank_Available", true);
}

void MultiplayerRankDisplay::Init(double rankLevel) {
    const int level = static_cast<int>(std::floor(rankLevel));
    const auto* rank = GameAchievementsConfig::instance()->GetProfileRankLevel(level);
    const bool isShown = rank && AreRanksShown();
    Owner().SetActive(isShown);
    UITools::SetActive(playerTitleLabel, isShown);
    if (!isShown) return;
    UITools::ChangeStyle(badgeStile, rank->badgeStyle);
    UITools::ChangeStyle(badgeTextStile, rank->textStyle);
    const auto& ranks = GameAchievementsConfig::instance()->profileRankLevels;
    UITools::SetFill(levelProgress, static_cast<float>(rankLevel - level));
    UITools::ChangeText(levelLabel, rank - ranks.data() + 1);
    Loc::ChangeText(playerTitleLabel, L10N(rank->name).ToTitle());
}
