#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <cstdint>
#include <string>

class Label;
class UISprite;
struct RoomInfo;

// How many cups a player has. New ones count down first, then the sum counts up.
class CupsDisplay : public Component {
public:
    Ref<Label> mainLabel, addLabel;
    FIELDS(CupsDisplay, Component, mainLabel, addLabel)

    void Init(int64_t count); // ends a count that runs
    void ShowAddLabel(int64_t count);
    void AnimateFromTo(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay);

private:
    Routine DoAnimate(int64_t trophies, int64_t startTrophies, int64_t endTrophies, float delay);
};

// How many of a room's cups the player has, and what a match there does to them.
class RoomCupsDisplay : public Component {
public:
    Ref<UISprite> progressbar;
    Ref<Label> mainLabel, stakeLabel;
    FIELDS(RoomCupsDisplay, Component, progressbar, mainLabel, stakeLabel)

    void Init(const RoomInfo& room); // hides itself where there are none
};
