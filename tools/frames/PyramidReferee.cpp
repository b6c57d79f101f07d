#include "frames/PyramidReferee.h"

Ruling PyramidReferee::Judge(const SeenShot& shot) {
    constexpr size_t fewestBankedByBreak = 3;
    Ruling ruling;
    const int potted = static_cast<int>(shot.pots.size()) + shot.isCueBallPotted;
    ruling.isFoul =
        !shot.firstHit || (shot.isFirstBreak && shot.pots.empty() && shot.banked < fewestBankedByBreak &&
                           (shot.banked == 2 || potted == 0));
    for (const SeenShot::Pot& pot : shot.pots)
        ruling.down.push_back(pot.ball);
    if (shot.isCueBallPotted) ruling.down.push_back(shot.struck);
    ruling.points = ruling.isFoul ? 0 : potted;
    ruling.playsOn = ruling.points > 0;
    points[static_cast<size_t>(ruling.isFoul ? 1 - shot.seat : shot.seat)] += potted;
    return ruling;
}
