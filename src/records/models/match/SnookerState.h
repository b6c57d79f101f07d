/*
 * Describes one match in progress as a tree with State at its root, which leads to the scores and
 * to the current hit. The hit brings the board before it, the rules for the turn, the stroke and
 * the commands, while past turns are kept in breaks. Unlike the records of RecMatch, these structs
 * have no unknownFields, and their optional strings start as absent, not as empty.
 */
#pragma once

#include "records/Record.h"

// The state of a snooker match as the player who shot tells it to the other.

namespace ProtoModels::Snooker {

struct Vector2 {
    float x = 0;
    float y = 0;

    static const RecordTable recordTable;
};

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    static const RecordTable recordTable;
};

// Serves as a rotation in BallState and HitBallParams. The default has w = 0, while the quaternion
// for no rotation is (0, 0, 0, 1), so a default value must not be taken for a ball that is not
// turned.
struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    static const RecordTable recordTable;
};

struct BoardState {
    struct BallState {
        std::shared_ptr<Vector3> position;
        std::shared_ptr<Vector4> rotation;
        bool isInGame = false;

        static const RecordTable recordTable;
    };

    RecordList<BallState> state;
    int32_t score = 0;

    static const RecordTable recordTable;
};

// Gives the motion of the cue ball itself, so it can be set rolling without the angle or power of
// the cue.
struct HitBallParams {
    std::shared_ptr<Vector3> cueBallPosition;
    std::shared_ptr<Vector4> cueBallRotation;
    std::shared_ptr<Vector3> newVelocity;
    std::shared_ptr<Vector3> newAngularVelocity;

    static const RecordTable recordTable;
};

struct StartTurnParams {
    int32_t playerTag = 0;
    bool canMoveCueBall = false;
    bool isFirstBreak = false;
    int32_t boundsType = 0;
    bool canPutBallsBack = false;
    bool adjustStartAim = false;
    std::shared_ptr<Vector3> aimDirection;

    static const RecordTable recordTable;
};

struct GameStateCommand {
    int32_t commandType = 0;
    std::optional<std::string> id;
    // Travels with the command, so that a reader who meets the same list again can tell what has
    // been carried out from what is still open.
    bool isExecuted = false;

    static const RecordTable recordTable;
};

struct GameStateCommands {
    RecordList<GameStateCommand> commands;

    static const RecordTable recordTable;
};

struct PlayerBreak {
    struct PlayerTurn {
        struct PottedBall {
            int32_t ballType = 0;

            static const RecordTable recordTable;
        };

        RecordList<PottedBall> pottedBalls;
        bool isFreeBall = false;
        bool isSnookered = false;
        int32_t turnFinishReason = 0;
        int32_t turnNumber = 0;
        std::shared_ptr<Vector3> motionVelocity;
        std::shared_ptr<Vector3> motionAngularVelocity;
        std::shared_ptr<Vector3> playerTurnPosition;

        static const RecordTable recordTable;
    };

    RecordList<PlayerTurn> turns;
    bool isFoul = false;
    bool isFoulWithoutScratch = false;

    static const RecordTable recordTable;
};

struct Score {
    int32_t points = 0;
    RecordList<PlayerBreak> playerBreaks;
    // Names the player the points belong to, so a score can be found by this id and not by its
    // place in the list.
    int32_t playerServerId = 0;

    static const RecordTable recordTable;
};

struct HitInfo {
    std::shared_ptr<BoardState> stateAtStart;
    std::shared_ptr<PlayerBreak> playerBreak;
    // Has a pointer of its own, as breakMissed does, so filling it leaves stateAtStart and
    // playerBreak untouched.
    std::shared_ptr<BoardState> stateMissed;
    std::shared_ptr<PlayerBreak> breakMissed;
    int32_t playerThatHitServerId = 0;
    float additionalTime = 0;
    float spentTime = 0;
    bool isReplayingMiss = false;
    bool isMoving = false;
    bool inGame = false;
    bool isTimeout = false;
    bool isFreeBall = false;
    bool isSnookered = false;
    std::shared_ptr<StartTurnParams> startTurnParams;
    int32_t turnNumber = 0;
    std::optional<std::string> id;
    std::shared_ptr<HitBallParams> hitBallParams;
    std::shared_ptr<GameStateCommands> commands;
    int32_t playerThatWonServerId = 0;
    int32_t continueFromPointOption = 0;

    static const RecordTable recordTable;
};

struct State {
    int32_t version = 0;
    int32_t activePlayerServerId = 0;
    RecordList<Score> scores;
    std::shared_ptr<HitInfo> currentHit;
    int32_t gameNum = 0;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
