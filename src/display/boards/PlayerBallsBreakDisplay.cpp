/*
 * Draws a player's current run in eight-ball as a bar of slots: balls potted in this visit, gaps
 * for those still to pot, and the eight at the end. SetFromEightBall gathers the pots, lets
 * Arrange size the bar, then fills the slots and sets the label. displayedBallsCount carries over
 * between calls, so that only newly potted balls fly in.
 */
#include "display/boards/PlayerBallsBreakDisplay.h"

#include "display/balls/UIPoolBall.h"
#include "engine/render/Camera.h"
#include "foundation/localisation/L10NString.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>
#include <ranges>

DESCRIBED(PlayerBallsBreakDisplay)

namespace {

using Pots = std::vector<GameScore::PottedBallDescription>;

// Those of the player's group and the eight, in order.
Pots PotsOf(const GameScore::Shots& visit, PoolBallType group) {
    Pots pots;
    // The visit is read from back to front, and replayed shots are skipped so that they don't
    // lengthen the run.
    for (const auto& shot : visit | std::views::reverse) {
        if (shot->isReplayed) continue;
        std::ranges::copy_if(shot->potted, std::back_inserter(pots), [&](const auto& pot) {
            const PoolBallType own = GetBallGroupForPoolType(pot.pottedType);
            return own == group || own == PoolBallType::EightBall;
        });
    }
    return pots;
}

// Looks through all of playerShots rather than one visit, and leaves the eight out, as the slot
// count adds it separately.
int PottedOfGroup(const GameScore& score, PoolBallType group) {
    int balls = 0;
    for (const auto& shot : score.playerShots)
        if (!shot->isReplayed)
            balls += static_cast<int>(std::ranges::count_if(shot->potted, [&](const auto& pot) {
                return GetBallGroupForPoolType(pot.pottedType) == group;
            }));
    return balls;
}

} // namespace

void PlayerBallsBreakDisplay::SetFromEightBall(const PoolGameType& game, int player) {
    const PoolBallType group = game.currentHit->PoolBallGroupForPlayer(player);
    const Pots pots = PotsOf(game.gameScore.GetLastBreakForPlayer(player), group);
    // The 8 stands for seven balls of the group and the eight. With five of the group potted,
    // three of them in this visit, there are 3 - 5 + 8 = 6 slots: three filled and three to go.
    const int run = static_cast<int>(pots.size()), slots = run - PottedOfGroup(game.gameScore, group) + 8;
    // A shorter run, as in a new visit, lowers the count so that its balls can fly in again. With
    // two shown and a run of three, only the third moves.
    displayedBallsCount = std::min(run, displayedBallsCount);

    const Place bar = Arrange(slots);
    const float ball = bar.ball;
    for (int i = 0; i < ballsPool.usedCount(); i++) {
        auto& slot = *ballsPool.UsedObjects()[static_cast<size_t>(i)]->Get<UIPoolBall>();
        const auto n = static_cast<float>(i);
        // With balls of 40 and a padding of 10, the centres lie 30, 80 and 130 from the starting
        // edge; a right-hand bar negates them.
        const float x = bar.direction * (bar.start + (n + 0.5f) * ball + padding * (n + 1));
        Transform& place = slot.GetTransform();
        place.SetLocalPosition({x, place.LocalPosition().y, place.LocalPosition().z});
        const bool isLast = i == slots - 1, isPotted = i < run;
        const PoolBallType type = isPotted ? pots[static_cast<size_t>(i)].pottedType
                                  : isLast ? PoolBallType::PoolBall8
                                           : PoolBallType::UnknownType;
        slot.Init(type, isPotted || isLast);
        // The eight waits at half strength until it is potted.
        slot.SetAlpha(isLast && !isPotted ? 0.5f : 1);
        const Camera* camera = game.match->ui->perspectiveCamera.Get();
        if (isPotted && i >= displayedBallsCount && camera)
            slot.StartMoveInAnimation(pots[static_cast<size_t>(i)].pottedPosition, *camera);
        else
            slot.StopAnimations();
    }
    displayedBallsCount = run;
    // The fill also covers the gap after the last potted ball: three balls reach 160 of the 310
    // that six slots take.
    const float filled = padding + (padding + ball) * static_cast<float>(run);
    UITools::SetFill(fillSprite, bar.length > 0 ? Clamp01(filled / bar.length) : 0);
    SetDisplayLabel(slots - run, run, group);
    PlaceLabel(bar);
}

// Makes room for the balls, from the edge that the display stands at.
PlayerBallsBreakDisplay::Place PlayerBallsBreakDisplay::Arrange(int slots) {
    // The pool is rebuilt only when the number of slots changes; otherwise the same balls are
    // dressed anew.
    if (ballsPool.usedCount() != slots) {
        ballsPool.ClearAndInit(true);
        for (int i = 0; i < slots; i++)
            ballsPool.NextElement<UIPoolBall>();
        ballsPool.HideUnused();
    }
    const float ball = ballsPool.templateObject->Get<UIPoolBall>()->ballColorSprite->Width();
    Place bar{.ball = ball, .length = std::round(padding + (padding + ball) * static_cast<float>(slots))};
    const bool isRight = orientation == Orientation::Right;
    // The pivot is set before PivotOffset is read below, since the start of the bar depends on it.
    // It also decides which edge, or the middle, stays put as the length changes.
    mainSliderContainer->SetPivot(isRight                              ? Widget::Pivot::Right
                                  : orientation == Orientation::Center ? Widget::Pivot::Center
                                                                       : Widget::Pivot::Left);
    mainSliderContainer->SetSize(static_cast<int>(bar.length), mainSliderContainer->Height());
    mainSliderContainer->GetTransform().SetLocalPosition({});
    if (fillSprite) fillSprite->SetInvert(isRight);
    bar.start = isRight ? 0 : -mainSliderContainer->PivotOffset().x * bar.length;
    bar.direction = isRight ? -1 : 1;
    return bar;
}

void PlayerBallsBreakDisplay::SetDisplayLabel(int ballsLeft, int run, PoolBallType group) const {
    const auto show = [&](const char* text) { Loc::ChangeText(displayLabel, L10N(text).ToTitle()); };
    // The order sets the priority: a last ball outranks a run, and a run of two or more outranks
    // the name of the group.
    if (ballsLeft <= 1) return show("win shot!");
    if (run > 1) return Loc::ChangeText(displayLabel, Loc::Format(L10N("{0}x in row").ToTitle(), run));
    if (group == PoolBallType::Stripes) show("stripes");
    if (group == PoolBallType::Solids) show("solids");
    if (group == PoolBallType::UnknownType) show("solids or stripes");
}

void PlayerBallsBreakDisplay::PlaceLabel(const Place& bar) const {
    if (!displayLabel) return;
    const bool isRight = orientation == Orientation::Right;
    // The label is anchored at the side facing the bar, so longer text grows away from it. With a
    // length of 310 and a label padding of 20, a right-hand bar puts it at -330.
    displayLabel->SetPivot(isRight ? Widget::Pivot::Right : Widget::Pivot::Left);
    UITools::SetPositionX(displayLabel,
                          bar.start + bar.direction * bar.length + (isRight ? -labelPadding : labelPadding));
}
