/*
 * Shows the aim and the cue of the computer at snooker while it searches, and carries out the
 * strike. The searches set a wanted aim; OnFrame moves the shown one towards it and draws it.
 * DoHit then takes over: it sets inHit, which stops OnFrame from drawing, turns to the chosen
 * strike, plays the stroke and hands the hit to the match. Where the cue or its animator is
 * absent, drawing is skipped, while the timing and the hit go on.
 */
#include "ai/snooker/SnookerAIPlayer.h"
#include "aiming/AimSight.h"
#include "aiming/StrikeMotion.h"
#include "aiming/UIAimPowerVisualisation.h"
#include "aiming/UICue.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/CueAnimator.h"
#include "players/CueStroke.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

// Whoever watches the computer at snooker sees its aim wander to the strike that it likes best so far.

// Its cue comes when it knows where to aim, and turns to whatever it thinks of later.
void SnookerAIPlayer::DisplayInitialTouchPosition(const AimSettings& aim) {
    // The old value of hasAim decides: the first aim is shown at once, a later one moves just the
    // goal, so that the cue does not jump.
    desiredSettings = aim;
    if (!std::exchange(hasAim, true)) currentSettings = aim;
}

void SnookerAIPlayer::OnFrame(float seconds) {
    if (!isPlaying || !hasAim) return;
    constexpr float secondsToBend = 0.75f;
    // Falls from 1 to 0 in three quarters of a second. It stands before the return for inHit
    // because HoldCue still needs it while DoHit draws.
    standup = std::max(0.0f, standup - seconds / secondsToBend);
    if (inHit) return;
    // Takes a share of the remaining gap, so the aim slows as it gets near: at speed 2 and 60
    // frames a second, one frame closes 1/30 of it.
    currentSettings = AimSettings::Lerp(currentSettings, desiredSettings, seconds * aimChangeSpeed);
    SetCuePosition(currentSettings);
}

// It turns to the strike first, and then gathers power. Last comes the stroke.
Routine SnookerAIPlayer::DoHit(AimSettings strike, float delay) {
    inHit = true;
    DisplayInitialTouchPosition(strike);
    const HitBallParams hit = CreateHit(strike);
    const CueStroke stroke({}, *match->starter, GetUsedCue(), hit);
    // Time left before the stroke, so that the cue meets the white at delay. It is negative if the
    // stroke takes longer: with 1 and 1.2 seconds it is -0.2, the aiming loop is skipped and the
    // stroke begins 0.2 seconds in.
    const float aiming = delay - stroke.durationTillHit();
    float time = 0;
    for (; time < aiming; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        // The start of the blend stays fixed during this loop. Power and spin take the whole
        // aiming time, the angle at most half a second of it.
        AimSettings shown = AimSettings::Lerp(currentSettings, strike, time / aiming);
        shown.angle = LerpAngle(currentSettings.angle, strike.angle,
                                Ease(Easing::QuadInOut, 0, 1, Clamp01(time / std::min(0.5f, aiming))));
        SetCuePosition(shown);
    }
    for (; time < delay; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        // Time is held at delay, so the last frame shows the cue at the hit and not past it.
        HoldCue(strike, stroke.OffsetAt(std::min(time, delay) - aiming));
    }
    currentSettings = strike;
    inHit = false;
    aimAngle = strike.angle;
    FinishShot();
    MatchHitBall(hit);
}

// Difficulty 0 gives 1 to 1.8 seconds, difficulty 1 gives 2.2 to 3; safeties and escapes pass 1.
float SnookerAIPlayer::SecondsToAim(float shotDifficulty) {
    return Lerp(1, 2.2f, shotDifficulty) + Chance::Search().Range(0.0f, 0.8f);
}

void SnookerAIPlayer::SetCuePosition(const AimSettings& aim) {
    UICue* shown = match->ui->cue.Get();
    if (!shown) return;
    const AimSight sight(*this, aim.angle);
    if (!sight.isColliding()) return;
    shown->Owner().SetActive(true);
    shown->PointTo({.worldStart = sight.origin,
                    .worldEnd = sight.ghost,
                    .power = aim.power,
                    .aimAngle = aim.angle,
                    .spin = aim.spin,
                    .speed = 1,
                    .ballRadius = sight.radius});
    shown->SetAngle(FindAngleSpin(*this, aim.spin, 15, aim.angle).angleDeg);
    shown->SetDisplayCueType(UICue::DisplayCueType::None);
    HoldCue(aim, CueAnimator::DisplaceForPower(*match->starter, aim.power));
    const std::string& tag = sight.contact.collidingBody2()->tag;
    if (tag != PoolGameType::PoolBallTag && tag != PoolGameType::CushionsTag) {
        shown->HideReboundLines();
        if (match->ui->powerVisualisation) match->ui->powerVisualisation->Hide();
        shown->SetObjectColor({});
        return;
    }

    const Vector3 size = match->starter->selectedTableConfig->table->tableSize();
    const float distance = sight.distance / std::max(size.x, size.z), length = lengthRange.Lerp(distance);
    const PoolCueDefinition& cue = myCue();
    const float cueLine = sight.CueLineLength(length * cue.aimLineLength);
    const float objectLine =
        sight.ObjectLineLength(length * match->starter->gameParams->aimLengthMult *
                               cue.aimLineLengthWithDistance.Lerp(cue.aimDistance.InverseLerp(distance)));
    // The path of the white takes the place of its straight line. At power 0, as when a search
    // begins, ShowPath draws nothing and the line is used.
    if (ShowPath(sight, aim))
        UITools::SetActive(shown->reboundCue, false);
    else
        shown->PointCueRebound(
            sight.ghost,
            MappingReboundEndInTable(*this, sight.ghost, sight.ghost + sight.cueDirection * cueLine), 1);
    shown->PointObjectRebound(
        sight.object,
        MappingReboundEndInTable(*this, sight.object, sight.object + sight.objectDirection * objectLine), 1);
    // An empty list means that no ball is ruled out. A cushion has no ball and gets the empty
    // colour.
    const bool isOn =
        availableBalls.empty() || std::ranges::find(availableBalls, sight.ball) != availableBalls.end();
    shown->SetObjectColor(!sight.ball ? Color{} : isOn ? shown->legalColor : shown->illegalColor);
}

void SnookerAIPlayer::HoldCue(const AimSettings& aim, float drawnBack) {
    CueAnimator* held = match->ui->cueAnimator1.Get();
    if (!held) return;
    const PoolStarter& starter = *match->starter;
    const Vector3 white = Vector3Ex::OnGround(match->cueBall->body().currentTransform.position,
                                              starter.selectedTableConfig->ballY());
    const float raised = FindAngleSpin(*this, aim.spin, maxAngleDeg, aim.angle).angleDeg;
    const auto lying = CueAnimator::GetNormalPosition(starter, drawnBack, white, aim.angle, raised, aim.spin);
    held->Owner().SetActive(true);
    held->SetTransforms(lying, held->GetCueUprightPosition(starter, aim.angle, white),
                        lying.settings->getUpCurveCue(standup));
}

// How far the white goes with this power.
bool SnookerAIPlayer::ShowPath(const AimSight& sight, const AimSettings& aim) {
    UIAimPowerVisualisation* path = match->ui->powerVisualisation.Get();
    if (!path) return false;
    if (aim.power > 0 && !match->starter->gameParams->dissablePowerLines)
        return path->Visualise(*match->cueBall, sight.contact, *world(),
                               GetNewMotion(aim.power, aim.angle, aim.spin), 1.0f / 60);
    path->Hide();
    return false;
}
