#pragma once

#include "play/KoruISerializableObject.h"
#include "play/PoolBallType.h"
#include "play/shots/HitBallParams.h"
#include "play/turns/StartTurnParams.h"
#include "records/models/match/PoolGameState.h"

#include <memory>
#include <optional>
#include <span>
#include <string>

class PoolGameType;
class PoolMatch;
class PoolPlayerBase;
enum class ContinueFromPointOption;
struct HitInfo;

// A match between two shots, in one record: the table, whose turn it is and what they may do, the groups, the
// history, and what whoever reads it shall do. A match can go on from it, here or elsewhere.
//
// Seats stand in the record as the server numbers them; all calls take and give the match's own.
class PoolGameState : public KoruISerializableObject {
public:
    using Record = ProtoModels::PoolGameTypeOnlineSerialization::PoolGameState;
    using Shot = ProtoModels::PoolGameTypeOnlineSerialization::GameScore::PlayerShot;
    enum class Command { Unknown, StartNewTurn, FireShot, GameWon };

    PoolGameState();
    std::shared_ptr<Record> model; // its turn, strike and score are always there

    std::vector<uint8_t> Serialize() const override;
    // False for what no match has written: without an id, or with numbers that physics cannot bear.
    bool Deserialize(std::span<const uint8_t> bytes) override;
    int TurnNumber() const override { return model->turnNumber; }
    std::shared_ptr<PoolGameState> Clone() const;

    std::string stateTurnId() const { return model->stateTurnId.value_or(""); }
    void CreateUniqueStateTurnId();
    void AddCommand(Command type);
    bool ContainsCommand(Command type) const;

    static std::optional<PoolBallType> BallTypeOf(int32_t number); // none for what is no type

    // Seats. -1 is nobody.
    static int LocalToServerPlayerId(int seat, const PoolGameType& game);
    static int ServerToLocalPlayerId(int id, const PoolGameType& game) {
        return LocalToServerPlayerId(id, game);
    }
    bool isGameDone() const { return model->playerTagThatWonServerId >= 0; }
    int GetPlayerTagThatWon(const PoolGameType& game) const;
    void SetPlayerTagThatWon(int seat, const PoolGameType& game);
    int GetPlayerTagThatHasStripes(const PoolGameType& game) const;
    void SetPlayerTagThatHasStripes(int seat, const PoolGameType& game);
    int GetActivePlayerTag(const PoolGameType& game) const;
    void SetActivePlayerTag(int seat, const PoolGameType& game);
    PoolPlayerBase* GetActivePlayer(const PoolGameType& game) const;
    // Who plays it here also says how the match goes on.
    bool IsThisClientResponsibleForStateChange(const PoolGameType& game) const;

    // The turn.
    PositionBoundsType repositionType() const;
    ContinueFromPointOption continueOption() const;
    std::string foulReason() const; // fit to be shown, whoever wrote it
    StartTurnParams GetMatchStartTurnParams(PoolGameType& game) const;
    void RecordStatesFromMatch(const PoolMatch& match);
    void SetState(PoolMatch& match) const;

    // The strike that leads on from it.
    HitBallParams hitBallParams() const;
    void SetHitBallParams(const HitBallParams& hit, int seat, const PoolGameType& game);

    // The history.
    void AddShotFromHitInfo(const PoolGameType& game, HitInfo& currentHit, bool isFoul);
    void AddShotFromTimeout(const PoolGameType& game, int seat);
    const Shot* lastShot() const;
    int PottedBallsInLastBreak(int seat, const PoolGameType& game) const; // without the cue ball
    int PointsOfPyramid(int seat,
                        const PoolGameType& game) const; // every ball counts, after a foul for the other one

protected:
    virtual bool IsSound(const Record& record) const;
};
