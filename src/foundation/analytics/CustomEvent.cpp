#include "foundation/analytics/CustomEvent.h"

#include "base/Log.h"
#include "base/NumberText.h"
#include "engine/core/GameClock.h"
#include "engine/platform/Device.h"
#include "engine/text/Dates.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "records/KoruUID.h"

#include <algorithm>

namespace {

template<class T> void SetPair(CustomEvent::Pairs<T>& pairs, const std::string& key, std::optional<T> value) {
    const auto known = std::ranges::find(pairs, key, &std::pair<std::string, std::optional<T>>::first);
    if (known != pairs.end())
        known->second = std::move(value);
    else
        pairs.emplace_back(key, std::move(value));
}

std::string Quoted(const std::string& text) {
    return '"' + KoruFormat::JavaScriptStringEncode(text, false) + '"';
}
std::string Written(const std::string& value) { return Quoted(value); }
std::string Written(double value) { return NumberText(value); }

// Empty without a single value.
template<class T>
std::string Section(const char* name, const char* missing, const CustomEvent::Pairs<T>& pairs) {
    if (pairs.empty()) return {};
    std::string text;
    for (const auto& [key, value] : pairs) {
        if (!value) {
            Log::Error(missing + key);
            continue;
        }
        if (!text.empty()) text += ',';
        text += Quoted(key) + ':' + Written(*value);
    }
    return std::string("\"") + name + "\":{" + text + '}';
}

} // namespace

CustomEvent::CustomEvent(const std::string& eventType) {
    AddAttribute("event_type", eventType);
    AddBasicAttributes();
}

void CustomEvent::AddBasicAttributes() {
    AddAttribute("application_version_code", GameVersion());
    AddAttribute("client_id", KoruUIDPrivate().InstallId().value_or(""));
    AddAttribute("event_timestamp", Text::Date(GameClock::Current().UtcNow(), "yyyy-MM-dd HH:mm:ss"));
    AddAttribute("device_platform_name", Device::Current().Platform());
    AddAttribute("application_id", ConfigBase::instance()->appName);
}

void CustomEvent::AddAttribute(const std::string& name, const std::string& attribute) {
    if (!attribute.empty()) SetPair(attributeDictionary, name, std::optional(attribute));
}

void CustomEvent::AddMetric(const std::string& name, double value) {
    SetPair(metricDictionary, name, std::optional(value));
}

std::string CustomEvent::SerializeToJSON() const {
    const std::string attributes = Section("attributes", "attribute key is null ", attributeDictionary);
    const std::string metrics = Section("metrics", "metric key is null ", metricDictionary);
    return '{' + attributes + (attributes.empty() || metrics.empty() ? "" : ",") + metrics + '}';
}

MonetizationEvent::MonetizationEvent(const Purchase& purchase) {
    AddAttribute("event_type", "_monetization.purchase");
    SetPair(metricDictionary, "ItemPrice", purchase.ItemPrice);
    SetPair(metricDictionary, "Quantity", purchase.Quantity);
    SetPair(attributeDictionary, "Currency", purchase.Currency);
    SetPair(attributeDictionary, "ItemPriceFormatted", purchase.ItemPriceFormatted);
    SetPair(attributeDictionary, "ProductId", purchase.ProductId);
    SetPair(attributeDictionary, "Store", purchase.Store);
    SetPair(attributeDictionary, "TransactionId", purchase.TransactionId);
}
