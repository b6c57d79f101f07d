/*
 * Turns the strike that an opponent wants into the movement of a cue that can be seen. The
 * Schedule methods queue timed actions that change visualState, Update advances them and then
 * poses cue and card from that state, and IsDone tells the turn that the next step may be queued.
 * While the other player has the table, StepBack and Wait use the same state and queue to lead the
 * cue out of his view. During the shot itself ControlCueDuringShot drops the queue and sets the
 * state from the strike.
 */
#include "ai/pool/PoolAIBody.h"

#include "ai/PoolAIPlayers.h"
#include "ai/pool/PoolAIPlayer.h"
#include "aiming/AimingPressureConfig.h"
#include "aiming/CueAimingSchemes.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UICue.h"
#include "base/Vector3Ex.h"
#include "engine/render/Camera.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/FloatingPlayerDisplay.h"
#include "play/display/ReplayShotMini.h"
#include "players/CueAnimator.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <cmath>

// The body is a member of the player and is built along with it, so the reference may be kept here
// but the player must not be used yet.
PoolAIBody::PoolAIBody(PoolAIPlayer& player)
    : player(player), aimingBase(std::make_unique<CueAimingBack>()) {}
// Defined here because the header merely declares CueAimingBase, and unique_ptr needs the whole
// type to delete it.
PoolAIBody::~PoolAIBody() = default;

const PlayerAnimationSetting& PoolAIBody::Settings() {
    // Static, because queued actions keep pointers to the curves of whatever is returned here. For
    // the same reason the list must not change while actions run.
    static const PlayerAnimationSetting plain;
    const auto& all = PoolAIPlayers::instance()->playerAnimationSettings;
    return all.empty() ? plain : all.front();
}

void PoolAIBody::StandAtTable() {
    visualState = {};
    visualState.standupAngle = 1;
    visualState.distanceFromTable = 0.5f;
}

// The actions move first, so the cue is drawn in the state of this frame. The seconds come already
// scaled by the player's tempo.
void PoolAIBody::Update(float seconds) {
    secondsToSpeak = std::max(0.0f, secondsToSpeak - seconds);
    visualStateManager.UpdateManager(seconds);
    if (CueAnimator* held = cue(); held && visualState.shouldBeRendered) RenderPlayerVisualState(*held);
}

void PoolAIBody::Hide() {
    isWaiting = false;
    secondsToSpeak = 0;
    visualState.shouldBeRendered = false;
    visualStateManager.Clear();
    player.match->ui->floatingPlayerDisplay->Hide();
}

// The queue has to go as well, or its actions would carry the restored state on. That state is the
// one kept by UpdateVisualStateCache when the turn began.
void PoolAIBody::RewindVisualState() {
    visualStateManager.Clear();
    visualState = visualStateOnStartOfTurn;
}

// -- What comes next

bool PoolAIBody::showsAimingLines() const {
    const SearchPlayerParameters* traits = player.thinkBeh ? player.thinkBeh->playerParams() : nullptr;
    return !traits || traits->showAimingLines;
}

// It has gone around the table while the balls rolled, and comes up near the place that it wants.
bool PoolAIBody::ScheduleIntro_Default(const AvailableResults& results) {
    if (!results.desiredStateParms) return false;
    constexpr float mostTurn = 30; // degrees
    const Target& target = *results.desiredStateParms;
    // It leaves at most 30 degrees to turn in view. With the aim at 10 and the target at 100 the
    // turn is 90, cut to 30, so it comes up at 70. With the aim at 90 the turn is 10, and it
    // starts from 90 unchanged.
    const float turn = DeltaAngle(visualState.aimAngle, target.angle);
    visualState.aimAngle = target.angle - Clamp(turn, -mostTurn, mostTurn);
    visualState.cuePosition = target.cuePosition;
    visualState.power = 0;
    visualState.standupAngle = 1;
    visualState.distanceFromTable = Settings().farDistanceToTheTable;
    visualState.isAimLinesVisible = false;
    return ScheduleAim_Default(results);
}

// It steps to the table, turns to the shot and bends down over it.
bool PoolAIBody::ScheduleAim_Default(const AvailableResults& results) {
    if (!results.desiredStateParms) return false;
    const PlayerAnimationSetting& s = Settings();
    visualState.shouldBeRendered = true;
    auto& distance = visualStateManager.AddAction<ChangeDistanceFromTableAction>(visualState);
    distance.Speed(s.distanceChangeSpeed, visualState.distanceFromTable, s.closeDistanceToTheTable);
    AddCuePosition(*results.desiredStateParms);
    const VisualStateAction& aim = AddAim(*results.desiredStateParms);

    auto& standing = visualStateManager.AddAction<ChangeStandingAction>(visualState);
    standing.Speed(s.standChangeSpeed, visualState.standupAngle, 0);
    standing.timeCurve = &s.standupCurve;
    standing.startTime = aim.TimeForProgress(s.initialProgressToStartStandDown);
    // Bending starts partway through the turn and must not end before it. If the aim ends at 2 s
    // and bending starts at 1.2 s with a duration of 0.5 s, it is stretched to 0.8 s.
    standing.duration = std::max(standing.duration, aim.endTime() - standing.startTime);
    standing.onEnd = [this] { visualState.isAimLinesVisible = showsAimingLines(); };

    auto& offset = visualStateManager.AddAction<ChangePowerOffsetAction>(visualState);
    offset.useCurrentValueForStart = true;
    offset.duration = 0.1f;
    return true;
}

VisualStateAction& PoolAIBody::AddAim(const Target& target) {
    auto& aim = visualStateManager.AddAction<ChangeAimingAction>(visualState);
    // Starts from the present aim, so a later thought turns the cue on from where it points.
    aim.Speed(Settings().aimAngleChangeSpeed, visualState.aimAngle, target.angle);
    aim.timeCurve = &Settings().aimAngleChangeCurve;
    return aim;
}

VisualStateAction& PoolAIBody::AddCuePosition(const Target& target) {
    const float height = player.match->starter->selectedTableConfig->ballY();
    auto& position = visualStateManager.AddAction<ChangeCuePositionAction>(visualState);
    position.Speed(Settings().cuePosChangeSpeed, visualState.cuePosition,
                   Vector3Ex::OnGround(target.cuePosition, height));
    position.timeCurve = &Settings().cuePosCurve;
    return position;
}

bool PoolAIBody::ScheduleHit_Default(const AvailableResults& results) {
    if (!results.desiredStateParms) return false;
    const Target& target = *results.desiredStateParms;
    const PlayerAnimationSetting& s = Settings();
    // Aim and place are queued again, since the thinking may have changed its choice after the
    // last aim was scheduled. The later steps are chained by their start times: if both are done
    // at 0.4 s, spin runs from 0.4 to 0.6 and power from 0.6 to 1.1.
    const float aimed = std::max(AddAim(target).endTime(), AddCuePosition(target).endTime());

    auto& spin = visualStateManager.AddAction<ChangeSpinAction>(visualState);
    spin.useCurrentValueForStart = true;
    spin.toValue = target.spin;
    spin.startTime = aimed;
    spin.duration = 0.2f;

    auto& power = visualStateManager.AddAction<ChangePowerAction>(visualState);
    power.useCurrentValueForStart = true;
    power.toValue = CueAnimator::DisplaceForPower(*player.match->starter, target.power);
    power.startTime = spin.endTime();
    power.duration = 0.5f;
    power.onEnd = [this] { HideAimingLines(); };

    float ready = power.endTime();
    // This check also keeps the division by rockingRepeats below from dividing by zero.
    if (s.rockingRepeats > 0) {
        auto& rocking = visualStateManager.AddAction<RockCueAction>(visualState);
        rocking.useCurrentValueForStart = true;
        // A harder shot gets more swings at the same pace. With 3 repeats, a hesitation of 2 and a
        // difficulty of 0.6, round(1.2) adds 1, and the 4 swings take 4/3 of rockingDuration.
        rocking.repeats = s.rockingRepeats + std::round(s.hesitation * target.difficulty);
        rocking.amplitudeRange = {0, s.rockingAmplitude};
        rocking.timeCurve = &s.rockingTimeCurve;
        rocking.startTime = ready + s.delayBeforeRock;
        rocking.duration = s.rockingDuration * rocking.repeats / s.rockingRepeats;
        ready = rocking.endTime();
    }
    AddStroke(target, ready + s.delayBeforeHit);
    return true;
}

void PoolAIBody::AddStroke(const Target& target, float startTime) {
    // HitBall gets its strike from the same call, so the stroke that is seen fits the ball that
    // rolls.
    const HitBallParams hit = player.CreateHitBallParams(target);
    visualStateManager
        .AddAction<RealisticBallHitAction>(
            visualState,
            CueStroke(Settings().shotProgression, *player.match->starter, player.GetUsedCue(), hit))
        .startTime = startTime;
}

// -- What is seen

CueAnimator* PoolAIBody::cue() const { return player.match->ui->cueAnimator1.Get(); }

void PoolAIBody::RenderPlayerVisualState(CueAnimator& cueAnimator) {
    const PoolStarter& starter = *player.match->starter;
    // The place may have been set at another height, from a strike on the ground for instance, so
    // it is brought to ballY before both poses are worked out.
    visualState.cuePosition =
        Vector3Ex::OnGround(visualState.cuePosition, starter.selectedTableConfig->ballY());
    const float raised = FindAngleSpin(player, visualState.spin, player.maxAngleDeg, visualState.aimAngle,
                                       visualState.cuePosition)
                             .angleDeg;
    if (visualState.isAimLinesVisible) SetAimingLines(raised);
    const auto lying = CueAnimator::GetNormalPosition(starter, visualState.power + visualState.powerOffset,
                                                      visualState.cuePosition, visualState.aimAngle, raised,
                                                      visualState.spin);
    const auto upright = cueAnimator.GetCueUprightPosition(
        starter, visualState.aimAngle, visualState.cuePosition, visualState.distanceFromTable);
    cueAnimator.Owner().SetActive(true);
    cueAnimator.SetTransforms(lying, upright, visualState.standupAngle);
    // Finds a point on the cue behind the position of its pose. The card goes 1.3 back on a lying
    // cue and 0.2 on an upright one, blended by the same standupAngle as the cue.
    const auto hand = [](const auto& pose, const Quaternion& rotation, float fromTip) {
        return pose.position - rotation * Axis::forward * fromTip;
    };
    cardPlace = Lerp(hand(lying, lying.rotation, 1.3f), hand(upright, upright.rotation(), 0.2f),
                     visualState.standupAngle);
    player.match->ui->floatingPlayerDisplay->SetWorldPosition(cardPlace);
    player.match->ui->floatingPlayerDisplay->SetAlpha(CardAlpha());
    cueAnimator.visualState = visualState;
}

void PoolAIBody::ShowFloatingPlayerDisplay() {
    PoolMatchUI& ui = *player.match->ui;
    auto& card = *ui.floatingPlayerDisplay;
    card.ShowCareerPlayer(&player.careerPlayer());
    const PoolGameParams& params = *player.match->starter->gameParams;
    // The second seat shows the name and picture set for the match in place of the career
    // player's.
    if (player.playerTag == 1) card.SetName(params.player2Name, params.player2AvatarSprite);
    card.Show(cue(), nullptr, ui.perspectiveCamera.Get(), false);
    card.SetScale(isWaiting ? 0.6f : 1);
    card.SetRestrictToScreen(false); // held in the picture, it would lie on the balls
    card.SetAlpha(0);                // it lies where it was shown last until the cue has its place
}

void PoolAIBody::Say(const std::string& remark) {
    constexpr float duration = 3;
    if (remark.empty()) return;
    // Update counts this down in the body's own time, which runs about managerSpeed times as fast
    // as the clock. At 1.5 the 3 seconds become 4.5, which are used up in about 3 seconds of clock
    // time.
    secondsToSpeak = duration * player.managerSpeed;
    player.match->ui->floatingPlayerDisplay->SetRestrictToScreen(true); // for it wants to be read
    player.match->ui->floatingPlayerDisplay->ShowMessage(duration, remark);
}

// It tells who comes to the table, and is gone before it would hide the shot.
float PoolAIBody::CardAlpha() const {
    // Fades as the cue goes down, unless a remark is still up. Lying down with 2 seconds of speech
    // left gives 1, with 0.4 left it gives 0.4.
    if (!isWaiting) return std::max(visualState.standupAngle, Clamp01(secondsToSpeak));
    const Camera* camera = player.match->ui->perspectiveCamera.Get();
    const Transform* eye = camera ? &camera->GetTransform() : nullptr;
    if (eye && Dot(cardPlace - eye->Position(), eye->Forward()) <= 0) return 0; // behind the other player
    return player.match->ui->replayShotMini->isFinished() ? 0.8f : 0.25f;
}

// -- While the other player is at the table

void PoolAIBody::StepBack(bool isFirstShotOfVisit) {
    const PlayerAnimationSetting& s = Settings();
    isWaiting = true;
    // Forgets the last view, so KeepOutOfSight checks again even if the camera stands where it
    // did.
    checkedEye.reset();
    visualStateManager.Clear();
    visualState.isAimLinesVisible = false;
    visualState.power = visualState.powerOffset = 0;
    visualState.standupAngle = 1;
    ShowFloatingPlayerDisplay();
    // On later shots of a visit nothing is queued, so IsDone holds at once and Wait goes straight
    // on to KeepOutOfSight.
    if (!isFirstShotOfVisit) {
        visualState.distanceFromTable = s.farDistanceToTheTable;
        return;
    }
    visualState.shouldBeRendered = true;
    auto& distance = visualStateManager.AddAction<ChangeDistanceFromTableAction>(visualState);
    distance.Speed(s.distanceChangeSpeed, visualState.distanceFromTable, s.farDistanceToTheTable);
    distance.onEnd = [this] { LeaveView(); };
}

void PoolAIBody::LeaveView() {
    visualState.shouldBeRendered = false;
    if (CueAnimator* held = cue()) held->Owner().SetActive(false);
}

void PoolAIBody::Wait(float seconds) {
    if (!isWaiting) return;
    // The wait ends when the match is over or the other player is no longer at play. Hide clears
    // isWaiting, so this branch runs once for a wait.
    const PoolPlayerBase* other = player.match->GetActivePlayer();
    if (player.match->gameDone || !other || other == &player || !other->isPlaying) {
        LeaveView();
        return Hide();
    }
    Update(seconds);
    if (IsDone()) KeepOutOfSight();
    // Drawing the cue sets this too, but the card stays up after the cue has left the view.
    player.match->ui->floatingPlayerDisplay->SetAlpha(CardAlpha());
}

// Whoever walks round the table to aim shall not look at the opponent's cue.
void PoolAIBody::KeepOutOfSight() {
    constexpr float nearest = 100, farthest = 175; // degrees from the other player, as seen from the ball
    constexpr float distanceFromTable = 1.2f;
    const Camera* camera = player.match->ui->perspectiveCamera.Get();
    const CueAnimator* held = cue();
    // One check for one place of the camera. The comparison is exact, so the slightest move of the
    // camera leads to a new one.
    if (!camera || !held || checkedEye == camera->GetTransform().Position()) return;
    checkedEye = camera->GetTransform().Position();
    const Vector3 ball = player.aimingBall()->GetTransform().Position();
    // The camera's view, reversed and laid flat, stands for the direction from the ball to the
    // other player.
    const Vector3 eye = Vector3Ex::OnGround(camera->GetTransform().Forward() * -1).Normalized();
    const Vector3 body = Vector3Ex::OnGround(held->GetTransform().Position() - ball).Normalized();
    const float angle = std::acos(Clamp(Dot(eye, body), -1.0f, 1.0f)) * radiansToDegrees;
    const float side = Cross(eye, body).y;
    if (angle >= nearest || side == 0) return;

    visualState.shouldBeRendered = true;
    visualState.cuePosition = ball;
    visualState.distanceFromTable = distanceFromTable;
    auto& walk = visualStateManager.AddAction<ChangeAimingAction>(visualState);
    // The sign of side tells which way round is away from him. At 40 degrees with side above 0 the
    // aim changes by 40 - 175 = -135, otherwise by +135, and either way the cue ends 175 degrees
    // from him.
    walk.Speed(Settings().aimAngleChangeSpeed, visualState.aimAngle,
               visualState.aimAngle + (side > 0 ? angle - farthest : farthest - angle));
    walk.timeCurve = &Settings().aimAngleChangeCurve;
    walk.onEnd = [this] { LeaveView(); };
}

void PoolAIBody::SetAimingLines(float cueAngleDeg) {
    // The parameters below carry no aim angle. It reaches the aiming display through the player,
    // so it has to be set before DisplayTouchPosition.
    player.aimAngle = visualState.aimAngle;
    auto p =
        TouchPositionParams::Create(visualState.spin, visualState.power, player.GetUsedCueProperties(),
                                    player.availableBalls, cueAngleDeg, player.canMoveCueBall, false, false);
    const auto& pressures = AimingPressureConfig::instance()->configList;
    p.pressureConfig = pressures.empty() ? nullptr : &pressures.front();
    p.pressure = AimingPressureConfig::instance()->pressure;
    const PoolGameParams& params = *player.match->starter->gameParams;
    p.canHaveEffects = params.hasSpecialEffects && !params.hasSpecialEffectsLite;
    aimingBase->player = &player;
    aimingBase->DisplayTouchPosition(p);
    if (UICue* lines = player.match->ui->cue.Get()) lines->SetDisplayCueType(UICue::DisplayCueType::None);
}

void PoolAIBody::HideAimingLines() {
    visualState.isAimLinesVisible = false;
    if (UICue* lines = player.match->ui->cue.Get()) lines->HideLines();
}

void PoolAIBody::ControlCueDuringShot(CueAnimator& cueAnimator, const HitBallParams& hitParams, float time) {
    visualStateManager.Clear();
    visualState.aimAngle = hitParams.angle;
    visualState.cuePosition = hitParams.cueBallPosition;
    visualState.power = visualState.powerOffset = 0;
    visualState.cueAngle = hitParams.verticalAngle;
    visualState.standupAngle = CueAnimator::Settings(*player.match->starter).getUpCurveCue(time);
    // Drawn directly, because FinishShot has hidden the body before the strike was played, and
    // Update draws nothing while shouldBeRendered is off.
    RenderPlayerVisualState(cueAnimator);
}
