#pragma once

#include "play/PlayerBreak.h"
#include "play/Rules.h"
#include "play/shots/CollisionEvent.h"
#include "play/shots/HitBallParams.h"
#include "play/turns/BoardState.h"
#include "play/turns/ContinueFromPointOption.h"
#include "play/turns/GameStateCommands.h"
#include "play/turns/StartTurnParams.h"

#include <array>
#include <memory>
#include <string>

class KoruISerializableObject;
class PoolGameType;
class PoolPlayerBase;

// The book of one shot: how the table stood, who struck and how, what happened, and what the rules made of
// it. A game type keeps one for the whole match; opponents that try out shots keep their own.
struct HitInfo {
    HitInfo() = default;
    HitInfo(const HitInfo&) = delete; // Clone copies what a copy may know
    HitInfo& operator=(const HitInfo&) = delete;

    Ref<PoolGameType> game;
    std::string id;
    int turnNumber = 0;

    // The turn.
    StartTurnParams startTurnParams;
    BoardState stateAtStart;
    PlayerBreak playerBreak; // of the player at the table
    float spentTime = 0, additionalTime = 0;
    bool inGame = false; // the player may still strike
    bool isTimeout = false;
    bool isFreeBall = false;
    bool isSnookered = false;
    bool isAnyBallOn = false;

    // The strike.
    Ref<PoolPlayerBase> playerThatHit;
    HitBallParams hitBallParams;
    Ref<PoolBall> internalCue; // when another ball than the cue ball was struck
    bool isMoving = false;

    // The verdict.
    bool isFoul = false;
    std::optional<FoulResolutionInfo> foulResInfo;
    std::vector<FoulRule*> affectedFoulRules;
    std::vector<GameWinRule*> affectedWinRules;
    int ballsPotted = 0;
    Ref<PoolPlayerBase> playerThatWon;
    ContinueFromPointOption continueFromPointOption = ContinueFromPointOption::ReBreak;

    // Who owns which group in eight-ball.
    int playerIndexThatHasStripes = -1; // -1 while the table is open
    bool didNominateBallTypeInThisTurn = false;

    // A miss that may be put back.
    BoardState stateMissed; // its score counts how often that was done
    PlayerBreak breakMissed;
    bool isReplayingMiss = false;
    std::shared_ptr<KoruISerializableObject> stateMissedData;

    // For matches that are synchronised, and for going back.
    BoardState stateNow;
    GameStateCommands commands;
    std::shared_ptr<KoruISerializableObject> creationState;
    std::array<int, 2> playerScores{};
    bool isPlayerScoreSet = false;

    void Init(PoolGameType& gameType);
    void NewId();
    // The position at the start, the break, the striker and the verdict; neither events nor turn and strike.
    std::shared_ptr<HitInfo> Clone() const;
    std::shared_ptr<HitInfo> CloneShot() const; // with turn, strike and events, for whoever shows it again

    PoolBall* cueBall() const;
    BallState* GetCueBallStateAtStart();

    bool isNominatedBallTypeDefined() const { return playerIndexThatHasStripes >= 0; }
    PoolBallType PoolBallGroupForPlayer(int seat) const;
    PoolBallType PoolBallGroupForPlayer(const PoolPlayerBase& player) const;
    void SetPlayerForBallType(PoolBallType ballType, int seat); // nothing unless it is one of the groups

    void SetPlayerScores(int score0, int score1);
    int GetPlayerScore(int seat) const;

    // Whoever simulates the shot writes it down, contact by contact. Events are reused after Clear.
    std::vector<std::unique_ptr<CollisionEvent>> events;
    CollisionEvent& BallHitBall(PoolBall& ball1, PoolBall& ball2, const KoruPhysics::Collision& collision);
    CollisionEvent& BallPotted(PoolBall& ball, KoruPhysics::PhysicsBody& pocketBody);
    CollisionEvent& BallHitSide(PoolBall& ball, KoruPhysics::PhysicsBody& cushionBody);
    std::unique_ptr<CollisionEvent> GetCollisionEvent();
    CollisionEvent& AddCollisionEvent(std::unique_ptr<CollisionEvent> event);
    void Clear();               // the events and what they counted, nothing else
    void Reserve(size_t count); // so that recording as many allocates nothing

    // In order of the events. All lists are one and the same: the next question overwrites the answer.
    using Events = std::vector<CollisionEvent*>;
    using Type = CollisionEvent::Type;
    const Events& GetEventsOfType(Type type, int startIndex, bool includeCueBall);
    const Events& GetEventsOfType(Type type, bool includeCueBall) {
        return GetEventsOfType(type, 0, includeCueBall);
    }
    const Events& GetEventsOfTypeInvolvingBall(Type type, const PoolBall* ball, bool includeCueBall);
    const Events& GetEventsInvolvingBall(const PoolBall* ball, bool includeCueBall);
    const Events& GetEventsBetweenTime(float startTime, float endTime); // the end itself excluded
    const Events& GetEventsOfTypeBetweenTime(Type type, float startTime, float endTime);
    const Events& GetEventsAfterTimeInvolvingBall(float startTime, const PoolBall* ball);
    const Events& GetEventsAfterTimeInvolvingBall(Type type, float startTime, const PoolBall* ball);
    CollisionEvent* GetFirstEventOfTypeInvolvingBall(Type type, const PoolBall* ball) const;
    int numCoushionsBeforeCueFirstHitObject() const; // none when the cue ball drops first

private:
    template<class Condition> const Events& Select(Condition&& condition);
    CollisionEvent& Record(Type type, PoolBall& ball);

    std::vector<std::unique_ptr<CollisionEvent>> eventPool;
    Events returnList;
};
