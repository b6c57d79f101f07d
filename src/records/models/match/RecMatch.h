/*
 * Holds a match as plain data: the setup, the players and the shots with the aiming that led to
 * them. The path runs from RecMatch through playerBreaks to playerTurns; a turn has the table at
 * its start, the timed actions and the parameters of the hit. Inner records hang on shared
 * pointers that are null until filled, while optional strings start as present but empty. The
 * structs check nothing, so a reader has to test a pointer before following it. A nested type has
 * to stay above the structs that use it.
 */
#pragma once

#include "records/Record.h"
#include "records/models/Geometry.h"
#include "records/models/career/Lead.h"

namespace ProtoModels::Snooker {

// A recorded match, to be simulated and shown again.
struct RecMatch {
    // Many of these settings have namesakes in MultiplayerRooms::RoomInfo, such as numBalls,
    // redsConfiguration and aimLengthMult, but they are held here by value with no link to a room.
    // A later change to a room's data therefore does not reach a match that is already recorded.
    struct PoolGameParams {
        int32_t tableConfigIndex = 0;
        int32_t stageType = 0;
        int32_t format = 0;
        int32_t matchType = 0;
        int32_t matchRules = 0;
        int32_t rulesName = 0;
        bool useStateMatch = false;
        int32_t numBalls = 0;
        int32_t redsConfiguration = 0;
        int32_t numLines = 0;
        int32_t startingPlayer = 0;
        std::optional<std::string> player1Name = "";
        std::optional<std::string> player2Name = "";
        int32_t player1Flag = 0;
        int32_t player2Flag = 0;
        int32_t arenaIndex = 0;
        bool isEliteMode = false;
        int32_t aimingLineType = 0;
        float aimingPressure = 0;
        float aimLengthMult = 0;
        bool canUseTopView = false;
        float topViewDistanceMult = 0;
        bool canUseShear = false;
        bool dissablePowerLines = false;
        int32_t controlsIndex = 0;
        float ballLineLengthMultInSnooker = 0;
        // Has no flag beside it, unlike ballScale in RoomInfo, so a reader has just the number to
        // go by, and 0 is what an unfilled record holds.
        float ballScaleOverride = 0;
        bool useRoomLook = false;
        std::optional<std::string> roomLookName = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct MatchConfig {
        std::shared_ptr<PoolGameParams> gameParams;
        std::optional<std::string> eventId = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct RecBall {
        int32_t ballType = 0;
        int32_t index = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct TableConfig {
        // Separate from tableConfigIndex in the game parameters: both are plain numbers and
        // nothing here keeps them equal.
        int32_t usedTableConfigIndex = 0;
        RecordList<RecBall> ballsOnTable = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct RecPlayerConfig {
        std::optional<std::string> name = "";
        int32_t flag = 0;
        std::optional<std::string> avatarUrl = "";
        std::optional<std::string> avatarSprite = "";
        int32_t usedCueIndex = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // One ball at one moment. isInGame starts as false, so an entry made without setting it
    // describes a ball that is out of play, whatever its transform says.
    struct BallState {
        bool isInGame = false;
        int32_t ballIndex = 0;
        std::shared_ptr<KoruPhyTransform> transform;
        int32_t ballType = 0; // of one that has thawed, say; 0: as it was laid
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct TableState {
        RecordList<BallState> ballStates = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Describes the stroke by cue, angle, power and spin, where the struct of the same name in
    // SnookerState.h gives the velocities of the cue ball. Inside RecMatch the plain name means
    // this one, since the class scope is searched first; code outside has to write
    // RecMatch::HitBallParams.
    struct HitBallParams {
        float hitBallTime = 0;
        std::shared_ptr<KoruPhyTransform> cuePosition;
        std::shared_ptr<KoruPhyMotionParams> cueMotion;
        // The flag and both time steps are recorded with the shot because a simulation run with
        // other steps can round differently and leave the balls elsewhere.
        bool useIntegrateSym = false;
        float symDeltaTime = 0;
        float integrateDeltaTime = 0;
        float angle = 0;
        float normPower = 0;
        std::shared_ptr<InternalVector3> spin;
        float verticalAngle = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // didNotChange tells an entry that only marks a time from one that brings a value: aimAngle 0
    // with the flag false is an aim of 0, while with the flag true the 0 is no news. The flag
    // starts as false, so whoever records an idle entry has to set it.
    struct ChangeAimAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        float aimAngle = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeSpinAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        // A null pointer differs from a spin of (0, 0): the first gives no value, the second says
        // that there is no spin.
        std::shared_ptr<InternalVector2> spin;
        float horizontalAngle = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangePowerAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        float power = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ManipulateCameraAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        int32_t cameraIndex = 0;
        float yOffset = 0;
        float y2Offset = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct WalkAroundTableAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        bool isWalking = false;
        float cameraAimAngle = 0;
        std::shared_ptr<InternalVector2> lookOffset;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // aimAngle has four components here and is a single float in ChangeAimAction, so the two
    // cannot be exchanged.
    struct ChangeCueAimAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector4> aimAngle;
        std::shared_ptr<InternalVector3> aimPosition;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeCueHitAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector3> position;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeCueShowAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        bool showCue = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangePerspectiveCameraAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector4> rotation;
        std::shared_ptr<InternalVector3> position;
        float fov = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeCueBallPositionAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector4> rotation;
        std::shared_ptr<InternalVector3> position;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeObjectReboundAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector3> worldStart;
        std::shared_ptr<InternalVector3> worldEnd;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeCueReboundAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector3> worldStart;
        std::shared_ptr<InternalVector3> worldEnd;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ChangeCueDirectionAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        std::shared_ptr<InternalVector3> worldStart;
        std::shared_ptr<InternalVector3> worldEnd;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Carries all four switches at once. To change just one, the recorder has to repeat the other
    // three as they stand, or their default of false would be recorded for them.
    struct ChangeReboundShowAction {
        float timeOfAction = 0;
        bool didNotChange = false;
        bool cueReboundShow = false;
        bool objectReboundShow = false;
        bool directionContainerShow = false;
        bool directionSpriteShow = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // How the player aimed and looked around. All kinds of action start with the same two fields.
    struct PlayerActions {
        // Each kind of action has its own list, so the order between kinds is not stored and has
        // to be rebuilt from timeOfAction. An aim at 1.2 and a power change at 1.5 lie in
        // different lists, and only their times say that the aim came first.
        RecordList<ChangeAimAction> changeAimActions = emptyList;
        RecordList<ChangeSpinAction> changeSpinAction = emptyList;
        RecordList<ChangePowerAction> changePowerActions = emptyList;
        RecordList<ManipulateCameraAction> manipulateCameraActions = emptyList;
        RecordList<WalkAroundTableAction> walkAroundTableAction = emptyList;
        RecordList<ChangeCueAimAction> changeCueAimActions = emptyList;
        RecordList<ChangeCueHitAction> changeCueHitActions = emptyList;
        RecordList<ChangeCueShowAction> changeCueShowActions = emptyList;
        RecordList<ChangePerspectiveCameraAction> changePerspectiveCameraActions = emptyList;
        RecordList<ChangeCueBallPositionAction> changeCueBallPositionActions = emptyList;
        RecordList<ChangeObjectReboundAction> changeObjectReboundActions = emptyList;
        RecordList<ChangeCueReboundAction> changeCueReboundActions = emptyList;
        RecordList<ChangeCueDirectionAction> changeCueDirectionActions = emptyList;
        RecordList<ChangeReboundShowAction> changeReboundShowActions = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // As each turn can bring its own startState, a small difference in one simulated shot need not
    // run on into the next turn.
    struct RecPlayerTurn {
        float startTurnTime = 0;
        std::shared_ptr<TableState> startState;
        // The default of 0 reads as a completed shot, so a turn that ran out of time has to be
        // given 2 explicitly.
        int32_t endTurnReason = 0; // 0 shot complete, 1 replay, 2 timeout
        float maxTimeAllowedForTurn = 0;
        std::shared_ptr<HitBallParams> hitBallParams;
        std::shared_ptr<PlayerActions> playerActions;
        float endTurnTime = 0;
        bool isReplay = false;
        std::optional<std::string> shotDifficulty = "";
        int32_t ballType = 0;
        int32_t pocketType = 0;
        int32_t ballCount = 0;
        float timeToPot = 0;
        // Holds types and not ball indexes, so two potted balls of one type give the same number
        // twice; the repeats count and must not be dropped.
        RecordList<int32_t> potBallTypes = emptyList;
        int32_t playerId = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Turns of one player in a row.
    struct RecPlayerBreak {
        int32_t activePlayer = 0;
        RecordList<RecPlayerTurn> playerTurns = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    std::shared_ptr<MatchConfig> matchConfig;
    std::shared_ptr<TableConfig> tableConfig;
    // Set once for the match, not for each turn. The actions are samples, so a movement between
    // two of them is not stored.
    float minTimeBetweenActionRecord = 0;
    RecordList<RecPlayerConfig> playersConfig = emptyList;
    // Three turns by one player and then one by the other make two breaks, of three turns and of
    // one, and not four entries.
    RecordList<RecPlayerBreak> playerBreaks = emptyList;
    float matchStartTime = 0;
    std::shared_ptr<Lead::Leaderboard::Ranking> playerRanking;
    std::optional<std::string> playerRankName = "";
    bool skipActions = false;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
