#pragma once

#include "engine/core/Component.h"
#include "play/GameScore.h"
#include "play/stages/ChallengeScore.h"

#include <memory>
#include <optional>
#include <span>

class ChalkDefinition;
class SnookerState;
class StateSerializerBase;
struct SimResult;
struct Challenge;
struct MGameScoreSync;
struct TrickShotResult;

// What happens to a match whose other player was gone.
struct PlayerDisconnectResolution {
    bool isGameDone = false;
    ContinueFromPointOption pointOption = ContinueFromPointOption::ReBreak;
};

// What a rule that racks the balls anew hands on. Modes derive theirs.
struct ReRackParametersBase {
    virtual ~ReRackParametersBase() = default;
};

// The rules of one mode: it racks the balls, judges every shot and says how play goes on. The match calls it
// in this order:
// - Init, SetUpGame, StartGame;
// - for each shot OnPlayerHitBall, OnCollision for every contact, then OnShotComplete or OnTimeout;
// - ContinueFromShot, once the mode has told the match how play goes on;
// - OnLeave when the player goes.
//
// A mode overrides what it uses; the rest answers 0 or nothing.
class PoolGameType : public Component {
public:
    // Tags of physics bodies.
    static constexpr const char* PocketTag = "Pocket";
    static constexpr const char* PoolBallTag = "PoolBall";
    static constexpr const char* CushionsTag = "TableCollidersRail";
    static constexpr const char* LipTag = "TableCollidersLip";

    using HitInfo = ::HitInfo;
    using CollisionEvent = ::CollisionEvent;
    using BoardState = ::BoardState;
    using BallState = ::BallState;
    using PlayerBreak = ::PlayerBreak;
    using PlayerTurn = ::PlayerTurn;
    using GameScore = ::GameScore;
    using ContinueFromPointOption = ::ContinueFromPointOption;

    Ref<PoolMatch> match;
    std::shared_ptr<HitInfo> currentHit = std::make_shared<HitInfo>(); // of the shot in progress
    GameScore gameScore;

    // In the order in which they are asked. Without a list of foul rules every object ball may be hit.
    std::optional<std::vector<std::unique_ptr<FoulRule>>> foulRules;
    std::vector<std::unique_ptr<SnookerResolutionRule>> resolutionRules;
    std::vector<std::unique_ptr<NominationRule>> nominationRules;
    std::vector<std::unique_ptr<GameWinRule>> winRules;

    bool isBreakShot = false;  // the coming one
    int currentPlayerHits = 0; // in this visit
    bool inHitProgress = false;
    bool isTopViewGame = false;
    int numOfTrickshots = 0;
    bool completedMatch = false;
    std::string decidedBy;                   // the last shot, in words for both players
    std::string NameInWords(int seat) const; // the result speaks to seat 0

    HitInfo* previousHit() const;
    PlayerBreak& playerBreak() { return currentHit->playerBreak; }
    bool areAllBallsPotted() const;

    // While a shot camera owns the view the seats keep their hands off.
    bool isControllingCamera() const { return controlsCamera; }
    void SetControllingCamera(bool controls);

    virtual int activePlayerTag() const { return activeSeat; }
    virtual void SetActivePlayerTag(int seat) { activeSeat = seat; }
    virtual const ChalkDefinition* GetActivePlayerChalk() const { return nullptr; }
    virtual bool GetActivePlayerHasChalk() const; // and is allowed to
    virtual int GetScoreForPlayer(int seat) const { return 0; }
    virtual std::span<const PlayerBreak> GetVisits(int seat) const { return {}; } // at snooker, oldest first
    virtual void SetRemainingTime(float totalSeconds, float spentSeconds) {}
    virtual float GetTurnMaxTime() const { return 0; }
    virtual float GetTurnSpentTime() const { return 0; }
    virtual ChallengeScore GetChallengeScore() const { return {}; }
    virtual PoolPlayerBase* playerThatWon() const { return nullptr; }
    virtual PoolPlayerBase* playerThatWonByScore() const { return nullptr; }
    virtual int cashSpent() const { return 0; }
    virtual std::string StageName() const { return {}; } // where more is played than a game that has a name
    // Whoever gives up an attempt has won what it has reached. Finishing it shows the result.
    virtual bool HasStarsToKeep() const { return false; }
    virtual void FinishAttempt() {}
    virtual PlayerDisconnectResolution OnPlayerDisconnect(bool currentPlayerWasWaiting, int opponentExits) {
        return {};
    }
    virtual int totalScore() const { return 0; }
    virtual int MaxScoreForPlayer(int seat) const { return -1; } // not known
    virtual void Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> challenge);
    virtual void SetUpGame(int startingPlayer) {}
    virtual void StartGame() {}
    virtual void OnCollision(KoruPhysics::Collision& collision) {}
    virtual void OnShotComplete() {}
    virtual void OnPlayerHitBall(PoolPlayerBase& player, const HitBallParams& hitParams) {}
    virtual void ContinueFromShot(ContinueFromPointOption option, PositionBoundsType positionType) {}
    virtual void SyncWithRemote(const MGameScoreSync& scoreSync) {}
    virtual void OnTimeout() {}
    virtual void OnPutBallsBack() {}
    // The balls that may be hit first, now or after this shot.
    virtual void FillAvailableBalls(PoolBalls& balls, HitInfo& hit);
    virtual void FillAvailableBalls(PoolBalls& balls, HitInfo& hit, PoolPlayerBase* activePlayer);
    virtual void FillNextAvailableBalls(PoolBalls& balls, HitInfo& hit, PoolPlayerBase* activePlayer);
    virtual void FillAvailableBalls(PoolBalls& balls);
    virtual std::shared_ptr<KoruISerializableObject> CreateWinState(PoolPlayerBase& winner) {
        return nullptr;
    }
    virtual void OnStateChanged(SnookerState& state) {}
    virtual void OnStateChanged(StateSerializerBase& state) {}
    virtual int GetScore() const { return 0; }
    virtual void OnLeave() {}
    virtual void OnTrickshot(const std::vector<TrickShotResult>& results) {}
    // Playback has come to them; it is known what the shot will bring.
    virtual void OnShown(const HitInfo::Events& events, const SimResult& outcome) {}
    virtual void OnLegalBallPot(KoruPhysics::PhysicsBody& pocketBody) {}
    virtual void ReplayWholeGame() {} // its shots go on behind the result
    virtual void OnReRack(const ReRackParametersBase& parameters) {}
    virtual int GetRewindsLeft() const { return 0; }
    virtual int replaysUsed() const { return 0; }
    virtual int GetReplaysLeft() const { return 0; }
    virtual int GetCueBallsLeft() const { return 0; }
    virtual int GetActivePlayerBreakBallsNum() const { return 0; }
    virtual int GetOtherPlayerBreakBallsNum(int seat) const { return 0; }

private:
    int activeSeat = 0;
    bool controlsCamera = false;
};

// A mode that can be told who has won.
class WinnableGameType {
public:
    virtual ~WinnableGameType() = default;
    virtual void OnGameWon(bool isPlayerWinner) = 0; // seat 0
};
