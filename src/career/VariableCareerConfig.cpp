/*
 * Runs a career of levels in which the number of moves counts. The loaded config numbers its
 * levels, and those numbers are the keys to the player's saved choices and to maxStageReached,
 * which decides whether a level is passed, active or locked. A level settles its variant first,
 * then one option for each set, and builds the match from them with itself as the delegate. When
 * the match ends, the same level records the result, moves the player on or takes a chip, and
 * decides whether the match flow continues.
 */
#include "career/VariableCareerConfig.h"

#include "base/Log.h"
#include "career/StageParams.h"
#include "career/VariantChoice.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <optional>

DESCRIBED(VariableCareerConfig)

using LevelEvent = Analytics::VariableStageEvent;

namespace {
const PlayerCareer::VariantStages& LevelProgress() { return PlayerCareer::instance()->variantStages(); }

using StoredLevel = PlayerCareer::VariantStages::Stage;
// Keyed by level.index, so it finds the right record only after OnLoaded has numbered the levels.
const StoredLevel& StoredFor(const VariableStage& level) {
    return PlayerCareer::instance()->scoreDAO.Complete(LevelProgress(), [&](auto& all) -> StoredLevel& {
        return FindOrMake(all.stages, &StoredLevel::index, level.index, [] {});
    });
}

const PlayerCareer::Progress& ProgressOf(const VariableStage& level) {
    // Names count from 1 while indices count from 0: the level with index 0 is kept as "level-1".
    return PlayerCareer::instance()->GetStageProgress("level-" + std::to_string(level.index + 1));
}
} // namespace

VariableCareerConfig* VariableCareerConfig::instance() {
    static PerGame<LoadedAsset<VariableCareerConfig>> loaded;
    return loaded->Get({KoruTest::variantCareerPath(), classInfo.name});
}

// The indices are not among the FIELDS, so they come from the order in the asset. As saved choices
// and progress are keyed by them, moving a level within the list hands it the record of another
// one.
void VariableCareerConfig::OnLoaded() {
    for (size_t i = 0; i < stages.size(); i++) {
        stages[i]->index = static_cast<int>(i);
        for (size_t k = 0; k < stages[i]->variants.size(); k++)
            stages[i]->variants[k].index = static_cast<int>(k);
        if (stages[i]->variants.empty())
            Log::Error("Level " + std::to_string(i + 1) + " has nothing to play");
    }
}

// Passing the last level raises maxStageReached to the number of levels, one past the end. With 10
// levels and 10 reached, the clamp gives index 9.
VariableStage* VariableCareerConfig::CurrentStage() const {
    const int last = static_cast<int>(stages.size()) - 1;
    return last < 0 ? nullptr
                    : stages[static_cast<size_t>(std::clamp(LevelProgress().maxStageReached, 0, last))].get();
}

void VariableCareerConfig::Reset() {
    // This drops the level reached and all choices of variants and options. The counts of games
    // played and won are kept through progressDAO and stay.
    dataBackend()->scoreDAO.Change([](auto& scores) { scores.variantStages = nullptr; });
}

// ---- One level ----

std::shared_ptr<Challenge> VariableStage::Variant::challenge() const {
    return PoolChallenges::instance()->GetChallenge(challengeName);
}

bool VariableStage::isActive() const { return index == LevelProgress().maxStageReached; }
bool VariableStage::isPassed() const { return index < LevelProgress().maxStageReached; }
bool VariableStage::isLocked() const { return index > LevelProgress().maxStageReached; }

// Draws at the first call and answers from the record afterwards. A level without variants gets
// the shared empty one, with no challenge name and 0 moves, and nothing is stored for it.
const VariableStage::Variant& VariableStage::SelectedVariant() {
    static const Variant nothing;
    if (variants.empty()) return nothing;
    const int last = static_cast<int>(variants.size()) - 1;
    const StoredLevel& stored = StoredFor(*this);
    if (!stored.isVariantChosen) SelectVariant(VariantChoice::instance()->DrawVariant(index, last + 1));
    // The reference has to show what SelectVariant has just written. The clamp covers a config
    // that has become shorter since the draw: a stored 3 with two variants left gives 1.
    return variants[static_cast<size_t>(std::clamp(stored.chosenVariant, 0, last))];
}

void VariableStage::SelectVariant(int variant) {
    PlayerCareer::instance()->scoreDAO.Note(StoredFor(*this), [=](StoredLevel& stored) {
        stored.chosenVariant = variant;
        stored.isVariantChosen = true;
        for (const auto& option : stored.options)
            option->isVariantChosen = false; // they were those of another one
    });
}

// Here `set` must be a valid index into the sets of the selected variant. A set without options
// gives 0, which is no valid index into it, so callers must look for an empty set first, as
// SelectedMoves does.
int VariableStage::SelectedOption(int set) {
    const auto& options = SelectedVariant().optionSets[static_cast<size_t>(set)].options;
    const int last = static_cast<int>(options.size()) - 1;
    const auto find = [&]() -> std::optional<int> {
        // A stored entry whose flag was cleared by SelectVariant is passed over, so a new variant
        // draws its options anew.
        for (const auto& stored : StoredFor(*this).options)
            if (stored->index == set && stored->isVariantChosen) return stored->chosenVariant;
        return {};
    };
    if (!find()) SelectOption(set, VariantChoice::instance()->DrawOption(index, set, last + 1));
    // The second search reads back what SelectOption stored, which is why that must set the flag
    // under this same set.
    return std::clamp(*find(), 0, std::max(0, last));
}

// The variant has to be settled before the option is written. Were it drawn later, SelectVariant
// would clear the flag that is set here and the option would be lost.
void VariableStage::SelectOption(int set, int option) {
    SelectedVariant(); // which it belongs to
    using StoredOption = PlayerCareer::VariantStages::StageOption;
    PlayerCareer::instance()->scoreDAO.Change(StoredFor(*this), [=](StoredLevel& stored) {
        auto& chosen = FindOrMake(stored.options, &StoredOption::index, set, [] {});
        chosen.chosenVariant = option;
        chosen.isVariantChosen = true;
    });
}

// A variant of 20 moves whose two sets have settled on options of 3 and 0 gives 23. Asking can
// draw and store whatever is not chosen yet.
int VariableStage::SelectedMoves() {
    const Variant& variant = SelectedVariant();
    int moves = variant.moves;
    for (size_t set = 0; set < variant.optionSets.size(); set++)
        if (const auto& options = variant.optionSets[set].options; !options.empty())
            moves += options[static_cast<size_t>(SelectedOption(static_cast<int>(set)))].additionalMoves;
    return moves;
}

int VariableStage::TimesPlayed() const { return ProgressOf(*this).playedGames; }

int VariableStage::EnergyLostWith(const PoolMatch& match) const {
    return match.hasBegun() && !EnergyManager::instance()->isFreeEnergy()
               ? EnergyControlConfig::instance()->energyPointPerCoin()
               : 0;
}

std::shared_ptr<PoolGameParams> VariableStage::GetPoolGameParams() {
    const Variant& variant = SelectedVariant();
    const auto known = variant.challenge();
    if (!known) Log::Error("There is no challenge " + variant.challengeName);
    // The challenge gets its own number of moves below, so a clone is changed and the one in the
    // catalogue keeps its own. An unknown name is logged and replaced by a default challenge, so
    // there is no null to handle further on.
    const std::shared_ptr<Challenge> challenge = known ? known->Clone() : std::make_unique<Challenge>();
    challenge->numMoves = SelectedMoves();
    auto params = std::make_shared<PoolGameParams>();
    StageParams::SetPerson(*params);
    challenge->FillPoolGameParams(*params);
    // Set after FillPoolGameParams, so that these values hold whatever the challenge has filled
    // in.
    params->matchRules = PoolGameParams::GameRules::Challenge;
    params->stageType = PoolGameParams::StageType::VariantChallenge;
    params->internalChallenge = challenge;
    // This throws unless a shared_ptr owns the level. The levels in the config's list are held
    // that way; one on the stack would not do.
    params->variableStage = shared_from_this();
    params->matchEventsDelegate = this;
    params->useMatchDelegateOnRestart = true;
    params->startInTopView = KoruTest::isVariableStartingInTopView();
    params->recordMatch = KoruTest::isChallengeReplaysEnabled();
    params->controlsIndex = KoruTest::controlsIndexForStageChallenge();
    return params;
}

void VariableStage::PoolMatchStart(PoolMatch& match) {
    LevelEvent(LevelEvent::EventType::Start, this, &match).Send();
}

VariableStage::MatchContinueOption VariableStage::PoolMatchEnd(const PoolMatchEndParameters& end) {
    PoolMatch& match = *end.match;
    // Every end of a match is counted, lost or left ones too; isWon adds 1 or 0.
    PlayerCareer::instance()->progressDAO.Change(ProgressOf(*this), [&](auto& progress) {
        progress.playedGames++;
        progress.wonGames += end.isWon;
    });
    if (!end.isWon) {
        LevelEvent(LevelEvent::EventType::Failed, this, &match).Send();
        return OnLost(match, end.isPlayerLeave);
    }
    // Asked before maxStageReached goes up, because afterwards this level is no longer the active
    // one. With index 4 and 4 reached, the win makes it 5 and opens the next level. Winning a
    // passed level again moves nothing.
    const bool isFirst = isActive();
    if (isFirst)
        PlayerCareer::instance()->scoreDAO.Change(LevelProgress(), [](auto& all) { all.maxStageReached++; });
    LevelEvent(LevelEvent::EventType::Won, this, &match).Send();
    Analytics::VariableCareerStagePassed(this).Send();
    const auto& screens = *VariableCareerConfig::screens;
    if (isFirst && screens.showWonStage && KoruTest::isPlayOnDialogueActive()) screens.showWonStage(*this);
    if (screens.leaveMatch) screens.leaveMatch();
    return MatchContinueOption::StopExecution;
}

// Costs a chip, unless nothing was struck. With one left the level begins anew; without, the player is asked.
VariableStage::MatchContinueOption VariableStage::OnLost(PoolMatch& match, bool hasLeft) {
    if (!match.hasBegun()) return MatchContinueOption::Continue;
    EnergyManager& energy = *EnergyManager::instance();
    // The chip is taken before the rest is counted: with two owned one is left and the match goes
    // on to its restart, with one owned none is left and the player is asked.
    energy.ConsumeCoin(1);
    const auto& screens = *VariableCareerConfig::screens;
    if (hasLeft || energy.ownedPlayCoins() > 0 || energy.isFreeEnergy() || !screens.askForLife)
        return MatchContinueOption::Continue;
    // The answer comes through a callback, perhaps after the match has gone, so it holds a Ref and
    // tests it before restarting. A refusal or a lost match leads out through leaveMatch. The
    // screens are looked up again for the same reason.
    screens.askForLife([lost = Ref<PoolMatch>(&match)](bool isTryingAgain) {
        const auto& screens = *VariableCareerConfig::screens;
        if (isTryingAgain && lost)
            lost->starter->RestartGame();
        else if (screens.leaveMatch)
            screens.leaveMatch();
    });
    return MatchContinueOption::StopExecution;
}
