#pragma once

#include "foundation/core/AssetSingleton.h"
#include "profile/GameAchievementBase.h"

// What players can achieve: feats, and the ladder of ranks.
class GameAchievementsConfig : public AssetSingleton<GameAchievementsConfig> {
public:
    struct ProfileRankLevel {
        std::string name;
        int experience = 0; // that fills this rank
        std::string badgeStyle, textStyle;
        FIELDS(ProfileRankLevel, NoBase, name, experience, badgeStyle, textStyle)
    };
    std::vector<ProfileRankLevel> profileRankLevels;
    std::vector<GameAchievementBase> achievements; // in the order in which they are shown

    static constexpr int shownExperience = 10; // players read so many times what is counted

    const ProfileRankLevel* GetProfileRankLevel(int lvl) const; // the last one from there on

    int64_t ExperienceToPass(int lvl) const; // from the very beginning

    // A level's whole part is the rank, its fraction the way to the next. It never passes the last rank.
    double GetNewRankLevel(double rankLevel, int64_t expToAdd) const;

    void UpdateData() override;

    FIELDS(GameAchievementsConfig, DataAsset, profileRankLevels, achievements)
};
