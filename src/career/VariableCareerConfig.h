#pragma once

#include "career/PlayerCareer.h"
#include "engine/core/Ref.h"
#include "engine/data/DataAsset.h"
#include "play/PoolMatchEvents.h"
#include "play/stages/PoolChallenges.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

// A level where moves count. Which of its variants a player gets is drawn once.
struct VariableStage : PoolMatchEventsDelegate, std::enable_shared_from_this<VariableStage> {
    struct Option {
        int additionalMoves = 0;
        FIELDS(Option, NoBase, additionalMoves)
    };
    struct OptionSet { // one of them counts
        std::vector<Option> options;
        FIELDS(OptionSet, NoBase, options)
    };
    struct Variant {
        std::string challengeName; // in the catalogue of challenges
        int moves = 0;
        std::vector<OptionSet> optionSets;
        FIELDS(Variant, NoBase, challengeName, moves, optionSets)
        int index = 0;
        std::shared_ptr<Challenge> challenge() const;
    };
    int tableLookIndex = 0;
    int priceForMoreMoves = 5; // cash
    std::vector<Variant> variants;
    FIELDS(VariableStage, NoBase, tableLookIndex, priceForMoreMoves, variants)

    int index = 0;
    bool isActive() const;
    bool isPassed() const;
    bool isLocked() const;
    const Variant& SelectedVariant();
    void SelectVariant(int variant);
    int SelectedOption(int set); // of the selected variant; drawn once, too
    void SelectOption(int set, int option);
    int SelectedMoves();
    int TimesPlayed() const;
    int EnergyLostWith(const PoolMatch& match) const; // nothing before its first strike
    std::shared_ptr<PoolGameParams> GetPoolGameParams();

    void PoolMatchStart(PoolMatch& match) override;
    MatchContinueOption PoolMatchEnd(const PoolMatchEndParameters& end) override;

private:
    MatchContinueOption OnLost(PoolMatch& match, bool hasLeft);
};

// The career of levels with moves, in place of the other one or beside it.
class VariableCareerConfig : public DataAsset {
public:
    std::vector<std::shared_ptr<VariableStage>> stages;
    std::string choiceUrl; // where newer weights for the draw of variants come from; see VariantChoice
    FIELDS(VariableCareerConfig, DataAsset, stages, choiceUrl)

    static VariableCareerConfig* instance();
    PlayerCareer* dataBackend() const { return PlayerCareer::instance(); }
    VariableStage* CurrentStage() const; // the last one when all are passed; none without any
    void Reset();

    // What only screens can do; without them a level just ends.
    struct Screens {
        // No play chip is left. True when the player got one and tries again.
        std::function<void(std::function<void(bool)> onAnswer)> askForLife;
        std::function<void(VariableStage& stage)> showWonStage;
        std::function<void()> leaveMatch;
    };
    static inline PerGame<Screens> screens;

private:
    void OnLoaded() override;
};
