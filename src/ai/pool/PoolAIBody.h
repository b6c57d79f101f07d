#pragma once

#include "ai/pool/AvailableResults.h"
#include "players/PlayerVisualState.h"
#include "players/VisualStateActionManager.h"

#include <memory>
#include <optional>
#include <string>

class CueAimingBase;
class CueAnimator;
class PoolAIPlayer;
struct HitBallParams;
struct PlayerAnimationSetting;

// What is seen of an opponent at pool: a cue in the hands of somebody who walks up, bends down, aims, swings
// it a few times and strikes. How long that takes stands in the first playerAnimationSettings of
// PoolAIPlayers.
class PoolAIBody {
public:
    explicit PoolAIBody(PoolAIPlayer& player);
    ~PoolAIBody();

    PlayerVisualState visualState;
    VisualStateActionManager visualStateManager;

    void StandAtTable();        // before the first turn
    void Update(float seconds); // moves on, and is drawn
    bool IsDone() const { return visualStateManager.ActionCount() == 0; }

    // These queue what comes next. False, and nothing, while there is no strike to aim for.
    bool ScheduleIntro_Default(const AvailableResults& results);
    bool ScheduleAim_Default(const AvailableResults& results);
    bool ScheduleHit_Default(const AvailableResults& results); // up to the touch of the tip

    void ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time);
    void ShowFloatingPlayerDisplay();    // the card beside the cue, until it bends down
    void Say(const std::string& remark); // the card stays as long
    void Hide();

    // While the other player is at the table it stands back from it, and walks out of his sight.
    void StepBack(bool isFirstShotOfVisit);
    void Wait(float seconds);

    void UpdateVisualStateCache() { visualStateOnStartOfTurn = visualState; }
    void RewindVisualState();

private:
    using Target = AvailableResults::AnimationStateParameters;

    static const PlayerAnimationSetting& Settings();
    bool showsAimingLines() const;
    VisualStateAction& AddAim(const Target& target);
    VisualStateAction& AddCuePosition(const Target& target);
    void AddStroke(const Target& target, float startTime);

    CueAnimator* cue() const;
    void RenderPlayerVisualState(CueAnimator& cueAnimator);
    void KeepOutOfSight();
    void LeaveView();
    float CardAlpha() const;
    void SetAimingLines(float cueAngleDeg);
    void HideAimingLines();

    PoolAIPlayer& player;
    PlayerVisualState visualStateOnStartOfTurn;
    std::unique_ptr<CueAimingBase> aimingBase;

    bool isWaiting = false;
    std::optional<Vector3> checkedEye; // of the other player, when it last made way
    Vector3 cardPlace;
    float secondsToSpeak = 0;
};
