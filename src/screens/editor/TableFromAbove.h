#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "play/PoolBallType.h"
#include "ui/widgets/UIElementPool.h"

class Widget;
struct BallSetting;
struct Challenge;

// A table seen from above, with the balls of a position: pool or snooker, for both are twice as long as wide.
// Its object's origin is the middle of the cloth.
class TableFromAbove : public Component {
public:
    UIElementPool balls, props, gridLines;
    std::vector<Ref<Widget>> cloth; // its quarters, cushions included
    Ref<Widget> line;
    float halfLength = 376.6f; // of the cloth, in units
    float ballSize = 1;        // larger than they are, where the whole table is small
    FIELDS(TableFromAbove, Component, balls, props, gridLines, cloth, line, halfLength, ballSize)

    void Show(const Challenge& position, const void* without = nullptr); // one of its balls or props
    void SetCloth(Color color);
    void ShowGrid(int columns, int rows); // none with 0
    float unitsPerMetre() const { return units; }
    Vector2 PlaceAt(Vector2 screenPoint) const; // in metres, beyond the rails as well

    static std::string SpriteFor(PoolBallType type);

private:
    float units = 296.5f;
};

// A round piece of the table close up, for a ball that a finger covers.
class BallCloseUp : public Component {
public:
    UIElementPool balls;
    Ref<Widget> cloth;
    float unitsPerMetre = 680, radius = 80;
    FIELDS(BallCloseUp, Component, balls, cloth, unitsPerMetre, radius)

    void Show(const Challenge& position, Vector3 middle);
};
