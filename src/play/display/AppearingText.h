/*
 * Base for showing a text, timed or lasting; unless overridden, its calls do nothing.
 */
#pragma once

#include <string>

namespace MatchDisplay {

class AppearingText {
public:
    virtual ~AppearingText() = default;
    virtual void Show(const std::string&, float seconds) {}
    virtual void ShowPermanent(const std::string&) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
