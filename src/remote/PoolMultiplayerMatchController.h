#pragma once

#include "multiplayer/TurnMessages.h"
#include "remote/MultiplayerMatch.h"

#include <deque>
#include <functional>
#include <variant>

// A match with somebody whose game is too old to find turns in the room: the two tell each other everything
// by messages. Both agree on a turn before it begins; then comes the strike, which both play, and what the
// striker's rules made of it. Ours must come to the same.
class PoolMultiplayerMatchController : public MultiplayerMatch {
public:
    FIELDS(PoolMultiplayerMatchController, MultiplayerMatch)

    void Init(PoolStarter& poolStarter, PoolGameType& poolGameType) override;
    using MultiplayerMatch::StartTurn;
    void StartTurn(const StartTurnParams& turnParams) override;
    void PlayerHit(PoolPlayerBase& player, const HitBallParams& hitParams) override;
    bool CanJudgeShot() const override;
    using MultiplayerMatch::OnContinueFromPoint;
    void OnContinueFromPoint(ContinueFromPointOption option, PositionBoundsType positionType) override;
    void OnCueChanged(const PoolCueDefinition& cue) override;
    void OnDisconnect() override;
    void OnReconnect() override;

protected:
    void OnFrame(float seconds) override;
    void Deserialize(int type, KoruNetwork& network) override;
    DisconnectHandlerBase& AddDisconnectHandler(KoruNetworkRelay& relay) override;
    void Publish(MatchTurn::Kind kind, const HitBallParams& hit) override;
    std::optional<MatchTurn> FindTurn() override;
    void SendAim() override;
    bool IsOpponentToAct() const override;
    bool IsWaitingForWord() const override;
    bool HasMissedEnd() const override;

private:
    using Message = std::function<void(KoruNetwork&)>;

    void Tell(Message message);
    void Repeat();
    void Begin();
    void Greet();
    void AgreeOnTurn();
    void BeginTurn();
    bool IsHisShot() const;
    bool IsResultHeard() const;
    MGameScoreSync Result(ContinueFromPointOption option, PositionBoundsType positionType) const;
    bool IsSameHere(const MGameScoreSync& told, const MGameScoreSync& seen) const;
    void End(ContinueFromPointOption option);
    bool IsEndHeard() const;
    void HearReconnect(const MGameScoreSync& told);

    Subscription messages; // heard as they come: what is said after an absence fills the network's buffer
    bool hasHeardGreeting = false, isStarted = false;
    double greetedAt = -100;
    std::optional<StartTurnParams> comingTurn; // once both have agreed

    // What he has said and we have not come to yet, and the last of each kind: it may come again.
    std::deque<std::variant<MStartTurn, MHitBall, MGameScoreSync>> heard;
    std::optional<MHitBall> lastStrike;
    std::optional<MGameScoreSync> lastResult;

    std::vector<Message> unanswered; // since he spoke last: may be lost with the line
    double toldAt = 0;
    std::optional<ContinueFromPointOption> ending; // of the frame, once he must have heard of it
    bool hasBeenAway = false;                      // we, since both were here
    MRemotePosInfo sentAim;
};
