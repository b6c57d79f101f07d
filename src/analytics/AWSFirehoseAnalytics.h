#pragma once

#include "analytics/EventRecords.h"
#include "engine/core/Component.h"
#include "foundation/analytics/RecordQueue.h"
#include "foundation/core/AssetSingleton.h"

#include <memory>
#include <optional>
#include <string>

// Who collects the statistics. As shipped nobody does; then nothing is written down either.
class AWSFirehoseAnalyticsConfig : public AssetSingleton<AWSFirehoseAnalyticsConfig> {
public:
    std::string kinesisFirehoseStreamName;
    std::string address; // https; the variable POOL_STATISTICS takes its place
    FIELDS(AWSFirehoseAnalyticsConfig, DataAsset, kinesisFirehoseStreamName, address)

    // None without a stream and an address.
    std::unique_ptr<RecordStream> MakeStream() const;
};

// Sends statistics: what EventRecords hears, and when the game is opened, left and looked at. Stands in the
// scene from start to end.
class AWSFirehoseAnalytics : public Component {
public:
    double maxPauseBetweenSameSessionSeconds = 30; // who is away longer begins a new session
    FIELDS(AWSFirehoseAnalytics, Component, maxPauseBetweenSameSessionSeconds)

    CustomEvent CreateEvent(const std::string& eventName);
    void AddBaseAttributesToEvent(CustomEvent& event); // what every record tells of the player
    void RecordEvent(const CustomEvent& event);

protected:
    void OnCreated() override;
    void OnFrame(float seconds) override { queue ? queue->Consume(seconds) : void(); }
    void OnApplicationPause(bool isPaused) override {
        OnLookAway(isPaused, isPaused ? "application_pause_true" : "application_pause_false");
    }
    void OnApplicationFocus(bool hasFocus) override {
        OnLookAway(!hasFocus, hasFocus ? "application_focus_true" : "application_focus_false");
    }
    void OnApplicationQuit() override;

private:
    void BeginSession();
    void OnLookAway(bool isAway, const std::string& eventName);
    void OnLayerChange();

    std::unique_ptr<RecordQueue> queue;
    std::unique_ptr<EventRecords> events;
    std::string sessionID;
    std::optional<Ticks> awaySince;
    Subscription layers;
};
