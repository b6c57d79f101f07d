#pragma once

#include "foundation/localisation/L10NString.h"

#include <functional>
#include <string>
#include <vector>

namespace MatchDisplay {

class PauseMenuSimple {
public:
    struct Button {
        std::string label;
        std::function<void()> action;
        L10NString question = {}; // before it happens; none where empty
        int energy = 0;           // that it takes
        L10NString closing = {};  // the question of the last one when the game is closed in its place
        L10NString title = {};    // of both questions
    };
    struct SpecialButton {
        std::string label;
        std::string spriteName;
        std::function<void()> action;
    };

    virtual ~PauseMenuSimple() = default;
    virtual void SetButtons(std::vector<Button>) {}
    virtual void SetSpecialButtons(std::vector<SpecialButton>) {}
    virtual void SetOnOpen(std::function<void()>) {}
    virtual void SetGame(const std::string&) {} // and how the series stands
    virtual void HideWithoutAnimation() {}
};

} // namespace MatchDisplay
