#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <vector>

class Box;
class Camera;
class CornerButton;
class Panel;
class PoolMatch;
class PoolStarter;
class SafeFrame;
class Widget;

// Two people at one device, each with half of the screen. Whoever plays has the player's view and the
// controls there; the other sees the whole table from above, with his own end below.
class HalfScreens : public Component {
public:
    Ref<SafeFrame> controls;
    Ref<Widget> fingers;            // where the player aims
    Ref<SceneObject> line;          // between the two
    std::vector<Ref<Widget>> hints; // in the middle of his half, too
    Ref<Widget> remark;             // in the other one, where no control is
    Ref<CornerButton> choice;       // keeps below other buttons, which halves don't have
    Ref<Panel> pocketMarks;         // end where the half does
    Ref<SceneObject> sizes;         // of the marks: a half has no room for the choice
    FIELDS(HalfScreens, Component, controls, fingers, line, hints, remark, choice, pocketMarks, sizes)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame(float seconds) override;
    void Share(PoolMatch& match, bool isLeft); // the left half plays
    void ShowTable(PoolMatch& match, bool isLeft);

    Ref<PoolStarter> hall;
    Ref<Camera> onlooker;
    int fullWidth = 0;
};
