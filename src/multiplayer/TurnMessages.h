#pragma once

#include "base/Quaternion.h"
#include "play/PoolBallType.h"
#include "play/shots/HitBallParams.h"
#include "play/turns/StartTurnParams.h"

#include <string>
#include <vector>

class KoruNetwork;

// What two players tell each other of their turns when one of their games is too old to find them in the
// room. Fields that came later stand behind a version number.

// Where he aims.
struct MRemotePosInfo {
    float aimAngle = 0;
    Vector3 cueBallPos;
    Quaternion cueBallOrientation;
    Vector3 cuePos;
    Quaternion cueRot;
    Vector3 spin;
    float power = 0;

    bool operator==(const MRemotePosInfo&) const = default;
    void Send(KoruNetwork& network) const;
    static MRemotePosInfo Read(KoruNetwork& network);
};

// A strike. It brings no steps: both devices roll it in those of the world.
struct MHitBall {
    Vector3 cueBallPosition;
    Quaternion cueBallRotation;
    Vector3 newVelocity, newAngularVelocity;
    int version = 0, timesSent = 0;

    static MHitBall Of(const HitBallParams& hit);
    HitBallParams ToHit() const;
    bool IsSameStrike(const MHitBall& other) const;
    void Send(KoruNetwork& network); // each time counts
    static MHitBall Read(KoruNetwork& network);
};

struct MBallState {
    bool isInGame = false;
    Vector3 position;
    Quaternion rotation;

    bool operator==(const MBallState& other) const { // however it is turned
        return isInGame == other.isInGame && position == other.position;
    }
};

// The table after a shot, and what the striker's rules made of it. Seats are the reader's: he is number 0.
struct MGameScoreSync {
    int activePlayerTag = 0;
    std::vector<MBallState> boardState; // in the order of the match's balls
    int playerThatHitBallTag = -1;
    int currentPlayerHits = 0;
    bool hasP1ChosenHitType = false;
    int player1PotType = 0;
    bool hasP2ChosenHitType = false;
    int player2PotType = 0;
    int continueOption = 0; // a ContinueFromPointOption
    bool currentHitIsFoul = false, isBreakShot = false;
    int player1Score = 0, player2Score = 0;
    int version = 1;
    int boundsType = 0; // a PositionBoundsType

    bool operator==(const MGameScoreSync&) const = default;
    void InitBallList(const PoolBalls& balls);
    MGameScoreSync ForOpponent() const; // the same, as he sees it
    void Send(KoruNetwork& network, bool isReconnect) const;
    static MGameScoreSync Read(KoruNetwork& network);
};

// "It is my turn, and this is how it begins."
struct MStartTurn {
    std::string cueName;
    float maxObjectBallLineLength = 0, maxCueBallLineLength = 0;
    StartTurnParams startTurnParams;

    void Send(KoruNetwork& network) const;
    static MStartTurn Read(KoruNetwork& network);
};

// "I see." Only then it begins.
struct MStartTurnReceived {
    StartTurnParams startTurnParams;

    void Send(KoruNetwork& network) const;
};

struct MCueChaged {
    std::string cueName;
    float aimLineLength = 0;

    void Send(KoruNetwork& network) const;
    static MCueChaged Read(KoruNetwork& network);
};
