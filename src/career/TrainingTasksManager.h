#pragma once

#include "foundation/core/Singleton.h"
#include "play/stages/StageChallenge.h"
#include "profile/KoruPlayerSettings.h"

#include <string>

// What the player has trained: the goals reached, and the skill that they lend for some games. It lives in
// the player's record.
class TrainingTasksManager : public Singleton<TrainingTasksManager> {
public:
    using TrainingStage = ProtoModels::PlayerTrainingStats::TrainingStage;
    using TrainingStatBonus = TrainingStage::TrainingStatBonus;

    const ProtoModels::PlayerTrainingStats& Stats() const;
    const TrainingStage& GetTraining(const std::string& name) const;
    // Edits what one of these has answered, and saves.
    template<class Part, class Edit> void Change(const Part& part, Edit&& edit) const {
        KoruPlayerSettings::instance()->model.Change(part, std::forward<Edit>(edit));
    }

    void AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus);
    void UpdateBonuses(int games); // so many were played

    // Of all that is still in force: per cent of a property, and as part of a bar of 0 to 1.
    float GetStatsBonusValueForProperty(CuProperty property) const;
    bool giveBonusesOverride = true;

private:
    static float InForce(const TrainingStatBonus& bonus);
};
