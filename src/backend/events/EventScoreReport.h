#pragma once

#include "engine/core/Event.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/requests/EventRequests.h"
#include "play/stages/ChallengeScore.h"

#include <memory>

class OnlineEvent;
namespace KoruMatchRec {
class RecMatch;
}

// Brings a score to the event's leaderboard, and the recording after it when it placed. A screen shows
// `state` and `message`, and offers to try again after a failure.
class EventScoreReport : public std::enable_shared_from_this<EventScoreReport> {
public:
    enum class State { NotSent, Sending, SendingFailed, Uploading, UploadFailed, Done };
    friend ENUM_NAMES(State, NotSent, Sending, SendingFailed, Uploading, UploadFailed, Done);

    EventScoreReport(std::shared_ptr<OnlineEvent> event, ChallengeScore score,
                     const KoruMatchRec::RecMatch* recorder);

    // NotSent: the player has done better before.
    State state = State::NotSent;
    L10NString message;
    bool hasUploaded = false; // others can watch it now
    Event<> onChange;

    void Send();
    void Retry(); // what failed

private:
    void Judge(const ProtoModels::UpdateLeadResponse& answer);
    void Placed(const ProtoModels::UpdateLeadResponse::LeaderboardUpdate& update);
    void UploadReplay();
    void Change(State next, L10NString text = {}); // without a text the old one stays

    // The event owns the report of its latest match.
    const std::weak_ptr<OnlineEvent> event;
    const ChallengeScore score;
    const std::shared_ptr<KoruMatchRec::RecMatch> recording; // the recorder may write the next match already
};
