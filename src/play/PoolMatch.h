#pragma once

#include "engine/core/Completion.h"
#include "engine/core/Component.h"
#include "play/MatchStats.h"
#include "play/shots/HitBallParams.h"
#include "play/turns/ContinueFromPointOption.h"
#include "play/turns/StartTurnParams.h"

#include <memory>

class ActionBase;
class ActionManager;
class KoruISerializableObject;
class MatchRecorder;
class PoolCueDefinition;
class PoolGameType;
class PoolMatchUI;
class PoolPlayerBase;
class PoolStarter;
class TableSituationPreviewCreator;
struct Challenge;
struct EndOfTurnResult;
struct GameDoneParams;
struct HitInfo;
struct MRemotePosInfo;
struct MRemotePosInfoLook;
struct ShownShot;

namespace MatchDisplay {
enum class RewindAnswer;
struct RewindOffer;
} // namespace MatchDisplay

namespace KoruPhysics {
class PhysicsBody;
class PhysicsWorld;
struct Collision;
} // namespace KoruPhysics

// The match: the balls, the seats, the rules and the turns between them. A turn goes round like this:
// - the game type calls StartTurn, and the seat whose turn it is begins to aim;
// - the seat reports its one strike to PlayerHit;
// - the game type sees to it that the shot is simulated; whoever does that sets the ball in motion and
//   reports OnShotComplete;
// - the game type judges and says OnContinueFromPoint, which comes back to it as ContinueFromShot.
//
// Here is what needs no more than the contract. How a table is built, balls and seats are made, the world is
// stepped and a match ends on the screen, the match's controller adds; those for play over the network
// override it.
class PoolMatch : public Component {
public:
    enum class GameState { Playing, Restart, Exit };
    using StartTurnParams = ::StartTurnParams;

    Ref<PoolStarter> starter;
    Ref<PoolMatchUI> ui; // always there once the match has begun, though perhaps without parts
    Ref<PoolGameType> gameType;
    Ref<TableSituationPreviewCreator> shotRecording; // of the last shot that was simulated
    std::vector<Ref<PoolPlayerBase>> players;        // by seat
    PoolBalls balls;                                 // all of the match, the cue ball first
    Ref<PoolBall> cueBall;
    KoruPhysics::PhysicsWorld* world = nullptr;
    KoruPhysics::PhysicsWorld* pocketWorld = nullptr; // where potted balls fall

    GameState gameState = GameState::Playing;
    bool gameDone = false;
    bool isGameDoneBecauseOfDisconnect = false;
    bool leaveButtonPressed = false;
    bool needsToPopScreenAfterMatchEnd = true;
    bool dontUpdateBodies = false; // a shot, replay or rewind moves the balls itself
    HitBallParams lastHitBallParams;
    bool hasBegun() const { return lastHitBallParams.newVelocity != Vector3{}; } // with a strike
    MatchStats stats;

    virtual bool isOffline() const { return false; }
    virtual bool isConstantAimPosUpdateNeeded() const { return false; }
    virtual void Init(PoolStarter& poolStarter, PoolGameType& poolGameType);
    // A written turn, on its way to all who play it: the game type gets it back.
    virtual void SumbitNewState(std::shared_ptr<KoruISerializableObject> newState);
    virtual bool isPlayedHere(const PoolPlayerBase& player) const; // so that its turns are judged here
    virtual void CreateChallengeBotPlayer() = 0;
    virtual void CreatePlayer1() = 0;
    virtual void CreatePlayer2() = 0;
    virtual bool IsAnyBallMoving() const; // or falling
    virtual void OnSendMessage(const std::string& text) {}
    void ApplyForceToCue(const HitBallParams& hitParams); // for whoever rolls the balls
    virtual void PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams);
    virtual void SetRandomSeed();
    virtual void OnStateChangedStartTurn(const StartTurnParams& turnParams) { StartTurn(turnParams); }
    virtual void OnGameTypeDisplayedGameStateChanged(HitInfo& hitInfo, bool isLastState) {}
    virtual void StartTurn(const StartTurnParams& turnParams);
    virtual void ClearAllDelegatesAndReatach();
    virtual void StartTurn(PoolPlayerBase& player, bool canMoveCueBall, bool isFirstBreak,
                           const std::optional<CueBallRepositionBounds>& bounds);
    virtual void OnKoruPhysicsCollision(KoruPhysics::Collision& collision);
    virtual bool CanJudgeShot() const { return true; } // once the balls rest
    virtual void OnBallsPutBack() {}                   // are about to be, as the active player wants
    virtual void OnShotComplete(bool isTimeout);
    virtual void StopTurn();
    virtual void ResetPlayers();
    virtual void OnContinueFromPoint(ContinueFromPointOption option);
    virtual void OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType);
    virtual void OnPause() {}
    virtual void OnMatchComplete() {}
    virtual void OnLeaveButtonPressed();
    virtual bool TryOnPauseButtonLeavePress() { return false; }
    virtual void OnLeave();
    virtual void OnRestart();
    virtual void OnAimUpdate(const MRemotePosInfo& aimPos) {}
    virtual void OnAimUpdate(const MRemotePosInfoLook& aimPos) {}
    virtual void OnGameFinished(bool isPlayerWinner) { gameDone = true; }
    virtual void ShowGameDoneAnim(bool isPlayerWinner, GameDoneParams& gameDoneParams) {}
    virtual void OnRematch() {}
    virtual void OnCueChanged(const PoolCueDefinition& cue) {}

    // Whoever sent the players to the table, a stage, a city or a room, owns the match: it hears of start and
    // end, and may show the result of a frame. A friendly frame has no owner.
    // Each is told once: who leaves what he has won has won it, and what is killed in between stays lost.
    void TellOwnerOfStart();
    // False when the owner takes over what follows.
    [[nodiscard]] bool TellOwnerOfEnd(bool isWon, bool isPlayerLeave = false);

    void AddPlayer(PoolPlayerBase& player);    // to the next free seat
    PoolPlayerBase* GetPlayer(int seat) const; // the nearest one there is
    PoolPlayerBase* GetOtherPlayer(int seat) const;
    PoolPlayerBase* GetActivePlayer() const;
    void OnGameTypeControllingCameraChange();

    PoolBall& CreateCueBall();
    PoolBall* GetBall(int index) const;
    std::optional<int> getBallIndex(const PoolBall* ball) const; // -1 for a ball of another match
    PoolBall* getBallByIndex(std::optional<int> index) const;    // the cue ball when there is no such ball
    PoolBall* GetFirstBallInGame() const;
    bool hasBallOnTable() const { return !balls.empty(); }
    bool IsAnyBallInGame() const { return GetFirstBallInGame(); }
    std::vector<PoolBallType> allBallTypes() const;
    void SetEffectsIntensity(float intensity, bool canHaveShake); // of every ball
    void HideBallsSpin();
    void StopAllBalls();
    void DestroyBalls();
    void ApplyThrowToNewAimingBall(PoolBall& aimingBall);
    // Balls that lie the same way must roll the same way, whatever came and went before: the world holds them
    // in the order of the match.
    void KeepBallsInOrder();

    bool isRussiaPool() const; // free pyramid: any ball may be struck, and all count
    bool CanPotAimingBall() const { return isRussiaPool(); }
    MatchRecorder* matchRecorder() const;

    // A new ball, out of play, at the end of `balls`.
    virtual PoolBall& CreateBall(float ballScale) = 0;
    // For game types whose balls roll live: the striker's cue goes on through the ball, and away.
    virtual void ShowFollowThrough(const PoolPlayerBase& striker, const HitBallParams& hit) {}
    // For game types that queue their strikes: writes the shot into the game type's book, and ends by
    // reporting it complete. None where only the match itself rolls the balls.
    virtual std::shared_ptr<ActionBase> CreateShotAction(const ShownShot& shot) { return nullptr; }
    // Asks whether the last shot shall be taken back. It is then seen to run backwards, before the answer
    // comes; the table is still the caller's to set. The queue waits meanwhile.
    virtual void OfferRewind(ActionManager& queue, const MatchDisplay::RewindOffer& offer,
                             Completion<MatchDisplay::RewindAnswer> onAnswer);
    // An attempt is lost: its balls are seen to go back to where they lay.
    virtual void ReturnBalls(ActionManager& queue, const Challenge& challenge, Completion<> onComplete) {
        onComplete();
    }
    // The last shot runs backwards, without a question.
    virtual void RewindLastShot(ActionManager& queue, Completion<> onComplete) { onComplete(); }
    // Shows the last shot again, as it was recorded, and lays the table as it is now. Wants a book of the
    // shot that nobody writes into (HitInfo::CloneShot). It is seen from above, or close behind the balls.
    virtual void ReplayLastShot(ActionManager& queue, std::shared_ptr<HitInfo> shot, Completion<> onComplete,
                                bool followsBall = false) {
        onComplete();
    }
    // Behind a result: plays finished shots anew, again and again, until the queue is stopped.
    virtual void ReplayShots(ActionManager& queue, std::vector<EndOfTurnResult> shots);
    // The frame is decided: the table says farewell before any result is shown.
    virtual void ShowEnd(ActionManager& queue, bool isWon) {}
    // Takes a ball out of the pocket that it is falling into.
    virtual void RemoveFallingBody(KoruPhysics::PhysicsBody& body);

private:
    void TellWhoseTurn(const PoolPlayerBase& player);
    int seatOfLastTurn = -1;
    bool isStartTold = false, isEndTold = false; // to the owner

protected:
    // Within Init: the worlds, the cue ball, and the table around it.
    virtual void BuildTable() = 0;
    // After the player has left and nobody else takes over.
    virtual void LeaveScreen() {}

    void OnDisabled() override;
};
