#pragma once

#include "foundation/records/Kept.h"
#include "records/models/career/CareerProgressDAO.h"
#include "records/models/career/CareerScoreDAO.h"
#include "records/models/server/CloudSyncData.h"

#include <memory>
#include <string>

class PoolCueDefinition;

// What the player has reached on one road of stages: the career's, or the tournaments'. Its two records are
// changed through `scoreDAO` and `progressDAO`, which save.
class PlayerCareer {
public:
    using StageScore = ProtoModels::CareerScoreDAO::StageScore;
    using VariantStages = ProtoModels::CareerScoreDAO::VariantStages;
    using Progress = ProtoModels::CareerProgressDAO::Stage;

    explicit PlayerCareer(const std::string& scoreFile = "cs.bytes",
                          const std::string& progressFile = "pg.bytes");
    PlayerCareer(std::shared_ptr<ProtoModels::CareerScoreDAO> scores,
                 std::shared_ptr<ProtoModels::CareerProgressDAO> progress); // to show; never saved
    static PlayerCareer* instance();    // the career, with its side quests and variants
    static PlayerCareer* Tournaments(); // in files of its own

    void Reset(); // a new beginning

    // The career that a cloud copy holds; what is missing there is as here.
    std::unique_ptr<PlayerCareer> CreateFromData(const ProtoModels::CloudSyncData* fileSystemData) const;

    Kept<ProtoModels::CareerScoreDAO> scoreDAO;
    Kept<ProtoModels::CareerProgressDAO> progressDAO;

    int maxStageReached() const { return scoreDAO->maxStageReached; }
    void SetMaxStageReached(int index);

    // By the stage's id; with a cue, what was reached with it. An empty score when there is none yet.
    const StageScore& FindStageScore(const std::string& id) const;
    const StageScore& FindStageScore(const std::string& id, const PoolCueDefinition& cue) const;
    // Made when it is missing.
    const StageScore& GetStageScore(const std::string& id);
    const StageScore& GetStageScore(const std::string& id, const PoolCueDefinition& cue);
    const Progress& GetStageProgress(const std::string& id);

    int PassedStages() const;
    int TotalNumberOfStars() const;
    int TotalNumberOfEliteStars() const;

    const VariantStages& variantStages();
    const ProtoModels::SideQuestsDAO& sideQuestsDAO();

private:
    const std::string scoreFile, progressFile;
};
