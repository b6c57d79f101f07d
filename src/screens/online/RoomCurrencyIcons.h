#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class SpriteEmitter;
class UISprite;

// Gives pictures of money the look of what rooms are played for.
class RoomCurrencyIcons : public Component {
public:
    std::vector<Ref<UISprite>> icons;
    std::vector<Ref<SpriteEmitter>> flying;
    bool isOfMatch = false; // which may be of no room; it is played for coins, then
    FIELDS(RoomCurrencyIcons, Component, icons, flying, isOfMatch)

private:
    void OnEnabled() override;
};
