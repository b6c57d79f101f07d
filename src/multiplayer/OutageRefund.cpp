#include "multiplayer/OutageRefund.h"

#include "foundation/core/KoruFormat.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/KoruNetworkRelay.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/PoolMatch.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/BrisaDialog.h"

#include <algorithm>
#include <utility>

DESCRIBED(OutageRefund)

namespace {

KoruPlayerSettings& PlayerOfRooms() { return *KoruPlayerSettings::instance(); }

template<class Call> void ForEachRunOfWins(Call call) {
    for (const GameAchievementBase& feat : GameAchievementsConfig::instance()->achievements)
        if (feat.kind == GameAchievementBase::Kind::WinStreak) call(feat);
}

} // namespace

int OutageRefund::WinsInRow() {
    int most = 0;
    ForEachRunOfWins([&](const auto& run) { most = std::max(most, run.numStepsCompleted()); });
    return most;
}

void OutageRefund::OnStarted() {
    if (!PlayerOfRooms().roomDataBackend().brokenOff.empty()) Ask();
}

void OutageRefund::Remember(const BrokenOffMatch& match) {
    PlayerOfRooms().model.Change(PlayerOfRooms().roomDataBackend(),
                                 [&](auto& rooms) { rooms.brokenOff.AddNew() = match; });
    // Who closes the game in his match would wait for the line. The next start asks.
    if (!Application::Current().IsQuitting()) Ask();
}

void OutageRefund::Ask() {
    if (!asking.IsRunning()) asking = Start(AskService());
}

// Over a line of its own: the game's may lead into a lobby meanwhile.
Routine OutageRefund::AskService() {
    constexpr float pause = 10, farewell = 3; // seconds
    const auto service = KoruNetworkRelay::FindService();
    int64_t begunAt = 0;
    while (begunAt == 0) {
        service->Connect({}, 0);
        while (service->CurrentState() == RealtimeService::State::Connecting) {
            co_await NextFrame();
            service->Dispatch();
        }
        begunAt = service->BegunAt();
        service->Disconnect();
        if (begunAt == 0) co_await RealSeconds(pause);
    }
    if (const int64_t coins = Settle(begunAt); coins > 0) Start(TellBetweenMatches(coins));
    co_await RealSeconds(farewell); // so that nobody waits for the line to end
}

int64_t OutageRefund::Settle(int64_t serviceNow) {
    KoruPlayerSettings& player = PlayerOfRooms();
    BrokenOffMatch sum;
    bool wasServiceGone = false;
    for (const auto& match : player.roomDataBackend().brokenOff) {
        if (match->service == 0 || match->service == serviceNow) continue; // it was his line alone
        wasServiceGone = true;
        sum.fee += match->fee;
        sum.rating += match->rating;
        sum.winsInRow += match->winsInRow;
    }
    player.model.Note(player.roomDataBackend(), [](auto& rooms) { rooms.brokenOff.MakeAbsent(); });
    if (!wasServiceGone) return 0;
    player.walletManager->AddCurrency(MultiplayerRooms::instance()->multiplayerCurrencyType, sum.fee);
    player.model.Change([&](auto& record) { record.eloRating += sum.rating; });
    ForEachRunOfWins([&](const auto& run) { run.AddSteps(sum.winsInRow); });
    return sum.fee;
}

Routine OutageRefund::TellBetweenMatches(int64_t coins) {
    const auto isBusy = [this] {
        const auto* match = GetScene().Find<PoolMatch>();
        const auto* dialog = BrisaDialog::instance();
        return (match && !match->gameDone) || (dialog && dialog->dialogSceneObject->IsActive());
    };
    while (isBusy())
        co_await RealSeconds(1);
    if (BrisaDialog* dialog = BrisaDialog::instance())
        dialog->Tell(
            L10N("the rooms were closed").ToTitle(),
            Loc::Format("Nobody could go on with your match, so it doesn't count. Your {0} coins are back.",
                        KoruFormat::FormatPriceLong(coins)));
}
