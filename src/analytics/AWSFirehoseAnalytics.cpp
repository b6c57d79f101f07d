#include "analytics/AWSFirehoseAnalytics.h"

#include "analytics/StatisticsStream.h"
#include "base/Guid.h"
#include "career/PlayerCareerStages.h"
#include "engine/core/GameClock.h"
#include "engine/text/Dates.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/ServerAppSettings.h"
#include "foundation/switches/KoruAB.h"
#include "profile/KoruPlayerSettings.h"
#include "store/InAppPurchase.h"
#include "ui/navigation/NavigationManager.h"

#include <cstdlib>

DESCRIBED(AWSFirehoseAnalyticsConfig)
DESCRIBED(AWSFirehoseAnalytics)

std::unique_ptr<RecordStream> AWSFirehoseAnalyticsConfig::MakeStream() const {
    const char* other = std::getenv("POOL_STATISTICS");
    const std::string url = other && *other ? other : address;
    if (url.empty() || kinesisFirehoseStreamName.empty()) return nullptr;
    return std::make_unique<StatisticsStream>(url, kinesisFirehoseStreamName);
}

void AWSFirehoseAnalytics::OnCreated() {
    auto stream = AWSFirehoseAnalyticsConfig::instance()->MakeStream();
    if (!stream) return;
    queue = std::make_unique<RecordQueue>(std::move(stream));
    events = std::make_unique<EventRecords>(*this);
    layers = NavigationManager::onLayerBecomeActive->Subscribe([this] { OnLayerChange(); });
    BeginSession();
}

// The record of its beginning still carries the number of the session before.
void AWSFirehoseAnalytics::BeginSession() {
    sessionID = NewGuid();
    RecordEvent(CreateEvent("session_start"));
    queue->SetSessionNum(queue->SessionNum() + 1);
}

void AWSFirehoseAnalytics::RecordEvent(const CustomEvent& event) {
    if (queue) queue->RecordEvent(event);
}

CustomEvent AWSFirehoseAnalytics::CreateEvent(const std::string& eventName) {
    CustomEvent event(eventName);
    AddBaseAttributesToEvent(event);
    return event;
}

void AWSFirehoseAnalytics::AddBaseAttributesToEvent(CustomEvent& event) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const PlayerCareerStages& career = *PlayerCareerStages::instance();
    event.AddAttribute("player_version", std::to_string(player.Model().version));
    event.AddMetric("install_timestamp",
                    static_cast<double>(KoruFormat::UnixTimestamp(player.Model().creationTime)));
    event.AddMetric("total_stars", career.totalStarsCollected());
    event.AddMetric("stages_passed", career.totalStagesPassed());
    event.AddMetric("multiplayer_games_played", player.MultiplayerGamesPlayed());
    event.AddAttribute("session_id", sessionID);
    event.AddMetric("session_num", queue ? queue->SessionNum() : 0);

    const auto& purchases = player.GetPurchases();
    float spent = 0;
    for (const auto& purchase : purchases)
        if (const InAppObject* product =
                InAppPurchase::instance()->GetItemForProductId(purchase->productId.value_or("")))
            spent += static_cast<float>(product->cost) / 100;
    event.AddMetric("total_iap_num", static_cast<double>(purchases.size()));
    event.AddMetric("total_iap_spent", spent);

    for (const KoruOptimize::Experiment* experiment : KoruAB::GetActiveExperiments()) {
        if (experiment->customDimensionToMark.empty()) continue;
        const auto* variation =
            experiment->GetActiveVariation(KoruAB::instance()->optimize.GetUserBucket(*experiment));
        event.AddAttribute(experiment->customDimensionToMark,
                           experiment->name + "-" + (variation ? variation->name : ""));
    }
    if (const ServerAppSettings* settings = ServerAppSettings::instance())
        for (const auto* group : settings->GetAllPositionGroups())
            if (const auto variant = group->GetVariant(); variant && !variant->group.value_or("").empty())
                event.AddAttribute(*variant->group, variant->type.value_or("") + "-" +
                                                        variant->index.value_or("") + "-" +
                                                        variant->name.value_or(""));
}

// ---- When the player is here ----

void AWSFirehoseAnalytics::OnLookAway(bool isAway, const std::string& eventName) {
    if (!queue) return;
    const Ticks now = GameClock::Current().UtcNow();
    if (!isAway &&
        (!awaySince || TimeSpan{now - *awaySince}.TotalSeconds() > maxPauseBetweenSameSessionSeconds)) {
        awaySince = now; // a window that comes back tells of it twice
        return BeginSession();
    }
    RecordEvent(CreateEvent(eventName));
    if (isAway) awaySince = now;
}

void AWSFirehoseAnalytics::OnApplicationQuit() {
    if (queue) RecordEvent(CreateEvent("application_quit"));
}

void AWSFirehoseAnalytics::OnLayerChange() {
    const NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    if (!top || top->name.empty()) return;
    CustomEvent event = CreateEvent("layer_change");
    event.AddAttribute("item_id", top->name);
    RecordEvent(event);
}
