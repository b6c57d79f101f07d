#include "modes/sandbox/DifficultyRecordingDefinitions.h"

#include "base/Random.h"
#include "base/Vector3Ex.h"
#include "engine/text/Format.h"
#include "table/BallTable.h"
#include "table/TableConfig.h"

#include <algorithm>

DESCRIBED(DifficultyRecordingDefinitions)

using Definitions = DifficultyRecordingDefinitions;
using Vector3Ex::OnGround;

Vector3 Definitions::CueBallLine::direction() const {
    return Quaternion::AngleAxis(angle, Axis::up) * Axis::forward;
}

Vector3 Definitions::CueBallLine::GetAimingPosition(Vector3 objectBallPos, const TablePocket& pocket,
                                                    const TableConfig& table) {
    const Vector3 opening = pocket.definition->GetOpeningPosFromPosition(objectBallPos, table.ballRadius());
    return objectBallPos - OnGround(opening - objectBallPos).Normalized() * (2 * table.ballRadius());
}

Vector3 Definitions::CueBallLine::GetBallPosition(int ballIndex, Vector3 objectBallPos,
                                                  const TablePocket& pocket, const TableConfig& table) const {
    const float part =
        numBalls > 1 ? Clamp01(static_cast<float>(ballIndex) / static_cast<float>(numBalls - 1)) : 0;
    return OnGround(GetAimingPosition(objectBallPos, pocket, table) + direction() * lengthRange.Lerp(part),
                    table.ballY());
}

const TablePocket& Definitions::ShotDescription::GetPocket(const TableConfig& table) const {
    return table.table->pockets.at(static_cast<size_t>(pocketIndex));
}

std::vector<Definitions::ShotDescription>
Definitions::DifficultyRecordingDefinition::GetAndShufflePocketDescriptions(uint64_t seed,
                                                                            const TableConfig& table) const {
    const TablePocket& pocket = table.table->pockets.at(static_cast<size_t>(pocketIndex));
    std::vector<ShotDescription> shots;
    for (size_t i = 0; i < objectBalls.size(); i++) {
        const TestObjectBall& ball = objectBalls[i];
        for (size_t j = 0; j < ball.cueBallLines.size(); j++)
            for (int k = 0; k < ball.cueBallLines[j].numBalls; k++)
                for (int repetition = 0; repetition < repetitionsPerShot; repetition++)
                    shots.push_back({ball.position,
                                     ball.cueBallLines[j].GetBallPosition(k, ball.position, pocket, table),
                                     pocketIndex, Text::Format("{0}-{1}-{2}", i, j, k), repetition});
    }
    Random chance(seed);
    for (size_t left = shots.size(); left > 1; left--)
        std::swap(shots[left - 1], shots[static_cast<size_t>(chance.Range(0, static_cast<int>(left)))]);
    return shots;
}
