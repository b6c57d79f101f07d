#pragma once

#include "display/boards/StarBar.h"
#include "play/display/StageProgressControl.h"
#include "ui/widgets/UIElementPool.h"
#include "ui/widgets/UISprite.h"

class PoolMatch;
class Label;
class PlayerBreakDisplay;

// One goal of the stage: what it is, and whether it is reached.
class StageGoalDisplay : public Component {
public:
    Ref<Label> text;
    Ref<UISprite> mark;
    FIELDS(StageGoalDisplay, Component, text, mark)

    void Show(const std::string& description, bool isReached);
};

// The upper edge while somebody plays a stage alone: its name, how far the score is on the way to the stars,
// and the cue balls left. Below it the goals.
class StageProgressControl : public Component, public MatchDisplay::StageProgressControl {
public:
    Ref<Label> nameLabel, progressLabel, toBeatLabel, cueBallsLabel, cueBallsCaption, movesCaption;
    Ref<StarBar> way;
    Ref<PlayerBreakDisplay> breakDisplay;
    UIElementPool cueBalls; // one mark each
    UIElementPool goals;
    Ref<Label> nextTarget;
    Ref<SceneObject> nextTargetParts;
    FIELDS(StageProgressControl, Component, nameLabel, progressLabel, toBeatLabel, cueBallsLabel,
           cueBallsCaption, movesCaption, way, breakDisplay, cueBalls, goals, nextTarget, nextTargetParts)

    void Init(std::shared_ptr<Challenge> toPlay, const std::string& name,
              MatchDisplay::StageStars kindOfStars, const StarScoreDescriptor* ownScores = nullptr) override;
    void Show(const MatchDisplay::StageProgress& progress) override;
    void ShowGoals(const std::vector<std::shared_ptr<StageChallenge>>& open) override;
    void ShowNextTarget(const std::string& text) override;
    void SetSeenFromAbove(bool isFromAbove) override;
    void ShowBreak(const PlayerBreak* visit) override;
    void Hide() override;

private:
    void OnFrame(float) override;
    void ShowCueBalls(int left, int all);
    void ShowWhomToBeat(const IStage::PlayerState* other, bool hasTime);

    std::shared_ptr<Challenge> challenge;
    Ref<PoolMatch> match;
    bool isSeenFromAbove = false;
};
