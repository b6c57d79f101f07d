/*
 * Computes where racked balls lie and, separately, which ball goes to which place; the two lists
 * match by index. Positions for triangles and diamonds go through Layout, which turns a row and a
 * sideways step into a point behind the pink spot. Orders are built by shuffling the free balls
 * and then putting the fixed ones in with PutAt. The random draws come from Chance::Play, so their
 * number and sequence are part of the result.
 */
#include "table/Rack.h"

#include "base/Log.h"
#include "base/Quaternion.h"
#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "play/GameRecord.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/TableConfig.h"

#include <algorithm>
#include <utility>

namespace Rack {

namespace {

// Touching balls in neighbouring rows form triangles with sides of two radii, whose height is this
// many radii.
constexpr float rootOfThree = 1.7320508f;

class Layout {
public:
    Layout(const BallTable& table, float ballRadius, float y) : radius(ballRadius) {
        const BallTable::BallPosition* pink = table.BallPositionForBallType(PoolBallType::PinkBall);
        // Without a pink spot the rack is still laid, from the world's origin at height y.
        if (!pink) Log::Error("The table has no pink spot to lay a rack from");
        origin = Vector3Ex::OnGround(pink ? pink->positionTransform->transform.Position() : Vector3{}, y);
    }
    // `aside` counts radii from the line through the spot.
    void Add(int row, int aside) {
        // Row 0 lies two radii behind the spot. With radius 1, row 2 is at 2 + 2 * 1.732, about
        // 5.46.
        positions.push_back(origin +
                            Axis::right * (2 * radius + static_cast<float>(row) * rootOfThree * radius) +
                            Axis::forward * (radius * static_cast<float>(aside)));
    }
    std::vector<Vector3> positions;

private:
    float radius;
    Vector3 origin;
};

PoolBallType Ball(int number) {
    // Relies on the numbered balls following each other in the enum from PoolBall1 on.
    return static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + number - 1);
}

using Order = std::vector<PoolBallType>;

void Shuffle(Order& order) {
    // Each step swaps the last open place with a random one up to and including it. Value() has to
    // stay below 1, or the index would reach n. An order of n balls takes n - 1 draws.
    for (size_t n = order.size(); n >= 2; n--)
        std::swap(order[n - 1], order[static_cast<size_t>(Chance::Play().Value() * static_cast<float>(n))]);
}

// Whoever lay there goes to the end; so does the ball itself when the rack is too small.
void PutAt(Order& order, size_t place, PoolBallType ball) {
    // Putting D at place 1 of A B C gives A D C B.
    order.push_back(ball);
    if (place + 1 < order.size()) std::swap(order[place], order.back());
}

// The one in front.
Order AroundDecidingBall(PoolBallType deciding, int numBalls) {
    Order order;
    // The first and the deciding ball stay out of the shuffle. With nine balls, seven are
    // shuffled, ball 1 goes to the front, and the deciding ball goes to index 4, the middle of the
    // diamond.
    for (int number = 1; number <= numBalls; number++)
        if (number != 1 && Ball(number) != deciding) order.push_back(Ball(number));
    Shuffle(order);
    if (!order.empty()) PutAt(order, 0, Ball(1));
    if (order.size() >= 5) PutAt(order, 4, deciding);
    return order;
}

// The eight in the middle, a solid and a stripe in the two back corners.
Order EightBall(int numBalls) {
    const int solid = Chance::Play().Range(0, 6) + 1, stripe = Chance::Play().Range(8, 14) + 1;
    Order order;
    for (int number = 1; number <= numBalls; number++)
        if (number != 8 && number != solid && number != stripe) order.push_back(Ball(number));
    Shuffle(order);
    // Fifteen balls leave twelve in the shuffle. The eight at index 4 makes thirteen, and the
    // solid at index 10, the start of the fifth row, makes fourteen. The stripe comes last and
    // simply lands at the end, index 14, the other corner.
    if (order.size() >= 8) PutAt(order, 4, Ball(8));
    PutAt(order, order.size() >= 12 ? 10 : order.size(), Ball(solid));
    PutAt(order, order.size() >= 16 ? 14 : order.size(), Ball(stripe));
    return order;
}

} // namespace

std::vector<Vector3> GetRedPositions(const BallTable& table, float ballRadius, float y, int count) {
    Layout layout(table, ballRadius, y);
    for (int row = 0, left = count; left > 0; row++)
        for (int slot = 0; slot <= row && left > 0; slot++, left--) {
            const bool isAlone = slot == 0 && left == 1; // in the middle of its row
            // Slots are two radii apart and centred: row 2 gives -2, 0 and 2. With four balls, the
            // last is alone in row 2 and gets 0. An odd row has no slot in the middle, so a lone
            // ball there gets -1.
            layout.Add(row, 2 * (isAlone ? row / 2 : slot) - row);
        }
    // A member is not moved by a plain return, so this saves copying the list.
    return std::move(layout.positions);
}

std::vector<Vector3> GetRedPositionsDiamond(const BallTable& table, float ballRadius, float y,
                                            int rowsCount) {
    Layout layout(table, ballRadius, y);
    for (int row = 0, length = 0; row < rowsCount; row++) {
        // Grows up to the middle row and shrinks after it: five rows have 1, 2, 3, 2 and 1 balls.
        length += row <= rowsCount / 2 ? 1 : -1;
        for (int slot = 0; slot < length; slot++) {
            Chance::Play().Value(); // one draw a ball, which other devices make too
            layout.Add(row, 2 * slot - (length - 1));
        }
    }
    return std::move(layout.positions);
}

std::vector<Vector3> GetRedPositions(const BallTable& table, const PoolBall& cueBall, int count) {
    // Radius and height come from the cue ball as it is now, so it should already lie at the
    // height wanted for the rack.
    return GetRedPositions(table, cueBall.radius(), cueBall.GetTransform().Position().y, count);
}

std::vector<Vector3> GetRedPositionsDiamond(const BallTable& table, const PoolBall& cueBall, int rowsCount) {
    return GetRedPositionsDiamond(table, cueBall.radius(), cueBall.GetTransform().Position().y, rowsCount);
}

std::vector<Vector3> GetHexagonRackPosition(const TableConfig& table) {
    const Vector3 middle = table.footSpot();
    // The middle comes first, so there are seven positions. The other six are two radii from it
    // and from their neighbours, so all of them touch.
    std::vector<Vector3> positions{middle};
    for (const float angle : {270.0f, 210.0f, 150.0f, 90.0f, 30.0f, 330.0f}) // from +x towards +z
        positions.push_back(middle +
                            Quaternion::AngleAxis(-angle, Axis::up) * Axis::right * (2 * table.ballRadius()));
    return positions;
}

std::vector<PoolBallType> CreateBallIndices(RulesName rulesName, int numBalls) {
    using enum GameRecord::Order;
    const GameRecord& game = GameRecord::Of(rulesName);
    switch (game.order.value) {
    case EightInMiddle:
        return EightBall(numBalls);
    case DecidingBallInMiddle:
        return AroundDecidingBall(game.decidingBall, numBalls);
    case ByNumber: {
        Order order;
        const int last =
            game.isAnyBallStruck ? game.balls.value : numBalls; // where points decide all are needed
        for (int number = 1; number <= last; number++)
            order.push_back(Ball(number));
        return order;
    }
    case Colours:
        break;
    }
    return {};
}

} // namespace Rack
