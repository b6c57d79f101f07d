#pragma once

#include <string>

namespace MatchDisplay {

class InGameAvatar {
public:
    virtual ~InGameAvatar() = default;
    virtual void Init(const std::string& spriteName) {}
    virtual void SetActive(bool) {}
    virtual void ShowMessage(const std::string&, float duration) {}
};

} // namespace MatchDisplay
