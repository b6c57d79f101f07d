#include "backend/competitions/KoruPrizesBackend.h"

#include "base/Random.h"
#include "foundation/requests/CompetitionRequests.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "records/KoruFileIO.h"

using PrizeProvider = KoruServerConstants::DataProvider;

void KoruPrizesBackend::CheckPrizes(int sR, const std::string& country) {
    if (HoldsWinnings()) {
        if (!winningsModel->ackReceived) SendAckPrize();
    } else if (!HasActiveCompTimestamp())
        RefreshWinnings(sR, country);
}

void KoruPrizesBackend::RefreshWinnings(int sR, const std::string& country) {
    cachedSR = sR;
    cachedCountry = country;
    std::shared_ptr<ServerRequest> request;
    if (KoruServerConstants::instance()->prizeLeaderboardType == PrizeProvider::Segmented)
        request = std::make_shared<GetPrizesRequestCombinationLead>(sR, country);
    else
        request = std::make_shared<GetPrizesRequest>(sR, country);
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(request,
                                                                 [self = Ref(this)](ServerRequest& done) {
                                                                     if (self) self->SaveWinnings(done);
                                                                 });
}

void KoruPrizesBackend::SaveWinnings(const ServerRequest& request) {
    onRefreshed();
    const auto lead = request.GetResponse<ProtoModels::Lead>();
    const auto combined = request.GetResponse<ProtoModels::CombinationLeads>();
    // Of two answers to the same question the first counts.
    if (request.status != ServerRequest::RequestStatus::Success || (!lead && !combined) || HoldsWinnings())
        return;

    const int64_t secondsToEnd = lead ? lead->compEndTimestamp : combined->compEndTimestamp;
    if (secondsToEnd > 0) {
        constexpr int64_t longest = 366 * 86400;
        const int spread = Chance::Stamps().Range(0, 120); // not all players ask in one second
        cachedCompEnd =
            KoruServerRequestsBackend::GetDateTimeCompEnd(std::min(secondsToEnd, longest) + spread);
        return;
    }
    winningsModel.Change([&](ProtoModels::WinningsDAO& model) {
        model.winningsLead = lead;
        model.combWinningsLead = combined;
        model.ackReceived = false;
    });
    SendAckPrize();
}

void KoruPrizesBackend::SendAckPrize() {
    if (isAcknowledging) return;
    isAcknowledging = true;
    const auto send = [](KoruPrizesBackend& self) -> Routine {
        // The server forgets them then, so they must be on the disk.
        co_await EndOfFrame{};
        if (!KoruFileIO::instance().Finish()) {
            self.isAcknowledging = false;
            co_return;
        }
        KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
            std::make_shared<AckPrizesRequest>(), [self = Ref(&self)](ServerRequest& request) {
                if (!self) return;
                self->isAcknowledging = false;
                const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
                if (answer && answer->success && self->HoldsWinnings())
                    self->winningsModel.Change([](auto& model) { model.ackReceived = true; });
            });
    };
    Start(send(*this));
}

void KoruPrizesBackend::OnFrame(float) {
    if (cachedCompEnd && !HasActiveCompTimestamp()) {
        cachedCompEnd.reset();
        CheckPrizes(cachedSR, cachedCountry);
    } else if (!notificationSent && !onCompFinished.IsEmpty()) {
        const auto winnings = GetPrizesIfCompFinished();
        if (!winnings) return;
        notificationSent = true;
        onCompFinished(*winnings);
    }
}

std::optional<LeaderboardsAdapter> KoruPrizesBackend::GetPrizesIfCompFinished() const {
    if (HasActiveCompTimestamp() || !winningsModel->ackReceived) return {};
    if (winningsModel->winningsLead) return LeaderboardsAdapter(*winningsModel->winningsLead);
    if (winningsModel->combWinningsLead) return LeaderboardsAdapter(*winningsModel->combWinningsLead);
    return {};
}

void KoruPrizesBackend::ApplyWinnings(const LeaderboardsAdapter& winnings) {
    if (!HoldsWinnings()) return; // paid before
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    for (const auto& leaderboard : winnings.leaderboards)
        if (const auto prize = leaderboard->winnings()) prize->Pay(wallet);
    winningsModel.Change([](auto& model) { model = {}; }); // in the same frame, so both or neither
    notificationSent = false;
}

bool KoruPrizesBackend::HasActiveCompTimestamp() const { return TimeToCompEnd().ticks > 0; }

TimeSpan KoruPrizesBackend::TimeToCompEnd() const {
    return {cachedCompEnd ? std::max<Ticks>(0, *cachedCompEnd - GameClock::Current().LocalNow()) : 0};
}
