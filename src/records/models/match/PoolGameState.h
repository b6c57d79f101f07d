/*
 * Plain nested records with PoolGameState at the root. It points to the start of the turn, with
 * the board and the aim, and to the stroke, and adds commands, the score and the outcome.
 * putBallsBackState can hold a second pair of turn start and stroke next to the current one.
 * Single nested records are held by shared_ptr and start null. Copying the root copies those
 * pointers, so a state that must stay unchanged needs its own copies of what they point to.
 */
#pragma once

#include "records/Record.h"

// The whole state of a match between two turns, as both players exchange it. Player ids are those of the
// server; -1 is nobody. Enumerations travel as their numbers.

namespace ProtoModels::PoolGameTypeOnlineSerialization {

struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Starts as all zeros, which is not the identity rotation (0, 0, 0, 1), so it has to be filled
// before it is used as a rotation.
struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct BoardState {
    struct BallState {
        int32_t ballIndex = 0;
        int32_t ballType = 0;
        std::shared_ptr<Vector3> position;
        std::shared_ptr<Quaternion> rotation;
        bool isInGame = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<BallState> state = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct HitBallParams {
    int32_t playerThatHitServerId = -1;
    std::shared_ptr<Vector3> cueBallPosition;
    std::shared_ptr<Quaternion> cueBallRotation;
    std::shared_ptr<Vector3> newVelocity;
    std::shared_ptr<Vector3> newAngularVelocity;
    bool useIntegrateSym = false;
    float symDeltaTime = 0;
    float integrateDeltaTime = 0;
    float angle = 0;
    float normPower = 0;
    std::shared_ptr<Vector3> spin;
    float verticalAngle = 0;
    int32_t nominatedPocket = 0;
    int32_t aimingBall = 0; // of the match's balls, the cue ball first
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct StartTurnParams {
    int32_t activePlayerServerId = -1;
    std::shared_ptr<BoardState> stateAtTurnStart;
    int32_t continueOption = 0;
    std::optional<std::string> foulReason = "";
    bool didNominateBallTypeInThisTurn = false;
    // Starts at 2, not 0, and the record table repeats this default; change both together.
    int32_t repositionType = 2;
    bool isNominationNeeded = false;
    int32_t ballOnType = 0;
    bool isFreeBall = false;
    RecordList<int32_t> touchingBallsIndexes = emptyList;
    bool isSnookered = false;
    bool canPutBallsBack = false;
    bool isReplayingAShot = false;
    bool adjustAiming = false;
    float aimingAngle = 0;
    std::shared_ptr<Vector3> aimingSpin;
    std::shared_ptr<Vector3> aimingCuePosition;
    int32_t putBallsBackCount = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// isDefined starts false and both pointers start null, so the mere presence of this record does
// not show that a turn was stored in it.
struct TurnGameState {
    std::shared_ptr<StartTurnParams> startTurnParams;
    std::shared_ptr<HitBallParams> hitBallParams;
    bool isDefined = false;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct Command {
    int32_t type = 0;
    std::optional<std::string> commandId = "";
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct GameScore {
    struct PottedBallDescriptor {
        int32_t pottedType = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct PlayerShot {
        // Starts at 0, unlike the other player ids, which start at -1. A shot whose player was not
        // filled in therefore looks like one by id 0.
        int32_t playerIndexServerId = 0;
        bool isFoul = false;
        bool isTimeout = false;
        RecordList<PottedBallDescriptor> potted = emptyList;
        bool isSnookered = false;
        bool isFreeBall = false;
        bool isPutBallsBack = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Carries no player id, so its place in playerScores is all that can tell whose points these
    // are. Swapping two entries with 12 and 40 points would swap the scores of the players.
    struct PlayerScore {
        int32_t points = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<PlayerShot> playerShots = emptyList;
    RecordList<PlayerScore> playerScores = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct PoolGameState {
    std::shared_ptr<StartTurnParams> startTurnParams;
    std::shared_ptr<HitBallParams> hitBallParams;
    RecordList<Command> commands = emptyList;
    std::optional<std::string> stateTurnId = "";
    // Compare with -1 to ask whether somebody has won. A test for zero or non-zero would take the
    // initial -1 for a winner.
    int32_t playerTagThatWonServerId = -1;
    int32_t playerIndexThatHasStripesServerId = -1;
    int32_t turnNumber = 0;
    std::shared_ptr<GameScore> gameScore;
    std::shared_ptr<TurnGameState> putBallsBackState;
    int32_t playerTagThatWonByScoreServerId = -1;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::PoolGameTypeOnlineSerialization
