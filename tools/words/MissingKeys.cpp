#include "words/MissingKeys.h"

#include "foundation/core/KoruFormat.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>
#include <cstdio>

void MissingKeysDB::ReportKeyUse(std::string_view key, bool isMissing) {
    const std::string escaped = KoruFormat::JavaScriptStringEncode(std::string(key), false);
    auto stats = std::ranges::find(keyStatsList, escaped, &KeyStats::key);
    if (stats == keyStatsList.end()) stats = keyStatsList.insert(stats, {.key = escaped});
    stats->isMissing = isMissing;
    stats->timesAskedFor++;
    const std::string screen = CurrentScreenName();
    auto access = std::ranges::find(stats->accessRecord, screen, &AccessRecord::screenName);
    if (access == stats->accessRecord.end()) access = stats->accessRecord.insert(access, {screen});
    access->timesAskedFor++;
}

std::string MissingKeysDB::CurrentScreenName() {
    const NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    return top ? top->name : "Unknown";
}

void MissingKeysDB::SortBasedOnFrequencyOfUse() {
    std::ranges::stable_sort(keyStatsList, {}, &KeyStats::timesAskedFor);
}

std::string MissingKeysDB::Export() const {
    std::string text;
    for (const KeyStats& stats : keyStatsList) {
        char count[16];
        std::snprintf(count, sizeof count, "%6d ", stats.timesAskedFor);
        text += count + std::string(stats.isMissing ? "missing  " : "known    ") + stats.key + "\n";
        for (const AccessRecord& access : stats.accessRecord)
            text +=
                "                  " + access.screenName + " " + std::to_string(access.timesAskedFor) + "\n";
    }
    return text;
}
