#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

// One record for the statistics, built in memory and written as a line of JSON. Keys stay in the order in
// which they were first set.
class CustomEvent {
public:
    template<class T> using Pairs = std::vector<std::pair<std::string, std::optional<T>>>;
    Pairs<std::string> attributeDictionary;
    Pairs<double> metricDictionary;

    CustomEvent() { AddBasicAttributes(); }
    explicit CustomEvent(const std::string& eventType);

    void AddAttribute(const std::string& name, const std::string& attribute); // nothing for an empty one
    void AddMetric(const std::string& name, double value);
    std::string SerializeToJSON() const;

private:
    void AddBasicAttributes(); // version, installation, time, platform
};

// A purchase. What is not known of it is left out of the line, and the log says so.
class MonetizationEvent : public CustomEvent {
public:
    struct Purchase {
        std::optional<double> ItemPrice, Quantity;
        std::optional<std::string> Currency, ItemPriceFormatted, ProductId, Store, TransactionId;
    };
    explicit MonetizationEvent(const Purchase& purchase);
};
