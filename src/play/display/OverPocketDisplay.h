#pragma once

#include "base/Vector.h"

#include <string>

class Camera;

namespace MatchDisplay {

// What comes of a pocket: stars, goals, or a few words.
class OverPocketDisplay {
public:
    virtual ~OverPocketDisplay() = default;
    // For words about a pot: every pocket has its own, so that two pots of one shot tell apart.
    virtual OverPocketDisplay& GetDisplayForPocket(Vector3 /*worldPosition*/) { return *this; }
    virtual void Show(Vector3 worldPosition, Camera*) {}
    virtual void ShowStars() {}
    virtual void ShowAchievements(int count, bool hasStars, const std::string& additionalLabel) {}
    virtual void ShowLabel(const std::string&) {}
    virtual void ShowTaskCompleted(const std::string& task) {}
    virtual void ShowTaskProgressed(const std::string& task, int achieved, int required) {}
    virtual void Clear() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
