/*
 * Shows the balls potted in a hit as a row of icons over the pocket of the last pot. Show can be
 * called repeatedly while the hit goes on: the row is laid out anew, but only icons beyond
 * knownPottedBallsCount are set up and animated. Hide sets that count back, so the next row begins
 * afresh.
 */
#include "display/balls/InGamePottedBallsDisplay.h"

#include "display/balls/UIPoolBall.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/shots/HitInfo.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(InGamePottedBallsDisplay)

void InGamePottedBallsDisplay::Show(HitInfo& currentHit, float maxTime) {
    using Type = CollisionEvent::Type;
    // A negative maxTime takes the pots of the whole hit.
    const HitInfo::Events& pots = maxTime < 0
                                      ? currentHit.GetEventsOfType(Type::BallPotted, true)
                                      : currentHit.GetEventsOfTypeBetweenTime(Type::BallPotted, 0, maxTime);
    if (pots.empty()) return Hide();

    const PoolMatch& match = *currentHit.game->match;
    marker.mainCamera = match.ui->perspectiveCamera;
    const BallTable& table = *match.starter->selectedTableConfig->table;
    // Without a definition for the pocket, the marker keeps the point it had.
    if (const PocketDefinition* pocket = table.GetPocketDefinition(pots.back()->pot))
        marker.trackedWorldPosition = pocket->GetTransform().Position();
    Owner().SetActive(true);
    LayOut(pots);
    marker.SetToPosition();
}

void InGamePottedBallsDisplay::LayOut(const std::vector<CollisionEvent*>& pots) {
    ballsPool.ClearAndInit(true);
    const auto ball =
        static_cast<float>(ballsPool.templateObject->Get<UIPoolBall>()->ballColorSprite->Width());
    Widget& row = *marker.mainContainer;
    // With a padding of 10, icons 40 wide and three pots, the row is 160 wide. A pivot in the
    // middle puts start at -80 and the icons at -50, 0 and 50.
    row.SetWidth(MathEx::RoundToInt(padding + (padding + ball) * static_cast<float>(pots.size())));
    const float start = -row.PivotOffset().x * static_cast<float>(row.Width());
    for (size_t i = 0; i < pots.size(); i++) {
        auto& icon = *ballsPool.NextElement<UIPoolBall>();
        const auto place = static_cast<float>(i);
        Vector3 position = icon.GetTransform().LocalPosition();
        position.x = start + (place + 0.5f) * ball + padding * (place + 1);
        icon.GetTransform().SetLocalPosition(position);
        // Known icons are only moved, so their animation does not start again.
        if (i < knownPottedBallsCount) continue;
        icon.Init(pots[i]->ball1->myType, true);
        icon.StartAnimation();
    }
    knownPottedBallsCount = pots.size();
}

void InGamePottedBallsDisplay::Hide() {
    for (const Ref<SceneObject>& icon : ballsPool.UsedObjects())
        icon->Get<UIPoolBall>()->StopAnimations();
    Owner().SetActive(false);
    knownPottedBallsCount = 0;
}
