#pragma once

#include "multiplayer/PredefinedMessages.h"

#include <functional>
#include <string>

namespace MatchDisplay {

// What players of a network match can say, by a button.
class MultiplayerMessagesList {
public:
    virtual ~MultiplayerMessagesList() = default;
    virtual void Init(std::function<void(const std::string& text)> onMessage) {} // and shows the button
    virtual void SetSituation(std::vector<MultiplayerMessage::EmotionalEvent>) {} // what answers it stands first
    virtual void HideCompletely() {}
};

} // namespace MatchDisplay
