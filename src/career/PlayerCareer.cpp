#include "career/PlayerCareer.h"

#include "cues/PoolCueDefinition.h"
#include "engine/core/PerGame.h"
#include "records/FindOrMake.h"

#include <algorithm>

using ProtoModels::CareerProgressDAO;
using ProtoModels::CareerScoreDAO;

namespace {

constexpr auto unsaved = [] {}; // an entry that holds nothing yet needs no saving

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
    static const PlayerCareer::StageScore none;
    const auto found = std::ranges::find_if(scores, [&](const auto& score) { return score->name == id; });
    return found == scores.end() ? none : **found;
}

// Another list than the career's stages for each cue.
const CareerScoreDAO::ProgressForName* FindCue(const CareerScoreDAO& scores, const PoolCueDefinition& cue) {
    const auto found = std::ranges::find_if(scores.stageScoresForName,
                                            [&](const auto& entry) { return entry->name == cue.spriteName; });
    return found == scores.stageScoresForName.end() ? nullptr : found->get();
}

int SumOfStars(const RecordList<CareerScoreDAO::StageScore>& scores,
               int32_t CareerScoreDAO::StageScore::*stars) {
    int sum = 0;
    for (const auto& score : scores)
        sum += (*score).*stars;
    return sum;
}

} // namespace

PlayerCareer::PlayerCareer(const std::string& scoreFile, const std::string& progressFile)
    : scoreDAO(scoreFile), progressDAO(progressFile), scoreFile(scoreFile), progressFile(progressFile) {}

PlayerCareer::PlayerCareer(std::shared_ptr<CareerScoreDAO> scores,
                           std::shared_ptr<CareerProgressDAO> progress)
    : scoreDAO("", std::move(scores)), progressDAO("", std::move(progress)) {}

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

void PlayerCareer::Reset() {
    scoreDAO.Change([](CareerScoreDAO& scores) { scores = {}; });
    progressDAO.Change([](CareerProgressDAO& progress) { progress = {}; });
}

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
    static const RecordList<CareerScoreDAO::StageScore> none;
    const auto* progress = FindCue(*scoreDAO, cue);
    return FindScore(progress ? progress->stageScores : none, id);
}

const PlayerCareer::StageScore& PlayerCareer::GetStageScore(const std::string& id) {
    return scoreDAO.Complete([&](CareerScoreDAO& scores) -> StageScore& {
        return FindOrMake(scores.stageScores, &StageScore::name, id, unsaved);
    });
}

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

void PlayerCareer::SetMaxStageReached(int index) {
    scoreDAO.Change([&](CareerScoreDAO& scores) { scores.maxStageReached = index; });
}

// ---- Sums ----

int PlayerCareer::PassedStages() const {
    return static_cast<int>(
        std::ranges::count_if(scoreDAO->stageScores, [](const auto& score) { return score->stars > 0; }));
}

int PlayerCareer::TotalNumberOfStars() const { return SumOfStars(scoreDAO->stageScores, &StageScore::stars); }
int PlayerCareer::TotalNumberOfEliteStars() const {
    return SumOfStars(scoreDAO->stageScores, &StageScore::stars2);
}
