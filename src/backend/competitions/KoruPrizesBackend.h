#pragma once

#include "foundation/core/BehaviourSingleton.h"
#include "foundation/records/Kept.h"
#include "foundation/requests/ServerRequest.h"
#include "records/models/career/Lead.h"
#include "social/LeaderboardsAdapter.h"

// Prizes of the weekly competition, from its end to the player's wallet. They are kept on this device before
// the server hears that it may forget them, and are paid once, whatever breaks in between.
class KoruPrizesBackend : public BehaviourSingleton<KoruPrizesBackend> {
public:
    // Once for each finished competition, when its prizes are safely here.
    Event<const LeaderboardsAdapter&> onCompFinished;
    Event<> onRefreshed; // an answer came, whatever it says

    // Goes on with what is to be done next: ask, or tell the server that the prizes are here. `sR` is the
    // displayed rating, `country` its name in lower case.
    void CheckPrizes(int sR, const std::string& country);
    void RefreshWinnings(int sR, const std::string& country);

    std::optional<LeaderboardsAdapter> GetPrizesIfCompFinished() const; // ready to be shown and paid
    void ApplyWinnings(const LeaderboardsAdapter& winnings);

    bool HasActiveCompTimestamp() const; // it is known when the running competition ends
    TimeSpan TimeToCompEnd() const;      // 0 while it is not

private:
    void OnFrame(float seconds) override;
    void SaveWinnings(const ServerRequest& request);
    void SendAckPrize();
    bool HoldsWinnings() const { return winningsModel->winningsLead || winningsModel->combWinningsLead; }

    Kept<ProtoModels::WinningsDAO> winningsModel{"winningsDao.bytes"};
    bool notificationSent = false, isAcknowledging = false;
    std::optional<Ticks> cachedCompEnd; // local time
    int cachedSR = -1;
    std::string cachedCountry;
};
