#pragma once

#include "cues/CueProperty.h"
#include "economy/CollectableCardType.h"
#include "economy/LootBoxType.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolBallType.h"
#include "play/shots/ShotClassifier.h"
#include "records/models/career/CareerScoreDAO.h"
#include "table/PocketDefinition.h"

#include <memory>
#include <string>
#include <vector>

class PoolCueDefinition;
class PoolGameType;
struct WinScreenParams;

enum class StageChallengeType : int32_t {
    RestrictPockets,
    ClearTableChallenge,
    PerfectScoreChallenge,
    StarsChallenge,
    TrickshotsClassifier
};
ENUM_NAMES(StageChallengeType, RestrictPockets, ClearTableChallenge, PerfectScoreChallenge, StarsChallenge,
           TrickshotsClassifier)

// One goal of a challenge and what it gives. Whether it is reached stands in the record of whoever keeps the
// challenge's progress.
struct StageChallengeSetup {
    enum class BallsInPocketType : int32_t { AllBalls, LastBall };
    friend ENUM_NAMES(BallsInPocketType, AllBalls, LastBall);
    enum class RewardType { Cash, Coins, Cards, Cues, Boxes, SkillBonuses, Unknown };

    struct PlayerSkillBonus {
        CuProperty property = CuProperty::Spin;
        float addValue = 0; // per cent
        FIELDS(PlayerSkillBonus, NoBase, property, addValue)
    };

    // Keeps the progress of goals, by their names.
    class StageChallengeDataBackend {
    public:
        virtual ~StageChallengeDataBackend() = default;
        using Progress = ProtoModels::CareerScoreDAO::StageChallenge;
        virtual const Progress& GetStageChallengeDAO(const std::string& id) = 0;
        virtual void ChangeStageChallengeDAO(const std::string& id,
                                             const std::function<void(Progress&)>& edit) = 0; // and saves
        virtual void AddBonus(const PlayerSkillBonus& bonus) = 0;
    };

    std::string name;
    StageChallengeType type = StageChallengeType::RestrictPockets;
    std::vector<ClassifierType> classifiers;
    std::vector<PoolBallType> okBallsToPotWithReds; // colours; none: all
    PocketDefinition::PocketType allowedPocketType = PocketDefinition::PocketType::AllPockets;
    BallsInPocketType ballsPocketRestrictions = BallsInPocketType::AllBalls;
    bool countBalls = false;
    int ballCount = 0; // shots or stars, too
    int needWinCount = 0;

    // What it gives.
    int cashWon = 0, experience = 0, coinsWon = 0, energyDrinkWon = 0;
    std::vector<PlayerSkillBonus> skillBonuses;
    int cardsWon = 0, boxesWon = 0, cuesWon = 0;
    std::string cueName;
    LootBoxType lootboxType = LootBoxType::Box1;
    LootBoxSubtype lootboxSubtype = LootBoxSubtype::Normal;

    // Cues that it may be reached with.
    bool lockToCueType = false;
    CollectableCardType lockCardType = CollectableCardType::Normal;
    bool lockToCue = false;
    std::string lockCueName;

    FIELDS(StageChallengeSetup, NoBase, name, type, classifiers, okBallsToPotWithReds, allowedPocketType,
           ballsPocketRestrictions, countBalls, ballCount, cashWon, experience, coinsWon, energyDrinkWon,
           needWinCount, skillBonuses, cardsWon, boxesWon, cuesWon, cueName, lootboxType, lootboxSubtype,
           lockToCueType, lockCardType, lockToCue, lockCueName)

    void Init(StageChallengeDataBackend* dataBackend, int indexInList);
    int index = 0;
    StageChallengeDataBackend* backend = nullptr; // without one nothing is ever reached

    bool isCompleted() const;
    void SetCompleted(bool completed); // and saves
    int winCount() const;
    void SetWinCount(int wins);

    void TakeRewardsOf(const StageChallengeSetup& other);
    RewardType rewardType() const;
    bool isCardRewardType() const {
        return rewardType() == RewardType::Cards || rewardType() == RewardType::Cues;
    }
    int cardItemsWon() const;
    L10NString L10NDescription() const; // "Pot 3 balls in a row"
    L10NString L10NInShort() const;     // "3 in a row"
    bool IsApplicableToCue(const PoolCueDefinition* cue) const;
};

// Follows one goal through a match.
class StageChallenge {
public:
    static std::shared_ptr<StageChallenge> CreateChallengeForSetup(const StageChallengeSetup& setup);
    explicit StageChallenge(const StageChallengeSetup& setup) : setup(setup) {}
    virtual ~StageChallenge() = default;

    StageChallengeSetup setup;

    virtual void Reset() { isWon = false; }       // a new attempt begins
    virtual void OnMoveComplete(PoolGameType&) {} // after each shot of the person without a foul
    virtual void OnFoul() {}                      // after one with
    virtual void Keep() {}                        // before each strike of the person,
    virtual void TakeBack() {}                    // so that the last one can be taken back
    void OnGameWon(const WinScreenParams& result);

    bool IsCompleted() const { return numberOfCompleted() >= numberNeeded(); }
    float percentComplete() const; // from 0 to 1
    // Balls, shots or wins.
    int numberOfCompleted() const;
    int numberNeeded() const;

protected:
    // In this attempt.
    virtual int Count() const = 0;
    virtual int Needed() const { return 1; }
    virtual void OnWon(const WinScreenParams&) {}
    bool isWon = false;
};
