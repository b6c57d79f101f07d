#pragma once

#include "frames/Referee.h"
#include "play/MatchRecorder.h"

#include <functional>
#include <map>
#include <string>

// Sits beside a match and writes down how the frame goes. After each shot it compares the table, the score
// and whose turn it is with what a referee says.
class FrameWitness : public MatchRecorder {
public:
    FrameWitness(OfferedGame game, bool isOfficial) : game(game), referee(Referee::For(game, isOfficial)) {}

    int shots = 0;
    std::map<std::string, int> fouls; // by name
    std::array<int, 2> points() const { return referee->points; }
    int longestBreak = 0;
    std::vector<std::string> problems;

    // A finished shot, whose book is still open, and whether its player stays at the table.
    using OnShot = std::function<void(PoolMatch& match, bool playsOn)>;
    OnShot onShot;

    void OnPlayerStartTurn(PoolPlayerBase& player, PoolMatch& match, const StartTurnParams& turn) override;
    void OnPlayerHitBall(PoolMatch& match, const HitBallParams&) override;
    void OnTurnComplete(PoolMatch& match) override;
    void OnFrameWon(int seat, const PoolMatch& match);

    void Report(const std::string& problem);

private:
    void SeeShot(PoolMatch& match);
    void Expect(int seat, std::vector<PoolBallType> balls);
    void CheckScore(const PoolMatch& match);
    void CheckPlaces(const PoolMatch& match);

    const OfferedGame game;
    const std::unique_ptr<Referee> referee;
    SeenShot shot;                                  // as it began, then as it went
    bool isTurn = false, isStruck = false;          // of the present turn
    int run = 0;                                    // points of this visit
    int nextSeat = -1;                              // none before the first turn
    std::vector<PoolBallType> nextTable, lastTable; // to come, and before the last strike
};
