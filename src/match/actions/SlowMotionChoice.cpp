/*
 * Decides which slow-motion cameras a shot gets, working from its simulated outcome. Choose maps
 * the camera type to one of three policies: two strict ones that do nothing on a first break, and
 * a free one. The policies build candidates from the first settings of each kind, where null
 * stands for a camera that does not fit, and hand over one camera at most. Only AddPots, which the
 * free policy turns to for lost shots, several pots and ball in hand, can add more.
 */
#include "match/actions/SlowMotionChoice.h"

#include "base/Log.h"
#include "base/Vector3Ex.h"
#include "cameras/CameraBehavioursDB.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "play/shots/SimResult.h"
#include "table/PocketDefinition.h"

namespace {

const TableConfig& TableOf(const PoolMatch& match) { return *match.starter->selectedTableConfig; }

} // namespace

// Missing settings and a failed fit both end as null, so callers need one test only. The settings
// are tested first, since they are dereferenced for the call. Fitting differs only in the Init
// method it asks.
template<class Kind, class Settings>
std::shared_ptr<Kind> SlowMotionChoice::Strict(const Settings* settings) const {
    auto camera = std::make_shared<Kind>();
    const PoolBall& ball = *match.getBallByIndex(hit.aimingBall);
    const bool fits =
        settings && camera->StrictInitForFirstHitBall(*settings, *outcome.hitInfo, ball, TableOf(match));
    return fits ? camera : nullptr;
}

template<class Kind, class Settings>
std::shared_ptr<Kind> SlowMotionChoice::Fitting(const Settings* settings) const {
    auto camera = std::make_shared<Kind>();
    const PoolBall& ball = *match.getBallByIndex(hit.aimingBall);
    const bool fits =
        settings && camera->InitForFirstHitBall(*settings, *outcome.hitInfo, ball, TableOf(match));
    return fits ? camera : nullptr;
}

void SlowMotionChoice::Choose(CameraType type) {
    Log::Info("SELECT SHOT!");
    const bool isBreak = outcome.hitInfo->startTurnParams.isFirstBreak;
    switch (type) {
    case CameraType::TopView:
    case CameraType::SportTVSimple:
    case CameraType::FirstPerson:
    case CameraType::FirstPersonInstant:
        return;
    case CameraType::SportTVAdvanced:
        // The empty void() gives both branches the same type; on a first break nothing is chosen.
        return isBreak ? void() : ChooseForSport();
    case CameraType::TopViewBase:
        return isBreak ? void() : ChooseForTopView();
    case CameraType::TV:
        return ChooseFreely();
    }
}

// A glance camera is used only where no behind-pocket camera fits. Otherwise a cushion camera
// comes first and the pocket view last. If both pocket and glance fit but look at different
// pockets, and no cushion camera fits, the shot gets none.
void SlowMotionChoice::ChooseForSport() {
    const auto behind = Strict<BehindPocketShotCamera>(behaviours.GetBehindPocketShotCameraSettings(0));
    const auto glance = match.CanPotAimingBall()
                            ? Strict<GlanceShotCamera>(behaviours.GetGlanceShotCameraSettings(0))
                            : nullptr;
    if (!behind && glance) return manager.Add(glance);
    if (const auto cushion = Strict<CushionShotCamera>(behaviours.GetCushionShotCameraSettings(0)))
        return manager.Add(cushion);
    if (behind && (!glance || behind->HasTheSamePocket(*glance))) manager.Add(behind);
}

// Here a glance camera is never added. It only serves as a veto: when it fits but sees another
// pocket than the camera behind the pocket, that one is left out too.
void SlowMotionChoice::ChooseForTopView() {
    const auto behind = Strict<BehindPocketShotCamera>(behaviours.GetBehindPocketShotCameraSettings(0));
    const auto glance = match.CanPotAimingBall()
                            ? Strict<GlanceShotCamera>(behaviours.GetGlanceShotCameraSettings(0))
                            : nullptr;
    if (behind && (!glance || behind->HasTheSamePocket(*glance))) manager.Add(behind);
}

// After the cases for AddPots the order is cushion, follow, behind the pocket, glance, and the
// first that holds is the only one added.
void SlowMotionChoice::ChooseFreely() {
    const size_t pots = outcome.hitInfo->GetEventsOfType(CollisionEvent::Type::BallPotted, true).size();
    // With the tags 0 and 1 this names the opponent: for player 0 it asks about 1, for player 1
    // about 0.
    const bool isLost = outcome.IsWonBy(1 - player.playerTag);
    if (isLost || pots > 1 || outcome.isBallInHand) return AddPots();

    if (const auto cushion = Fitting<CushionShotCamera>(behaviours.GetCushionShotCameraSettings(0))) {
        Log::Info("Cushion Shot!");
        return manager.Add(cushion);
    }
    auto behind = Fitting<BehindPocketShotCamera>(behaviours.GetBehindPocketShotCameraSettings(0));
    const auto glance = match.CanPotAimingBall()
                            ? Fitting<GlanceShotCamera>(behaviours.GetGlanceShotCameraSettings(0))
                            : nullptr;
    const auto* followSettings = behaviours.GetFollowBallTillHitShotCameraSettings(0);
    const Vector3 way = Vector3Ex::OnGround(hit.newVelocity).Normalized();
    auto follow = std::make_shared<FollowBallTillHit>();
    if (!followSettings ||
        !follow->InitForFirstHitBall(*followSettings, *outcome.hitInfo, *match.getBallByIndex(hit.aimingBall),
                                     TableOf(match), way))
        follow = nullptr;

    if (follow && behind) { // into a side pocket a person follows the ball; the winning ball everybody
        const bool isSidePocket =
            follow->GetPocketDefinition()->type == PocketDefinition::PocketType::CenterPockets;
        const bool isWon = outcome.IsWonBy(player.playerTag);
        // The whole || expression is the condition. A winning shot, or a human's into a centre
        // pocket, keeps the follow camera; a computer player's pot there that does not win keeps
        // the one behind the pocket. One of the two is always dropped, so the order of the returns
        // below does not decide between them.
        isWon || (isSidePocket && player.isHumanPlayer()) ? behind.reset() : follow.reset();
    }
    if (follow) return manager.Add(follow);
    // When the two see different pockets, neither this line nor the next adds a camera.
    if (behind && (!glance || behind->HasTheSamePocket(*glance))) return manager.Add(behind);
    if (glance && !behind) manager.Add(glance);
}

void SlowMotionChoice::AddPots() {
    constexpr float together = 0.5f; // seconds between two balls that share a view
    const auto* settings = behaviours.GetSlowdownPocketShotCamerasSettings(0);
    // Null until the first pot has passed, so a camera that was in the manager before this call is
    // not stretched.
    const CollisionEvent* previous = nullptr;
    if (!settings) return;
    for (const CollisionEvent* pot :
         outcome.hitInfo->GetEventsOfType(CollisionEvent::Type::BallPotted, true)) {
        auto camera = std::make_shared<SlowdownPocketShotCamera>();
        camera->Init(*settings, *pot);
        DramaticShotCameraBase* last = manager.lastShotCamera();
        // Negative when the new view would start before the last one ends. Say the last ends at
        // 3.0: a pot in the same pocket starting at 3.4 only lengthens it, while one in another
        // pocket gets its own camera.
        const float pause = last ? camera->startTime - last->endTime : 0;
        if (last && previous && previous->pot == pot->pot && pause <= together) {
            last->endTime = camera->endTime;
        } else {
            // Two views cannot overlap. With a last end of 3.0 and a start of 2.8 the pause is
            // -0.2, and the manager is emptied in favour of the later pot.
            if (pause < 0) manager.Clear();
            manager.Add(std::move(camera));
        }
        previous = pot;
    }
}
