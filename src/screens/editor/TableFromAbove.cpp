#include "screens/editor/TableFromAbove.h"

#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolChallenges.h"
#include "table/model/TableShape.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(TableFromAbove)
DESCRIBED(BallCloseUp)

namespace {

void ShowBall(UIElementPool& pool, const BallSetting& ball, Vector2 place, float unitsPerMetre) {
    auto* sprite = pool.NextElement<UISprite>();
    if (!sprite) return;
    const int size = static_cast<int>(std::lround(2 * TableShape::Pool().ballRadius * unitsPerMetre));
    sprite->SetSize(size, size);
    UITools::ChangeSprite(Ref<UISprite>(sprite), TableFromAbove::SpriteFor(ball.type));
    UITools::SetPosition(Ref<Widget>(sprite), {place.x, place.y, 0});
}

template<class Visit> void ForAll(const Challenge& position, Visit visit) {
    if (position.cueBall) visit(*position.cueBall);
    for (const BallSetting& ball : position.balls)
        visit(ball);
}

} // namespace

std::string TableFromAbove::SpriteFor(PoolBallType type) {
    return "ball-" + std::to_string(GetBallNumber(type));
}

void TableFromAbove::Show(const Challenge& position, PoolBallType without) {
    balls.ClearPool(false);
    ForAll(position, [&](const BallSetting& ball) {
        if (ball.type == without) return;
        ShowBall(balls, ball, Vector2{ball.position.x, ball.position.z} * unitsPerMetre, unitsPerMetre);
    });
    balls.HideUnused();
}

Vector2 TableFromAbove::PlaceAt(Vector2 screenPoint) const {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!root) return {};
    const Vector3 point = GetTransform().PointToLocal(root->ScreenToWorld(screenPoint));
    return Vector2{point.x, point.y} / unitsPerMetre;
}

// Only whole balls: nothing reaches over the rim.
void BallCloseUp::Show(const Challenge& position, Vector3 middle) {
    balls.ClearPool(false);
    const float room = radius - TableShape::Pool().ballRadius * unitsPerMetre;
    ForAll(position, [&](const BallSetting& ball) {
        const Vector3 way = (ball.position - middle) * unitsPerMetre;
        if (way.Magnitude() < room) ShowBall(balls, ball, {way.x, way.z}, unitsPerMetre);
    });
    balls.HideUnused();
}
