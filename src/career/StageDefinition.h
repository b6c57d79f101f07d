#pragma once

#include "career/PlayerCareer.h"
#include "economy/MultiplayerRoomType.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/IStage.h"
#include "play/stages/PoolChallenges.h"
#include "play/stages/StageChallenge.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

struct BoxDescriptor;
class CareerLeaderboard;
class LootBoxSpace;
class PlayerCareerStages;
class PoolCueDefinition;
class PoolCueProperties;
struct StageGroupDefinition;

// A group of stages that belongs to one; none where it is unset.
struct StageGroupId {
    const StageGroupDefinition* group = nullptr;
};

// What a stage is played with.
struct StageGameParameters {
    struct LinkParams {
        std::string displayText;
        bool isRemoteImage = false;
        std::string remoteImageUrl, imageStyle, openLinkUrl;
        FIELDS(LinkParams, NoBase, displayText, isRemoteImage, remoteImageUrl, imageStyle, openLinkUrl)
    };

    PoolGameParams::StageType type = PoolGameParams::StageType::OpponentChallenge;
    std::string challengeName; // in the catalogue of challenges; the stage's id unless it says otherwise
    int entryPrice = 0;        // in coins
    int energyRequired = 0;    // 0: as its group
    int rewindCost = 0;        // likewise, in cash
    int rewindIncreaseSpeed = 0, maxRewindCostIncrease = 0; // likewise
    int arenaIndex = 0;
    std::vector<int> arenaIndexes; // for experiments
    bool useRoomLook = false;      // the hall round the table has a look of its own
    std::string roomLookName;
    std::string opponent; // who sits there, one of the career's players
    std::string aiPlayer; // how he plays, one of the computer's
    int playerStarsCount = 0;
    bool isGettingLootWhenPassed = false;
    LootBoxType lootBoxType = LootBoxType::Box1;
    LootBoxSubtype lootBoxSubtype = LootBoxSubtype::Normal;
    MultiplayerRoomType roomType = MultiplayerRoomType::PeeWee;
    float statsExtra = 0;
    bool isCueOverriden = false;
    std::string cueName;
    int cueLevel = 0;
    LinkParams linkParams;

    FIELDS(StageGameParameters, NoBase, type, challengeName, entryPrice, energyRequired, rewindCost,
           rewindIncreaseSpeed, maxRewindCostIncrease, arenaIndex, arenaIndexes, useRoomLook, roomLookName,
           opponent, aiPlayer, playerStarsCount, isGettingLootWhenPassed, lootBoxType, lootBoxSubtype,
           roomType, statsExtra, isCueOverriden, cueName, cueLevel, linkParams)
};

// One stage of the career: where it lies on the map, what is played there, and what the player has reached.
// It hears of its own matches and keeps what they earn.
struct StageDefinition : IStage,
                         PoolMatchEventsDelegate,
                         StageChallengeSetup::StageChallengeDataBackend,
                         std::enable_shared_from_this<StageDefinition> {
    struct PlayerCareerStageId {
        enum class ListType { Normal, Optional };
        friend ENUM_NAMES(ListType, Normal, Optional);

        ListType listType = ListType::Normal;
        int index = -1; // none
        FIELDS(PlayerCareerStageId, NoBase, listType, index)
        const StageDefinition* stage = nullptr;
    };
    // A round of a tournament.
    struct SubStageDefinition {
        std::string name;
        std::string opponent, aiPlayer; // as of a stage
        FIELDS(SubStageDefinition, NoBase, name, opponent, aiPlayer)
        int index_ = 0;
        StageDefinition* stage = nullptr;
        bool isActive() const { return stage->GetActiveSubstage() == this; }
    };

    std::string stageId; // the key of all progress, for ever
    std::string stageName, description, coachSays;
    int groupIndex = 0;
    Vector3 position, positionWorld; // on the flat map, and in the world
    bool hidden = false;
    PlayerCareerStageId prevStage; // opens an optional one
    bool hasEliteMode = false, mustPassEliteFirst = false, hasSuperEliteMode = false;
    int numStarsToUnlockEliteMode = 3, numStarsToUnlockSuperEliteMode = 3;
    int minMyTeamMembers = 0;
    int seasonForFreeRewindsPerCue = 0, numOfFreeRewindsPerCue = 0;
    std::vector<SubStageDefinition> subStages;
    StageGameParameters gameParams;

    FIELDS(StageDefinition, NoBase, stageId, stageName, description, coachSays, groupIndex, position,
           positionWorld, hidden, prevStage, hasEliteMode, mustPassEliteFirst, hasSuperEliteMode,
           numStarsToUnlockEliteMode, numStarsToUnlockSuperEliteMode, minMyTeamMembers,
           seasonForFreeRewindsPerCue, numOfFreeRewindsPerCue, subStages, gameParams)

    void Init(PlayerCareerStages& stages, int position, bool optional);
    int index = 0; // in its list
    bool isOptional = false;

    // ---- The player's way to it ----
    bool isActive() const; // may be played
    bool isCurrent() const;
    bool isPassed() const { return stageScore().stars > 0; }
    const StageGroupDefinition& groupDefinition() const;
    StageGroupId prevGroup() const; // of a group's first stage: its own
    StageGroupId nextGroup() const; // of a group's last stage: the one after it
    bool isEliteUnlocked() const { return stageScore().stars >= numStarsToUnlockEliteMode; }
    bool isSuperEliteUnlocked() const { return stageScore().stars2 >= numStarsToUnlockSuperEliteMode; }
    bool isSuperEliteModeEnabled() const { return hasEliteMode && hasSuperEliteMode; }
    bool isNormalModeEnabled() const;
    bool isEliteModeEnabled() const;
    bool hasEnoughTeamMembersToPlay() const; // the player's friends are his team

    // ---- What was reached ----
    const PlayerCareer::StageScore& stageScore() const;
    const PlayerCareer::StageScore& StageScoreForCue(const PoolCueDefinition& cue) const;
    void SetBestPosition(int newPosition);      // keeps the better one
    const BoxDescriptor* BoxForPassing() const; // none for who has it
    bool OwesBox() const;                       // that was promised for passing it, and found no place yet
    // Into the first free place, and in the same frame it is owed no longer. None without a place.
    const LootBoxSpace* GiveOwedBox();
    std::shared_ptr<CareerLeaderboard> GetLeaderboard() const;
    SubStageDefinition* GetActiveSubstage(); // none without rounds

    // ---- What is played ----
    PoolGameParams::StageType type() const { return gameParams.type; }
    int realArenaIndex() const;
    int realEnergyRequired() const;
    std::vector<StageOpponent>& leadOpponents() const { return challenge->leadOpponents; }
    int minScore() const { return challenge->minLeadScore().points; }
    L10NString L10NStageName() const;
    L10NString L10NDescription() const { return L10N(description); }
    std::shared_ptr<PoolCueProperties> CueGiven(bool useExtraStats) const; // none: the player has his own
    std::shared_ptr<PoolGameParams> GetPoolGameParams();                   // of a new match

    // ---- For matches and screens that know stages only ----
    std::string GetStageName() const override { return stageName; }
    L10NString GetL10NStageName() const override { return L10NStageName(); }
    std::string tagline() const override { return coachSays; }
    L10NString L10NTagline() const override { return L10N(coachSays); }
    std::shared_ptr<Challenge> GetChallenge() const override { return challenge; }
    std::optional<PlayerState> GetClosestPlayerToHuman(const PoolGameParams& params) const override;
    std::vector<PlayerState> PlayersToBeat(const PoolGameParams& params) const override;
    int GetStarCount(const ChallengeScore& score) const override { return challenge->GetStarCount(score); }
    int GetStarCount(const PoolGameType& attempt) const override { return challenge->GetStarCount(attempt); }
    int GetRewindCost(const RewindCostArguments&) const override;
    int GetEnergyCost() const override { return realEnergyRequired(); }

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;
    void PoolMatchAway(PoolMatch& match) override;
    void PoolMatchBack() override;

    const Progress& GetStageChallengeDAO(const std::string& id) override;
    void ChangeStageChallengeDAO(const std::string& id, const std::function<void(Progress&)>& edit) override;
    void AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus) override;
    bool IsDuel() const;          // against a computer
    PlayerCareer& career() const; // where the player's way through it is kept

private:
    void ChangeScore(const std::function<void(PlayerCareer::StageScore&)>& edit); // and saves

    void OnWon(PoolMatch& match, WinScreenParams& result);
    const PoolCueDefinition* ImproveCue(PoolMatch& match, WinScreenParams& result);
    void TellOfBox(WinScreenParams& result);
    bool OnRoundPlayed(bool isWon);
    void OpenNext();

    PlayerCareerStages* owner = nullptr;
    std::shared_ptr<Challenge> challenge;
    double startedAt = 0;          // on the game's clock
    std::function<void()> asItWas; // before the match was put aside
};
