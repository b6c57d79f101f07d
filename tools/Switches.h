#pragma once

#include "engine/data/JsonRecord.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/switches/Optimize.h"

#include <algorithm>
#include <cstdlib>
#include <sstream>
#include <string>
#include <vector>

// "--with NAME,NAME=VALUE": switches of the experiments, or settings of Config.json, that are other than they
// ship. Without a value they are on.

inline bool ReadSwitches(const std::string& list, std::vector<std::string>& switches) {
    std::istringstream words(list);
    for (std::string name; std::getline(words, name, ',');)
        switches.push_back(name);
    return !switches.empty();
}

// For the running game, before it asks for any of them.
inline void TurnSwitches(const std::vector<std::string>& switches) {
    auto& known = KoruOptimize::ExperimentDefinitionAssetStore::instance()
                      ->experimentsDefinition.defaultProperties.properties;
    for (const std::string& each : switches) {
        const size_t end = std::min(each.find('='), each.size());
        const std::string name = each.substr(0, end);
        const std::string value = end == each.size() ? "true" : each.substr(end + 1);
        ReadRecord("{\"" + name + "\": " + value + "}", *ConfigBase::instance());
        std::erase_if(known, [&](const auto& property) { return property.name == name; });
        known.push_back({.name = name,
                         .intVal = std::atoi(value.c_str()),
                         .boolVal = value == "true",
                         .strVal = value,
                         .floatVal = std::strtof(value.c_str(), nullptr)});
    }
}
