#pragma once

#include "career/PlayerCareerStages.h"
#include "screens/career/PlayerCareerButton.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class ScrollView;
class StageLeaderboardButton;

// A road laid flat on the cloth: its stages as balls, joined by the way between them, the gates of its
// groups, and what the coach says to the stage that is next.
class CareerPathDisplay : public Component {
public:
    UIElementPool buttonPool, linePool, groupPool;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> container; // of everything that moves
    Ref<Widget> coachBoard;
    Ref<Label> coachLabel;
    FIELDS(CareerPathDisplay, Component, buttonPool, linePool, groupPool, scrollView, container, coachBoard,
           coachLabel)

    using Buttons = std::vector<Ref<PlayerCareerButton>>;
    Buttons Init(const PlayerCareerStages& stages, PlayerCareerButton::OnStagePressedDelegate onPressed);
    Routine DoCenterOn(const PlayerCareerButton& button);

private:
    void OnFrame(float seconds) override;
    void AddStage(const std::shared_ptr<StageDefinition>& stage, PlayerCareerButton*& previous);
    Ref<CareerLine> DrawLine(bool isActive, const SceneObject& from, const SceneObject& to);
    void ShowCoach(const StageDefinition& stage);
    Vector3 PlaceForCoach(const StageDefinition& stage) const;
    void FitToWidth();

    PlayerCareerButton::OnStagePressedDelegate onStagePressed;
    Buttons buttons;
};

// The best of a group of stages: the leader, and the two after him or around the player.
class CareerStageLeaderboard : public Component {
public:
    Ref<Label> titleLabel;
    UIElementPool rows;
    FIELDS(CareerStageLeaderboard, Component, titleLabel, rows)

    void Init(const StageGroupDefinition& group);
};

// All groups that are open, side by side.
class CareerLeaderboards : public Component {
public:
    UIElementPool boards;
    FIELDS(CareerLeaderboards, Component, boards)

private:
    void OnEnabled() override;
};

// The cups, one after the other.
class TournamentCareerLayer : public UILayer {
public:
    Ref<CareerPathDisplay> pathDisplay;
    FIELDS(TournamentCareerLayer, UILayer, pathDisplay)

    static void Open();

private:
    void OnEnabled() override;
};
