/*
 * Builds rows of ball copies as balls are potted. AddBall remembers the pocket and hands the ball
 * to each panel in use, where Add copies the matching template, widens the panel and plays the
 * animations. StartNewTurn and StartNewGame empty the rows, and the late frame keeps one panel
 * over the last known pocket.
 */
#include "display/balls/PottedBallsCurrentShotDisplay.h"

#include "base/Vector3Ex.h"
#include "engine/data/Copy.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "physics/PhysicsBody.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(AnimatedBallDisplay)
DESCRIBED(PottedBallsCurrentShotDisplay)

void PottedBallsCurrentShotDisplay::ShowPanels() const {
    UITools::SetActive(bottonPanel.displayPanel, showBottomPanel);
    UITools::SetActive(overPocketPanel.displayPanel, showOverPocket);
}

void PottedBallsCurrentShotDisplay::AddBall(const PoolBall& ball, const KoruPhysics::PhysicsBody* pocket) {
    ShowPanels();
    // Without a pocket the earlier position stays in force.
    if (pocket) pocketPosition = pocket->currentTransform.position;
    if (showBottomPanel) Add(bottonPanel, ball.myType);
    if (showOverPocket) Add(overPocketPanel, ball.myType);
}

void PottedBallsCurrentShotDisplay::Add(DisplayPanel& panel, PoolBallType type) {
    const auto pattern = std::ranges::find_if(
        showBallsTemplates, [&](const Ref<AnimatedBallDisplay>& each) { return each->type == type; });
    // A type that has no template, or that the panel ignores, adds nothing and leaves no gap,
    // since x depends on the balls shown.
    if (pattern == showBallsTemplates.end() || std::ranges::count(panel.ignoreBalls, type)) return;

    // With a start of -30 and an offset of -60, the third ball gets x = -150 and the panel a width
    // of 180. The row's parent then stands at 90, so the balls run from 60 to -60, evenly about
    // the middle.
    const float x = startXPosition + offsetXPosition * static_cast<float>(panel.showBalls.size());
    const int width = std::max(minPanelSize, static_cast<int>(std::fabs(x) + std::fabs(startXPosition)));
    panel.panelBck->SetWidth(width);
    Vector3 start = panel.offsetObj->transform.LocalPosition();
    start.x = static_cast<float>(width / 2);
    panel.offsetObj->transform.SetLocalPosition(start);
    // Both panels share this scale, so the last ball added decides it: a width of 1200 in an
    // interface of 900 gives 0.75.
    const float scale = std::min(1.0f, InterfaceRoot::Current()->Width() / static_cast<float>(width));
    GetTransform().SetLocalScale({scale, scale, scale});

    AnimatedBallDisplay& ball = Copy(**pattern, panel.offsetObj.Get());
    ball.GetTransform().SetLocalPosition({x, 0, 0});
    ball.Owner().SetActive(true);
    panel.showBalls.push_back(&ball);
    UITools::PlayAnimation(ball.showAnimation);
    if (panel.showBalls.size() == 1) UITools::PlayAnimation(panel.showAnimation);
}

void PottedBallsCurrentShotDisplay::DisplayPanel::Clear() {
    UITools::PlayAnimation(hideAnimation);
    for (const Ref<AnimatedBallDisplay>& ball : showBalls) {
        ball->Owner().SetActive(false);
        ball->Owner().Destroy();
    }
    // With the row empty, the next ball starts at startXPosition again and replays the panel's
    // showAnimation.
    showBalls.clear();
}

void PottedBallsCurrentShotDisplay::StartNewTurn() {
    ShowPanels();
    if (showBottomPanel && !showAllBalls) bottonPanel.Clear();
    if (showOverPocket) overPocketPanel.Clear();
}

void PottedBallsCurrentShotDisplay::StartNewGame() {
    ShowPanels();
    if (showBottomPanel) bottonPanel.Clear();
    if (showOverPocket) overPocketPanel.Clear();
}

void PottedBallsCurrentShotDisplay::OnLateFrame(float) {
    const Camera* camera = Camera::Main();
    // A zero vector stands for no pocket yet, so the panel stays where it is.
    if (!showOverPocket || !camera || Vector3Ex::IsZero(pocketPosition)) return;
    const Vector3 point = camera->WorldToScreen(pocketPosition);
    const Vector3 place =
        InterfaceRoot::Current()->ScreenToWorld({point.x, point.y + static_cast<float>(overPocketY)});
    overPocketPanel.displayPanel->transform.SetPosition({place.x, place.y, GetTransform().Position().z});
}
