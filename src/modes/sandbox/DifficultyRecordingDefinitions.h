#pragma once

#include "base/Range.h"
#include "base/Vector.h"
#include "foundation/core/AssetSingleton.h"

#include <string>
#include <vector>

struct TableConfig;
struct TablePocket;

// The pots by which people are measured: assets/data/DifficultyRecordingDefinitions.json.
class DifficultyRecordingDefinitions : public AssetSingleton<DifficultyRecordingDefinitions> {
public:
    // Places of the cue ball in a row, away from where it must be for the pot.
    struct CueBallLine {
        std::string name;
        int numBalls = 0;
        FloatRange lengthRange;
        float angle = 0; // degrees; 0 looks along z
        FIELDS(CueBallLine, NoBase, name, numBalls, lengthRange, angle)

        Vector3 direction() const;
        static Vector3 GetAimingPosition(Vector3 objectBallPos, const TablePocket& pocket,
                                         const TableConfig& table);
        Vector3 GetBallPosition(int ballIndex, Vector3 objectBallPos, const TablePocket& pocket,
                                const TableConfig& table) const;
    };
    struct TestObjectBall {
        Vector3 position;
        std::vector<CueBallLine> cueBallLines;
        FIELDS(TestObjectBall, NoBase, position, cueBallLines)
    };
    struct ShotDescription {
        Vector3 objectBallPosition, cueBallPosition;
        int pocketIndex = 0;
        std::string idOfPosition; // the ball, its line and the place on it: "0-2-1"
        int repetition = 0;

        const TablePocket& GetPocket(const TableConfig& table) const;
    };
    struct DifficultyRecordingDefinition {
        std::string name;
        int pocketIndex = 0; // of the table's pockets
        int randomSeed = 100;
        int repetitionsPerShot = 10;
        std::vector<TestObjectBall> objectBalls;
        FIELDS(DifficultyRecordingDefinition, NoBase, name, pocketIndex, randomSeed, repetitionsPerShot,
               objectBalls)

        // In an order that the seed decides.
        std::vector<ShotDescription> GetAndShufflePocketDescriptions(uint64_t seed,
                                                                     const TableConfig& table) const;
    };

    std::vector<DifficultyRecordingDefinition> definitions;
    FIELDS(DifficultyRecordingDefinitions, DataAsset, definitions)
};
