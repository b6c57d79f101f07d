#pragma once

#include <string>

namespace MatchDisplay {

class FoulMessageWidget {
public:
    virtual ~FoulMessageWidget() = default;
    virtual void SetFoulLabel(const std::string&) {}
    virtual void SetDescriptionLabel(const std::string&) {}
    virtual void Play() {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
