/*
 * Keeps the player's sessions in his record, and with them his purchases, his chosen cues and a
 * few answers worked out from these. StartSession resumes or adds the last entry of the session
 * list; EndSession and the two Increase methods then write to that last entry and do nothing while
 * the list is empty. Session times go through model.Note, while coins, levels, purchases and cues
 * go through model.Change. All session times are local clock ticks, and the grouping by day and
 * hour relies on that.
 */
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "profile/KoruPlayerSettings.h"
#include "records/KoruFileIO.h"

#include "engine/core/GameClock.h"

#include <algorithm>

namespace {
constexpr Ticks ticksPerDay = 24 * 3600 * ticksPerSecond;
constexpr Ticks longestBreak = 5 * 60 * ticksPerSecond;
constexpr std::ptrdiff_t mostSessions = 100;
// The remainder is the time since local midnight, and the division drops minutes: 14:59 gives 14.
int HourOf(Ticks time) { return static_cast<int>(time % ticksPerDay / (3600 * ticksPerSecond)); }
} // namespace

const RecordList<ProtoModels::PlayerModel::UsageData>& KoruPlayerSettings::usageDataList() {
    return model.Complete([](PlayerModel & player) -> auto& {
        player.usageDataList.Elements();
        return player.usageDataList;
    });
}

// When he plays is no progress, so another device need not take it over.
void KoruPlayerSettings::StartSession() {
    const Ticks now = GameClock::Current().LocalNow();
    model.Note(usageDataList(), [&](auto& sessions) {
        if (!sessions.empty()) {
            PlayerModel::UsageData& last = *sessions.back();
            // An exit at or after the start shows that the session was closed. Back less than five
            // minutes later, it goes on: out at 10:00 and back at 10:04 resumes it, back at 10:05
            // begins a new one. The old exit time stays until EndSession writes the next.
            if (last.lastTimeSessionExit >= last.timeSessionStart &&
                now - last.lastTimeSessionExit < longestBreak) {
                last.countTimesCameBack++;
                last.timeCameBack = now;
                return;
            }
        }
        sessions.AddNew().timeSessionStart = now;
        auto& all = sessions.Elements();
        // Drops the oldest entries from the front. With 101 entries the range ends one past the
        // beginning, so one goes; with 40 the minimum makes it empty. Without std::min a short
        // list would give an iterator before its beginning.
        all.erase(all.begin(), all.end() - std::min(std::ssize(all), mostSessions));
    });
}

void KoruPlayerSettings::EndSession() {
    // back() on an empty list is undefined, so an end without any session is ignored.
    if (usageDataList().empty()) return;
    // A resumed session gets its exit overwritten here, so one entry then spans the short breaks
    // as well.
    model.Note(*usageDataList().back(),
               [](auto& last) { last.lastTimeSessionExit = GameClock::Current().LocalNow(); });
}

void KoruPlayerSettings::IncreaseSessionCoins(int coinsAmount) {
    if (usageDataList().empty()) return;
    model.Change(*usageDataList().back(), [&](auto& last) { last.coinsUsed += coinsAmount; });
}

void KoruPlayerSettings::IncreaseSessionLevelsPassed(int levelsAmount) {
    if (usageDataList().empty()) return;
    model.Change(*usageDataList().back(), [&](auto& last) { last.levelsPassed += levelsAmount; });
}

// The first session of each day, sorted by date and time; the hour of the middle one.
int KoruPlayerSettings::commonHourWhenPlayerStartsPlaying() const {
    const auto& sessions = model->usageDataList;
    // Without any history the present hour is the answer; it also keeps the size below from
    // wrapping at zero.
    if (sessions.empty()) return HourOf(GameClock::Current().LocalNow());
    std::vector<Ticks> starts;
    for (const auto& session : sessions) {
        const Ticks start = session->timeSessionStart;
        // Whole division numbers the local days, so two starts match when they fall on the same
        // date, whatever the hour.
        const auto sameDay = [&](Ticks other) { return other / ticksPerDay == start / ticksPerDay; };
        if (std::ranges::none_of(starts, sameDay)) starts.push_back(start);
    }
    std::ranges::sort(starts);
    // Takes the lower middle: of four days, (4 - 1) / 2 picks index 1. The order is by date and
    // not by hour, so days begun at 9, 20, 10 and 21 o'clock give 20.
    return HourOf(starts[(starts.size() - 1) / 2]);
}

int KoruPlayerSettings::TotalGamesPlayed() const {
    return model->leagueGamesPlayed + model->arcadeGamesPlayed + MultiplayerMatchesPlayed();
}

bool KoruPlayerSettings::CanUseRate() const {
    return KoruSupportMenu::instance()->isNetworkConnected() && !model->playerRatedApp &&
           ConfigBase::instance()->canUseRate && TotalGamesPlayed() > 0;
}

const RecordList<ProtoModels::InAppPurchaseDAO>& KoruPlayerSettings::GetPurchases() {
    return model.Complete([](PlayerModel & player) -> auto& {
        player.purchases.Elements();
        return player.purchases;
    });
}

void KoruPlayerSettings::AddPurchase(std::shared_ptr<ProtoModels::InAppPurchaseDAO> purchase) {
    // A null entry must not get into the list, since the searches below dereference each one.
    if (!purchase) return;
    model.Change([&](PlayerModel& player) { player.purchases.Add(std::move(purchase)); });
    KoruFileIO::instance().Finish(); // paid with money: on the disk before the store hears that it arrived
}

int KoruPlayerSettings::CountInAppPurchasedItems(const std::string& productId) const {
    return static_cast<int>(std::ranges::count_if(
        model->purchases, [&](const auto& purchase) { return purchase->productId == productId; }));
}

// A purchase counts only if it has a receipt that is not empty, so an empty token matches nothing.
bool KoruPlayerSettings::IsPurchaseConsumed(const std::string& token) const {
    return std::ranges::any_of(model->purchases, [&](const auto& purchase) {
        return purchase->receipt && !purchase->receipt->empty() && purchase->receipt == token;
    });
}

void KoruPlayerSettings::SetSelectedPoolCueConfig(const std::string& name) {
    if (selectedPoolCueConfig() == name) return;
    model.Change([&](PlayerModel& player) { player.selectedPoolCueConfig = name; });
}

// A read that may write: an absent list is first stored as an empty one. The reference points into
// the record, so don't hold it across changes to the cues.
const std::vector<std::string>& KoruPlayerSettings::SelectedCueNames() {
    if (!model->selectedCues.IsPresent())
        model.Change([](PlayerModel& player) { player.selectedCues = emptyList; });
    return model.Complete([](PlayerModel & player) -> auto& { return player.selectedCues.Elements(); });
}

void KoruPlayerSettings::ClearSelectedCues() {
    model.Change([](PlayerModel& player) {
        // An absent list stays absent; only one that is there is emptied.
        if (player.selectedCues.IsPresent()) player.selectedCues = emptyList;
    });
}

void KoruPlayerSettings::AddCueToSelected(const std::string& cueName, int positionIndex) {
    // Cast to size_t, a negative position would become a huge index.
    if (positionIndex < 0) return;
    model.Change([&](PlayerModel& player) {
        auto& cues = player.selectedCues.Elements();
        const auto index = static_cast<size_t>(positionIndex);
        // Places skipped on the way are filled with empty names: with one cue in the list,
        // position 3 makes it four long and leaves 1 and 2 empty.
        if (index >= cues.size()) cues.resize(index + 1);
        cues[index] = cueName;
    });
}
