#pragma once

#include "career/PlayerCareerStages.h"
#include "town/Career3DWorld.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <vector>

class CareerLine;
class PlayerCareerButton;
class StageGroupLine;
class StageLamp;
class UIDragView;

// The career's map as a land by night: its stages lie along the way, and a finger pulls the land towards the
// player. Buttons, names and lines are widgets, kept over their places.
class UICareerView3DController : public Component {
public:
    UIElementPool buttonPool, groupPool, linesPool;
    Ref<UIDragView> dragWidget; // as large as the screen
    Ref<SceneObject> worldTemplate;
    Ref<SceneObject> lampTemplate; // one burns at every stage that is open
    float momentumAmount = 35;     // percent of each step of a drag that goes on after it
    FIELDS(UICareerView3DController, Component, buttonPool, groupPool, linesPool, dragWidget, worldTemplate,
           lampTemplate, momentumAmount)

    using Buttons = std::vector<Ref<PlayerCareerButton>>;
    // Everything anew, as the player has it now. Answers the buttons, in the order of the stages.
    Buttons Init(PlayerCareerStages& stages,
                 std::function<void(const std::shared_ptr<StageDefinition>&)> onPressed);
    void CenterStage(const StageDefinition& stage, float strength = 9);
    void SetLit(const StageDefinition& stage, bool isLit); // its lamp

private:
    struct Line {
        Ref<CareerLine> line;
        Ref<SceneObject> from, to;
    };
    struct Lamp {
        const StageDefinition* stage;
        Ref<StageLamp> light;
    };
    struct Spring { // towards a place on the path
        float target = 0, strength = 0, threshold = 0;
        bool enabled = false;
    };

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    Career3DWorld& World();
    void AddStage(const std::shared_ptr<StageDefinition>& stage);
    void AddLine(const Component& from, const Component& to, bool isActive);
    void PlaceLamps();
    const StageDefinition* StageAfter(const StageDefinition& stage) const;

    void UpdatePositionsOfButtons();
    void UpdateUITransformIn3DSpace(SceneObject& shown, Vector3 worldPosition, const AABBBounds& visible);

    void OnDragPress(bool isDown);
    void OnDrag();
    void UpdatePressed(float seconds);
    void Begin(float target, float strength);
    void AdvanceSpringTowardsPosition(float seconds);
    void RestrictWithinBounds();
    bool IsInside(float progress) { return progress >= 0 && progress <= World().LastProgress(); }

    PlayerCareerStages* shown = nullptr;
    std::function<void(const std::shared_ptr<StageDefinition>&)> onStagePressed;
    Ref<Career3DWorld> world_;
    Buttons buttons;
    std::vector<Ref<StageGroupLine>> groupButtons;
    std::vector<Line> lines;
    std::vector<Lamp> lamps;

    bool isPressed = false, hasMoved = false;
    int finger = 0; // of several the last one that came
    Vector2 lastScreenPos, startDragOffset;
    float momentum = 0;
    Spring spring;
};
