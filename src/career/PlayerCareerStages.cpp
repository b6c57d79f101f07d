/*
 * Loads the roads of stages, ties them to the player's career and answers what is open, passed and
 * collected on them. OnLoaded numbers the groups and stages, lays the stages out and reports
 * mistakes in the content; LoadStages then connects the PlayerCareer, without which
 * HighestOpenStageGroup cannot work. Groups hold no stages of their own but pick them from their
 * owner by `groupIndex`. At start-up the code also provides the facts by which locks elsewhere are
 * judged.
 */
#include "career/PlayerCareerStages.h"

#include "base/Log.h"
#include "economy/LockCondition.h"
#include "foundation/core/LoadedAsset.h"
#include "foundation/switches/KoruTest.h"
#include "play/stages/CareerSelector.h"

#include <algorithm>
#include <map>
#include <numeric>
#include <set>

DESCRIBED(PlayerCareerStages)

namespace {

template<class Count> int SumOfStages(const PlayerCareerStages::StageList& stages, Count&& count) {
    return std::accumulate(stages.begin(), stages.end(), 0,
                           [&](int sum, const auto& stage) { return sum + count(*stage); });
}

int GoalsReached(const StageDefinition& stage) { return stage.completedChallengesCount(); }

// A road that cannot be gone to its end is a mistake in the content.
void CheckStages(const PlayerCareerStages& road) {
    using Stage = PoolGameParams::StageType;
    // One set serves both lists, so an optional stage may not share its id with one of the road
    // either. GetStage would only ever find the first of the two.
    std::set<std::string> ids;
    const auto check = [&](const StageDefinition& stage) {
        if (!ids.insert(stage.stageId).second) Log::Error("Two stages are called " + stage.stageId);
        // Links and multiplayer rooms can't be passed, so they may only be optional; the same goes
        // for hidden stages. A mistake is logged and loading goes on.
        const bool canBePassed = stage.type() != Stage::OpenLink && stage.type() != Stage::MultiplayerRoom;
        if (!stage.isOptional && (stage.hidden || !canBePassed))
            Log::Error("Nobody gets past the stage " + stage.stageId);
        const std::string& opponent = stage.gameParams.opponent;
        if (!opponent.empty() && !road.GetPlayer(opponent))
            Log::Error("The stage " + stage.stageId + " has an unknown opponent, " + opponent);
    };
    for (const auto& stage : road.stages)
        check(*stage);
    for (const auto& stage : road.optionalStages)
        check(*stage);
}

PlayerCareerStages* LoadStages(LoadedAsset<PlayerCareerStages>& asset, const std::string& path,
                               const char* name, PlayerCareer* (*career)()) {
    PlayerCareerStages* stages = asset.Get({path, name});
    // The career is connected only while there is none, so asking again for a loaded road leaves
    // its backend alone.
    if (!stages->dataBackend) stages->Init(career());
    return stages;
}

// What rooms, cues and boxes ask before they open.
const bool providesLocks = [] {
    LockFacts& facts = LockFacts::Provided();
    facts.stars = [] { return PlayerCareer::instance()->TotalNumberOfStars(); };
    facts.eliteStars = [] { return PlayerCareer::instance()->TotalNumberOfEliteStars(); };
    facts.isStagePassed = [](int index) {
        // The variant has no list of stages to look into, only how far the player came: with
        // `maxStageReached` 5, index 4 is passed and index 5 is not.
        if (KoruTest::isVariantCareer())
            return PlayerCareer::instance()->variantStages().maxStageReached > index;
        const auto& stages = PlayerCareerStages::instance()->stages;
        return index >= 0 && static_cast<size_t>(index) < stages.size() &&
               stages[static_cast<size_t>(index)]->isPassed();
    };
    facts.stageName = [](int index) {
        const auto& stages = PlayerCareerStages::instance()->stages;
        const bool isKnown = index >= 0 && static_cast<size_t>(index) < stages.size();
        // Indices count from 0 and the shown levels from 1, so index 6 without a name of its own
        // reads "Level 7".
        return isKnown && !KoruTest::isVariantCareer() ? stages[static_cast<size_t>(index)]->L10NStageName()
                                                       : Loc::Format(L10N("Level {0}"), index + 1);
    };
    facts.highestOpenStageGroup = [] {
        return PlayerCareerStages::instance()->HighestOpenStageGroup().index;
    };
    return true;
}();

} // namespace

// ---- Groups ----

const StageGroupDefinition* StageGroupDefinition::prevGroup() const {
    // Points into the owner's vector, so the list of groups must not grow or shrink while it is in
    // use.
    return index > 0 ? &owner->stageGroups[static_cast<size_t>(index) - 1] : nullptr;
}

PlayerCareerStages::StageList StageGroupDefinition::GetStagesForGroup() const {
    PlayerCareerStages::StageList found;
    std::ranges::copy_if(owner->stages, std::back_inserter(found),
                         [&](const auto& stage) { return stage->groupIndex == index; });
    return found;
}

int StageGroupDefinition::starsCollected() const {
    return SumOfStages(GetStagesForGroup(),
                       [](const StageDefinition& stage) { return stage.stageScore().stars; });
}
// Three stars a stage. Optional stages are in neither this number nor `starsCollected`, as
// GetStagesForGroup only looks through the road.
int StageGroupDefinition::totalStars() const { return 3 * static_cast<int>(GetStagesForGroup().size()); }
int StageGroupDefinition::cupsCollected() const { return SumOfStages(GetStagesForGroup(), GoalsReached); }

bool StageGroupDefinition::isLocked() const {
    // Both demands must be met, over the whole road and not just the group before. With 12 stars
    // and 5 cups needed, 12 stars and 4 cups keep it locked; with `cupsNeeded` 0 the cups are not
    // asked about.
    return owner->totalStarsCollected() < starsNeeded ||
           (cupsNeeded > 0 && owner->totalCupsCollected() < cupsNeeded);
}

// ---- The road ----

PlayerCareerStages* PlayerCareerStages::instance() {
    // A map keeps its entries where they are when another is added, so a road loaded earlier stays
    // valid after a different one is chosen.
    static PerGame<std::map<std::string, LoadedAsset<PlayerCareerStages>>> loaded; // by what was chosen
    const std::string& chosen = CareerSelector::Active().stagesPath;
    return LoadStages((*loaded)[chosen], chosen.empty() ? KoruTest::stagesPath() : chosen,
                      "PlayerCareerStages", PlayerCareer::instance);
}

PlayerCareerStages* PlayerCareerStages::Tournaments() {
    static PerGame<LoadedAsset<PlayerCareerStages>> loaded;
    return LoadStages(*loaded, {}, "TournamentCareerStages", PlayerCareer::Tournaments);
}

void PlayerCareerStages::OnLoaded() {
    // Must come before the groups get their owner and index. HighestOpenStageGroup also relies on
    // it, as it starts from the first group without a test.
    if (stageGroups.empty()) stageGroups.emplace_back(); // every stage has one
    for (size_t i = 0; i < stageGroups.size(); i++) {
        stageGroups[i].owner = this;
        stageGroups[i].index = static_cast<int>(i);
    }
    for (size_t i = 0; i < stages.size(); i++)
        stages[i]->Init(*this, static_cast<int>(i), false);
    for (size_t i = 0; i < optionalStages.size(); i++)
        optionalStages[i]->Init(*this, static_cast<int>(i), true);
    // Comes after the loops above, because the layout reads the group's index and the stage's own.
    LayOutRoad();
    CheckStages(*this);
}

void PlayerCareerStages::LayOutRoad() {
    if (road.places.empty()) return;
    std::vector<size_t> placed(stageGroups.size());
    for (const auto& stage : stages) {
        const auto group = static_cast<size_t>(stage->groupDefinition().index);
        // Counted before the test for a position of its own, so such a stage still uses up its
        // place: if the second of three stages is set by hand, the third gets place 2, not 1.
        const size_t place = placed[group]++;
        // Either position being set is enough to leave both untouched.
        if (stage->position != Vector3{} || stage->positionWorld != Vector3{}) continue;
        if (place >= road.places.size() || place >= road.acrossInWorld.size()) {
            Log::Error("The road has no place for the stage " + stage->stageId);
            continue;
        }
        const auto groups = static_cast<float>(group);
        stage->position = road.places[place] + Vector3{0, road.groupHeight * groups, 0};
        // Every second group is mirrored across the road. For the stage with index 5, first in
        // group 1, with 2 across, a step of 10 and a gate of 4, x is -2 and z is 10 * 5 + 4 * 1 =
        // 54.
        stage->positionWorld = {road.acrossInWorld[place] * (group % 2 == 0 ? 1.0f : -1.0f), 0,
                                road.stepInWorld * static_cast<float>(stage->index) +
                                    road.gateInWorld * groups};
    }
}

void PlayerCareerStages::Init(PlayerCareer* career) { dataBackend = career; }

// Searches the road first, then the optional stages; null for an unknown id, so callers must test.
StageDefinition* PlayerCareerStages::GetStage(const std::string& stageId) const {
    for (const StageList* list : {&stages, &optionalStages})
        for (const auto& stage : *list)
            if (stage->stageId == stageId) return stage.get();
    return nullptr;
}

const CareerOpponentPlayer* PlayerCareerStages::GetPlayer(const std::string& name) const {
    const auto found = std::ranges::find(players, name, &CareerOpponentPlayer::name);
    return found == players.end() ? nullptr : &*found;
}

int PlayerCareerStages::TotalStarsCollectedForCue(const PoolCueDefinition& cue) const {
    const auto stars = [&](const StageDefinition& stage) { return stage.StageScoreForCue(cue).stars; };
    return SumOfStages(stages, stars) + SumOfStages(optionalStages, stars);
}

// Optional stages count here, so their goals help to open groups that need cups.
int PlayerCareerStages::totalCupsCollected() const {
    return SumOfStages(stages, GoalsReached) + SumOfStages(optionalStages, GoalsReached);
}

// The first active stage not yet passed wins. When there is none, as at the end of the road, the
// last passed one is returned, and null if nothing was passed either.
StageDefinition* PlayerCareerStages::ActiveStage() const {
    StageDefinition* lastPassed = nullptr;
    for (const auto& stage : stages) {
        if (stage->isActive() && !stage->isPassed()) return stage.get();
        if (stage->isPassed()) lastPassed = stage.get();
    }
    return lastPassed;
}

// Open, and the player has come to its first stage.
const StageGroupDefinition& PlayerCareerStages::HighestOpenStageGroup() const {
    const StageGroupDefinition* highest = &stageGroups.front();
    // Goes through all stages without stopping, so the last group that fits wins; if none does,
    // the first group stands, locked or not. Needs `dataBackend`, so Init must have been called.
    for (const auto& stage : stages)
        if (const StageGroupDefinition* group = stage->prevGroup().group)
            if (stage->index <= dataBackend->maxStageReached() && !group->isLocked()) highest = group;
    return *highest;
}

// Asks every stage, optional ones too; whether a box is owed is left to the stage.
void PlayerCareerStages::GiveOwedBoxes() const {
    for (const StageList* list : {&stages, &optionalStages})
        for (const auto& stage : *list)
            stage->GiveOwedBox();
}
