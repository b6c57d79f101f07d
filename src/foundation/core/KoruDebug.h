#pragma once

#include "base/Clock.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/text/Format.h"

#include <string>

// Log lines for developers: written only when the configuration's debug switch is on.
class KoruDebug {
public:
    static void Log(const Text::Argument& value) { DebugLog(value); }
    static void DebugLog(const Text::Argument& value); // text or a number

    struct TimeDebug {
        Ticks ticks;
        std::string name;
        void Report() const { EndTime(*this); }
    };
    static TimeDebug StartTime(std::string name);
    static void EndTime(const TimeDebug& started); // always written, in tenths of a millisecond
};

// Shows its object to developers only.
class DebugOnlyActive : public Component {
public:
    FIELDS(DebugOnlyActive, Component)

private:
    void OnCreated() override;
};
