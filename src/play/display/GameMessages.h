#pragma once

#include "engine/core/Completion.h"

#include <string>

namespace MatchDisplay {

class GameMessages {
public:
    enum class Conotation { Good, Bad };

    virtual ~GameMessages() = default;
    virtual void Show(const std::string& title, const std::string& subtitle, const std::string& foul,
                      Conotation, float duration, Completion<> onShowComplete, Completion<> onComplete) {
        onShowComplete();
        onComplete();
    }
    virtual void Hide() {}
};

} // namespace MatchDisplay
