#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "engine/widgets/Pointer.h"

#include <vector>

// The window onto a table from above. Two fingers or the wheel bring the table nearer, one finger moves it.
// What was pushed too far comes back.
class TableView : public Component, public PointerListener {
public:
    Ref<SceneObject> table;
    FIELDS(TableView, Component, table)

    // How wide it sees, in degrees, as the cameras of the hall do. The widest view shows all of the table.
    void Begin(float first, float nearest, float widest);
    void Take(int finger); // one that holds nothing
    bool IsTaken() const { return !fingers.empty(); }
    // A finger that carries something to the edge moves the table along; false when there is no need to.
    bool Follow(Vector2 screenPoint, float seconds);

    bool Contains(Vector2 screenPoint) const;
    Vector3 FromTable(Vector3 place) const { // into the window's space
        return Vector3{middle.x, middle.y, 0} + place * nearness;
    }

private:
    struct Finger {
        int id;
        Vector2 place; // in the last frame
    };
    void OnFrame(float seconds) override;
    void OnScroll(float wheel) override;
    Vector2 PointAt(Vector2 screenPoint) const;
    Vector2 Half() const;
    Vector2 Beyond() const; // the way that it was pushed too far
    void Push(Vector2 way);
    void Zoom(float factor, Vector2 around);
    void Place();

    std::vector<Finger> fingers;
    Vector2 middle;
    float nearness = 1, nearestOfAll = 1;
};
