#pragma once

#include <functional>
#include <string>

namespace MatchDisplay {

class UICameraButtonInGame {
public:
    virtual ~UICameraButtonInGame() = default;
    virtual void SetText(const std::string& nextView) {}
    virtual void SetActive(bool) {}

    // While the opponent aims: from where the player watches him.
    virtual void ShowOpponentsViews(bool isAtTheCue, std::function<void()> onChange) {}
    virtual void HideOpponentsViews() {}
};

} // namespace MatchDisplay
