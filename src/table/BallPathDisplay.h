#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class UISprite;

// Draws the ways of balls as straight lines on the cloth. Lines are kept for the next time.
class BallPathDisplay : public Component {
public:
    Ref<UISprite> lineTemplate; // lies flat; its pivot is at the bottom
    Ref<SceneObject> parent;    // of the lines
    FIELDS(BallPathDisplay, Component, lineTemplate, parent)

    void Clear();
    void AddLine(Vector3 start, Vector3 end);
    void Hide();
    void Show();

    const std::vector<Ref<UISprite>>& Lines() const { return lines; }
    static void PointLine(UISprite& line, Vector3 worldStart, Vector3 worldEnd);

private:
    UISprite& GetNewLine();

    std::vector<Ref<UISprite>> lines, linesPool;
};
