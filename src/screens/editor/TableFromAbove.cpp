#include "screens/editor/TableFromAbove.h"

#include "editor/FreePlace.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/stages/PoolChallenges.h"
#include "table/LevelPropsDB.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(TableFromAbove)
DESCRIBED(BallCloseUp)

namespace {

void ShowBall(UIElementPool& pool, const BallSetting& ball, Vector2 place, float diameter) {
    auto* sprite = pool.NextElement<UISprite>();
    if (!sprite) return;
    const int size = static_cast<int>(std::lround(diameter));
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
    if (type == PoolBallType::DontTouchType) return "ball-stone";
    if (type == PoolBallType::BombBall) return "ball-bomb";
    if (type == PoolBallType::FrozenBall) return "ball-frozen";
    if (IsPickupType(type)) return "ball-pickup";
    if (!IsSnookerBallType(type)) return "ball-" + std::to_string(GetBallNumber(type));
    constexpr const char* colors[] = {"red", "yellow", "green", "brown", "blue", "pink", "black"};
    return std::string("snooker-") + colors[static_cast<int>(type) - static_cast<int>(PoolBallType::RedBall)];
}

void TableFromAbove::Show(const Challenge& position, const void* without) {
    const TableShape table = TableOf(position);
    units = halfLength / table.half.x;
    UITools::SetPosition(line, {table.baulk * units, 0, 0});
    balls.ClearPool(false);
    ForAll(position, [&](const BallSetting& ball) {
        if (&ball != without)
            ShowBall(balls, ball, Vector2{ball.position.x, ball.position.z} * units,
                     2 * BallRadiusOf(position) * units * ballSize);
    });
    balls.HideUnused();
    props.ClearPool(false);
    for (const LevelItemDescription& prop : position.props) {
        const auto* item = LevelPropsDB::instance()->GetItem(prop.name);
        auto* sprite = item && &prop != without ? props.NextElement<UISprite>() : nullptr;
        if (!sprite) continue;
        sprite->SetSize(static_cast<int>(2 * item->extents.x * std::abs(prop.scale.x) * units),
                        static_cast<int>(2 * item->extents.y * std::abs(prop.scale.z) * units));
        sprite->GetTransform().SetLocalRotation(Quaternion::AngleAxis(-prop.rotation.y, Axis::forward));
        UITools::ChangeSprite(Ref<UISprite>(sprite), item->sprite);
        UITools::SetPosition(Ref<Widget>(sprite), Vector3{prop.position.x, prop.position.z, 0} * units);
    }
    props.HideUnused();
}

void TableFromAbove::SetCloth(Color color) {
    const Color lit = (color * 1.3f).WithAlpha(1); // below the lamps; the picture has the shades
    for (const Ref<Widget>& quarter : cloth)
        UITools::ChangeColor(quarter, lit);
}

void TableFromAbove::ShowGrid(int columns, int rows) {
    gridLines.ClearPool(false);
    const auto draw = [&](Vector3 place, float width, float height) {
        auto* drawn = gridLines.NextElement<UISprite>();
        if (!drawn) return;
        drawn->SetSize(static_cast<int>(width), static_cast<int>(height));
        UITools::SetPosition(Ref<Widget>(drawn), place);
    };
    const auto part = [](int i, int all) {
        return static_cast<float>(2 * i - all) / static_cast<float>(all);
    };
    for (int i = 1; i < columns; i++)
        draw({part(i, columns) * halfLength, 0, 0}, 1, halfLength);
    for (int i = 1; i < rows; i++)
        draw({0, part(i, rows) * halfLength / 2, 0}, 2 * halfLength, 1);
    gridLines.HideUnused();
}

Vector2 TableFromAbove::PlaceAt(Vector2 screenPoint) const {
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (!root) return {};
    const Vector3 point = GetTransform().PointToLocal(root->ScreenToWorld(screenPoint));
    return Vector2{point.x, point.y} / units;
}

// Only whole balls: nothing reaches over the rim.
void BallCloseUp::Show(const Challenge& position, Vector3 middle) {
    balls.ClearPool(false);
    const float ballRadius = BallRadiusOf(position) * unitsPerMetre, room = radius - ballRadius;
    ForAll(position, [&](const BallSetting& ball) {
        const Vector3 way = (ball.position - middle) * unitsPerMetre;
        if (way.Magnitude() < room) ShowBall(balls, ball, {way.x, way.z}, 2 * ballRadius);
    });
    balls.HideUnused();
}
