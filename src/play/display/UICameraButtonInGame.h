#pragma once

#include <string>

namespace MatchDisplay {

class UICameraButtonInGame {
public:
    virtual ~UICameraButtonInGame() = default;
    virtual void SetText(const std::string& nextView) {}
    virtual void SetActive(bool) {}
};

} // namespace MatchDisplay
