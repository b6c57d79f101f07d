#pragma once

#include "career/TrainingChallenges.h"
#include "ui/navigation/UILayer.h"

class AchievementsList;
class Label;

// An exercise that the player is invited to: what it is about, and the skill that it lends.
class TrainingDetailsScreen : public UILayer {
public:
    std::vector<Ref<Label>> titleLabel;
    Ref<Label> subtitleLabel;
    Ref<AchievementsList> achievements;
    FIELDS(TrainingDetailsScreen, UILayer, titleLabel, subtitleLabel, achievements)

    static void Open(); // the exercise on offer; nothing without one
    void Show(std::shared_ptr<TrainingChallenge> stage);

    void ListOperations(OperationList& list) override;
    void OnPlayButtonPressed();
    void OnBackToMenuButtonPressed();

private:
    void OnEnabled() override;
    std::shared_ptr<TrainingChallenge> stage;
};
