#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <vector>

class DifficultyRatingDialog;
class Label;
class UISprite;

// One answer to the question how hard a stage is.
class DifficultyRatingButton : public Component {
public:
    Ref<UISprite> smileyStyle;
    Ref<Label> nameLabel;
    FIELDS(DifficultyRatingButton, Component, smileyStyle, nameLabel)

    void ListOperations(OperationList& list) override;
    void OnClick();
    std::function<void()> onClick;
};

// Asks how hard the player found a stage.
class DifficultyRatingDialog : public UILayer {
public:
    struct DifficultyDescriptor {
        std::string name, smileyStyle; // the sprite of a face
        int difficulty = 0;            // what the server averages
        FIELDS(DifficultyDescriptor, NoBase, name, smileyStyle, difficulty)
    };
    std::vector<DifficultyDescriptor> difficulties;
    UIElementPool buttonPool;
    FIELDS(DifficultyRatingDialog, UILayer, difficulties, buttonPool)

    using OnSelected = std::function<void(const DifficultyDescriptor&)>; // not at all when he closes it
    static void Show(OnSelected onSelected);

    void ListOperations(OperationList& list) override;
    void OnClose();

private:
    void OnEnabled() override;
    OnSelected onSelected;
};
