#pragma once

#include "play/MatchRecorder.h"
#include "records/models/match/RecMatch.h"

#include <memory>
#include <string>
#include <string_view>

class PoolGameParams;
struct Challenge;

namespace KoruPhysics {
class PhysicsBody;
}

namespace KoruMatchRec {

using RecPlayerBreak = ProtoModels::Snooker::RecMatch::RecPlayerBreak;
using RecPlayerTurn = ProtoModels::Snooker::RecMatch::RecPlayerTurn;
using PlayerActions = ProtoModels::Snooker::RecMatch::PlayerActions;

// Writes a match down: the table at the start of every turn, the strike, what was potted and, if wanted, how
// the player aimed. Balls are not recorded, for the same strike moves them again. Hand one to
// PoolGameParams::matchRecorder; what it writes is the record that is stored and sent.
class RecMatch : public MatchRecorder {
public:
    using Record = ProtoModels::Snooker::RecMatch;

    std::shared_ptr<Record> record = NewRecord();
    // The challenge that was played, if any. The record has no place for what stood on its table: whoever
    // loads one brings the challenge along.
    std::shared_ptr<Challenge> challenge;
    int startingTurn = 0;  // the shot that is shown first
    bool showsAim = false; // with how its player aimed, if that was written down

    // None when the text is no recording that could be played: it may come from anywhere.
    static std::shared_ptr<RecMatch> FromBase64(std::string_view text);
    static bool IsPlayable(const Record& record);
    std::string ToBase64() const;
    // Starts the match that shows the recorded one again.
    static std::shared_ptr<PoolGameParams> ReplayParams(std::shared_ptr<RecMatch> recorded);

    const RecPlayerBreak* GetLastBreak() const;
    RecPlayerTurn* GetLastTurn() const;
    static bool IsShotSuccess(const RecPlayerTurn& turn);
    int score() const;
    void ClearActions();
    void SetRanking(const ProtoModels::Lead::Leaderboard::Ranking* ranking); // shown with a replay

    void OnMatchStart(PoolMatch& match) override; // again when a challenge is retried
    void OnPlayerStartTurn(PoolPlayerBase& player, PoolMatch& match, const StartTurnParams& turn) override;
    void OnFramePassed(PoolMatch& match) override;
    void OnPlayerHitBall(PoolMatch& match, const HitBallParams& hitParams) override;
    void OnClearTurnBalls() override;
    void OnBallPot(const CollisionEvent& pot) override;
    void OnTurnComplete(PoolMatch& match) override;
    void ShowShotDifficulty(const std::string& text) override;

private:
    static std::shared_ptr<Record> NewRecord();
    float Now() const; // seconds since the match began
    void AddNewBalls(const PoolMatch& match);
    void SampleActions(PoolMatch& match, bool isForced);

    float lastTimeSavedAction = 0;
};

} // namespace KoruMatchRec
