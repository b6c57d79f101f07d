/*
 * Counts steps towards a feat and turns a full count into a completion. The feat itself stays
 * const: what changes is the entry of the same name in the player's record, made on the first
 * write, while reading an absent entry gives 0. AddSteps either stores the steps or hands over to
 * Complete. Both end in Send, which reads the current values back from the record and so must come
 * after the change.
 */
#include "profile/GameAchievementBase.h"

#include "foundation/analytics/Analytics.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

namespace {

const ProtoModels::AchivementDAO* Find(const ProtoModels::PlayerModel& player, const std::string& name) {
    if (!player.achievements) return nullptr;
    const auto& all = player.achievements->achivements;
    const auto found = std::ranges::find_if(all, [&](const auto& record) { return record->name == name; });
    return found == all.end() ? nullptr : found->get();
}

template<class Edit> void ChangeRecord(const std::string& name, Edit edit) {
    KoruPlayerSettings::instance()->model.Change([&](ProtoModels::PlayerModel& player) {
        if (!player.achievements) player.achievements = std::make_shared<ProtoModels::AchivementsDAO>();
        // Made inside the same change, so the loop below has an entry to edit even on the first
        // write.
        if (!Find(player, name)) player.achievements->achivements.AddNew().name = name;
        for (const auto& record : player.achievements->achivements)
            if (record->name == name) return edit(*record);
    });
}

} // namespace

int GameAchievementBase::numberOfTimesCompleted() const {
    const auto* record = Find(KoruPlayerSettings::instance()->Model(), name);
    return record ? record->numTimesCompleted : 0;
}

int GameAchievementBase::numStepsCompleted() const {
    const auto* record = Find(KoruPlayerSettings::instance()->Model(), name);
    return record ? record->numStepsCompleted : 0;
}

int GameAchievementBase::NeedAfter(int timesCompleted) const {
    if (levelDefinitions.empty()) return 0;
    const int last = static_cast<int>(levelDefinitions.size()) - 1;
    // With {3, 5, 10} the first completion takes 3 steps, the second 5, and each later one 10.
    return levelDefinitions[static_cast<size_t>(std::clamp(timesCompleted, 0, last))];
}

void GameAchievementBase::AddSteps(int steps) const {
    if (steps <= 0) return;
    const int before = numStepsCompleted();
    // With 2 steps done and 5 needed, adding 4 completes the feat once and leaves 0 steps, not 1.
    if (before + steps >= numberNeedToComplete()) return Complete();
    ChangeRecord(name, [&](auto& record) { record.numStepsCompleted += steps; });
    Send(before, numberOfTimesCompleted());
}

void GameAchievementBase::StartAgain() const {
    // A count already at 0 causes no write and no new entry.
    if (numStepsCompleted() > 0) ChangeRecord(name, [](auto& record) { record.numStepsCompleted = 0; });
}

void GameAchievementBase::Complete() const {
    ChangeRecord(name, [](auto& record) {
        record.numTimesCompleted++;
        record.numStepsCompleted = 0;
    });
    Analytics::AchievementCompleteEvent(this).Send();
    // The record already holds the raised count, so one is taken off to get the earlier one.
    Send(0, numberOfTimesCompleted() - 1);
}

void GameAchievementBase::Send(int progressBefore, int timesBefore) const {
    AchievementChangedMessage message;
    message.achievement = this;
    message.prevProgress = progressBefore;
    message.curProgress = numStepsCompleted();
    message.prevTimesComplete = timesBefore;
    message.curTimesComplete = numberOfTimesCompleted();
    KoruNotificationCenter::instance()->BroadcastEvent(message);
}
