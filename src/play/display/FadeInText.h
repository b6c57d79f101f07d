#pragma once

namespace MatchDisplay {

// Tells that play waits for the network.
class FadeInText {
public:
    virtual ~FadeInText() = default;
    virtual void Show() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
