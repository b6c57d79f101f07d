/*
 * Keeps what was reached on a road of stages in two records, scores and progress, and answers
 * questions about them. The Find methods only read and fall back on a shared empty score, while
 * the Get methods add the entry that is missing. Both return const references, so a value is
 * changed through `scoreDAO` or `progressDAO`. The career and the tournaments are two objects with
 * files of their own, each made when first asked for. A cloud copy becomes a third, separate
 * object, which can be compared with the one in use.
 */
#include "career/PlayerCareer.h"

#include "cues/PoolCueDefinition.h"
#include "engine/core/PerGame.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <limits>

using ProtoModels::CareerProgressDAO;
using ProtoModels::CareerScoreDAO;

namespace {

constexpr auto unsaved = [] {}; // an entry that holds nothing yet needs no saving

// Takes the first entry under this file name that can be decoded; one that yields nothing lets a
// later entry of the same name have its turn. Without a cloud, or without such an entry, the
// caller gets a clone of `otherwise`, so that changes to the result don't reach the player's own
// record.
template<class T> std::shared_ptr<T> FromCloud(const ProtoModels::CloudSyncData* cloud,
                                               const std::string& file, const T& otherwise) {
    std::shared_ptr<T> found;
    if (cloud)
        for (const auto& stored : cloud->files)
            if (!found && stored && stored->key == file)
                found = ProtoIO::LoadFromBase64String<T>(stored->data.value_or(""));
    return found ? found : ProtoIO::Clone(&otherwise);
}

const PlayerCareer::StageScore& FindScore(const RecordList<CareerScoreDAO::StageScore>& scores,
                                          const std::string& id) {
    // Static, because callers keep a reference to it; a local one would be gone on return. All
    // misses share this one object.
    static const PlayerCareer::StageScore none;
    const auto found = std::ranges::find_if(scores, [&](const auto& score) { return score->name == id; });
    return found == scores.end() ? none : **found;
}

// Another list than the career's stages for each cue.
const CareerScoreDAO::ProgressForName* FindCue(const CareerScoreDAO& scores, const PoolCueDefinition& cue) {
    const auto found = std::ranges::find_if(scores.stageScoresForName,
                                            [&](const auto& entry) { return entry->name == cue.spriteName; });
    // Null tells that nothing is kept for this cue yet, which the caller must test.
    return found == scores.stageScoresForName.end() ? nullptr : found->get();
}

// The member pointer chooses which stars are added, so ordinary and elite stars share one loop and
// one limit.
int SumOfStars(const RecordList<CareerScoreDAO::StageScore>& scores,
               int32_t CareerScoreDAO::StageScore::*stars) {
    int64_t sum = 0; // somebody may have edited the file
    for (const auto& score : scores)
        sum += (*score).*stars;
    // A sum below zero counts as 0, and one too large for an int as the largest int: two entries
    // of 2000000000 stars give 2147483647 instead of wrapping round to a negative number.
    return static_cast<int>(std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max()));
}

// Goals are kept by their words, and some stages have got others since. Who had reached the old one has
// reached the one in its place, so that no tick goes out and no prize is paid twice. The old ticks stay for
// the player's other devices, where an older game may read them.
void TickGoalsInTheirPlace(CareerScoreDAO& scores) {
    struct Exchange {
        const char *stage, *before, *now;
    };
    // Each row is a stage, the goal's old id and its new one. In "s04" a completed "A3" also
    // completes "A2", and "A3" itself stays as it was. No row's new id is the old id of another
    // row for the same stage, so the order of rows doesn't matter; keep it so when adding one.
    static constexpr Exchange exchanges[] = {
        {"s04", "A3", "A2"}, {"s04", "R3", "R2"}, {"s07", "M", "N"},   {"s09", "S", "S4"},
        {"s10", "A3", "A6"}, {"s13", "M", "R5"},  {"s14", "W1", "A3"}, {"s16", "W1", "A5"},
        {"s17", "C3", "C5"}, {"s18", "A3", "A4"}, {"s22", "C2", "C4"}, {"s24", "W1", "R2"},
        {"s28", "M", "R3"},  {"s29", "A3", "A4"}, {"s31", "W1", "A3"}, {"s32", "W1", "S2"},
        {"s34", "M", "*"},   {"s39", "W1", "R3"}, {"s40", "W1", "A5"}};
    using Goal = CareerScoreDAO::StageChallenge;
    // Running this again changes nothing more, as an entry already there is found and ticked
    // again, not doubled. Only the career's own list is gone through, not the scores kept for each
    // cue.
    for (const auto& score : scores.stageScores)
        for (const auto& [stage, before, now] : exchanges)
            if (score->name == stage && std::ranges::any_of(score->challenges, [&](const auto& goal) {
                    // An old goal that was merely begun does not count; it must be completed.
                    return goal->id == before && goal->isCompleted;
                }))
                FindOrMake(score->challenges, &Goal::id, now, unsaved).isCompleted = true;
}

} // namespace

// In this list `scoreFile` and `progressFile` mean the parameters, not the members of the same
// name. That matters, since the two records are declared before those members and so are built
// before them.
PlayerCareer::PlayerCareer(const std::string& scoreFile, const std::string& progressFile)
    : scoreDAO(scoreFile, TickGoalsInTheirPlace), progressDAO(progressFile), scoreFile(scoreFile),
      progressFile(progressFile) {}

PlayerCareer::PlayerCareer(std::shared_ptr<CareerScoreDAO> scores,
                           std::shared_ptr<CareerProgressDAO> progress)
    : scoreDAO("", std::move(scores)), progressDAO("", std::move(progress)) {}

// The career is made at the first call and then kept for the game, so later calls return the same
// pointer.
PlayerCareer* PlayerCareer::instance() {
    static PerGame<std::unique_ptr<PlayerCareer>> career;
    if (!*career) *career = std::make_unique<PlayerCareer>();
    return career->get();
}

PlayerCareer* PlayerCareer::Tournaments() {
    static PerGame<std::unique_ptr<PlayerCareer>> career;
    if (!*career) *career = std::make_unique<PlayerCareer>("tcs.bytes", "tpg.bytes");
    return career->get();
}

// The records are emptied in place: pointers to this object stay good, but a score or progress
// reference taken earlier must not be used afterwards.
void PlayerCareer::Reset() {
    scoreDAO.Change([](CareerScoreDAO& scores) { scores = {}; });
    progressDAO.Change([](CareerProgressDAO& progress) { progress = {}; });
}

// The file names serve as the keys in the cloud copy, so each road finds only its own records
// there. The two are looked up apart: a copy with scores but no progress gives the cloud's scores
// beside a clone of the progress here.
std::unique_ptr<PlayerCareer>
PlayerCareer::CreateFromData(const ProtoModels::CloudSyncData* fileSystemData) const {
    return std::make_unique<PlayerCareer>(FromCloud(fileSystemData, scoreFile, *scoreDAO),
                                          FromCloud(fileSystemData, progressFile, *progressDAO));
}

// ---- Entries ----

const PlayerCareer::StageScore& PlayerCareer::FindStageScore(const std::string& id) const {
    return FindScore(scoreDAO->stageScores, id);
}

const PlayerCareer::StageScore& PlayerCareer::FindStageScore(const std::string& id,
                                                             const PoolCueDefinition& cue) const {
    // A cue without an entry is searched as an empty list, so it ends in the same empty score as
    // an unknown stage.
    static const RecordList<CareerScoreDAO::StageScore> none;
    const auto* progress = FindCue(*scoreDAO, cue);
    return FindScore(progress ? progress->stageScores : none, id);
}

const PlayerCareer::StageScore& PlayerCareer::GetStageScore(const std::string& id) {
    return scoreDAO.Complete([&](CareerScoreDAO& scores) -> StageScore& {
        return FindOrMake(scores.stageScores, &StageScore::name, id, unsaved);
    });
}

// Makes up to two entries: one for the cue, under its `spriteName`, and in it one for the stage.
// FindStageScore with a cue looks them up by the same two keys, so both must change together.
const PlayerCareer::StageScore& PlayerCareer::GetStageScore(const std::string& id,
                                                            const PoolCueDefinition& cue) {
    return scoreDAO.Complete([&](CareerScoreDAO& scores) -> StageScore& {
        auto& progress = FindOrMake(scores.stageScoresForName, &CareerScoreDAO::ProgressForName::name,
                                    cue.spriteName, unsaved);
        return FindOrMake(progress.stageScores, &StageScore::name, id, unsaved);
    });
}

const PlayerCareer::Progress& PlayerCareer::GetStageProgress(const std::string& id) {
    return progressDAO.Complete([&](CareerProgressDAO& progress) -> Progress& {
        return FindOrMake(progress.stageProgress, &Progress::name, id, unsaved);
    });
}

const PlayerCareer::VariantStages& PlayerCareer::variantStages() {
    return scoreDAO.Complete(
        [](CareerScoreDAO& scores) -> VariantStages& { return FindOrMake(scores.variantStages); });
}

const ProtoModels::SideQuestsDAO& PlayerCareer::sideQuestsDAO() {
    return scoreDAO.Complete([](CareerScoreDAO& scores) -> ProtoModels::SideQuestsDAO& {
        return FindOrMake(scores.sideQuestsDAO);
    });
}

// Sets the index as it is given, even below the present one; a caller that only wants to go
// forward must compare first.
void PlayerCareer::SetMaxStageReached(int index) {
    scoreDAO.Change([&](CareerScoreDAO& scores) { scores.maxStageReached = index; });
}

// ---- Sums ----

int PlayerCareer::PassedStages() const {
    // An entry alone does not make a stage passed, for GetStageScore adds entries before anything
    // is won. It takes at least one star.
    return static_cast<int>(
        std::ranges::count_if(scoreDAO->stageScores, [](const auto& score) { return score->stars > 0; }));
}

int PlayerCareer::TotalNumberOfStars() const { return SumOfStars(scoreDAO->stageScores, &StageScore::stars); }
int PlayerCareer::TotalNumberOfEliteStars() const {
    return SumOfStars(scoreDAO->stageScores, &StageScore::stars2);
}
