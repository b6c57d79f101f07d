#pragma once

#include <string>

namespace MatchDisplay {

// Two lines for some seconds of real time.
class CentreGameMessage {
public:
    virtual ~CentreGameMessage() = default;
    virtual void Show(const std::string& mainText, const std::string& subtext, float seconds) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
