#pragma once

#include <vector>

class Arranger;
class Box;
class Panel;
class SceneObject;
class Widget;

// Brings the interface up to date, once a frame and on request: marked tables, anchors from the root down,
// widgets that fit their content, then the geometry of what changed. It knows every active box.
class Layout {
public:
    static void Run();
    static void RunPlaces(); // all but the geometry

    static const std::vector<Panel*>& Panels(); // back to front
    static int PlaceOf(const Panel& panel);     // among them
    // Whether `a` stands before `b` in the tree; an object stands before what is below it.
    static bool IsBefore(const SceneObject& a, const SceneObject& b);

    // For the widgets.
    static void Join(Box& box);
    static void Leave(Box& box);
    static void Join(Panel& panel);
    static void Leave(Panel& panel);
    static void Homeless(Widget& widget); // joins the nearest panel above at the next layout
    static void NotHomeless(Widget& widget);
    static void PanelsChanged(); // their order, or which there are
    static void Moved();         // something has another place in the tree
    static void SizeChanged();
    static void Mark(Arranger& arranger);
    static void Unmark(Arranger& arranger);
};
