#pragma once

#include "engine/core/Component.h"
#include "play/PoolBallType.h"
#include "ui/widgets/UIElementPool.h"

struct BallSetting;
struct Challenge;

// A pool table seen from above, with the balls of a position. Its object's origin is the middle of the cloth.
class TableFromAbove : public Component {
public:
    UIElementPool balls;
    float unitsPerMetre = 296.5f;
    FIELDS(TableFromAbove, Component, balls, unitsPerMetre)

    void Show(const Challenge& position, PoolBallType without = PoolBallType::UnknownType);
    Vector2 PlaceAt(Vector2 screenPoint) const; // in metres, beyond the rails as well

    static std::string SpriteFor(PoolBallType type);
};

// A round piece of the table close up, for a ball that a finger covers.
class BallCloseUp : public Component {
public:
    UIElementPool balls;
    float unitsPerMetre = 680, radius = 80;
    FIELDS(BallCloseUp, Component, balls, unitsPerMetre, radius)

    void Show(const Challenge& position, Vector3 middle);
};
