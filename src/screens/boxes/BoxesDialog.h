#pragma once

#include "ui/navigation/UILayer.h"

class ScrollView;
class Widget;

// All boxes in one place: gifts, those that were won, and those that are sold.
class BoxesDialog : public UILayer {
public:
    Ref<ScrollView> scrollView;
    Ref<Widget> row;
    Ref<SceneObject> deckButton; // for players who have a deck
    FIELDS(BoxesDialog, UILayer, scrollView, row, deckButton)

    static void Open();
    void ListOperations(OperationList& list) override;
    void ShowDeck();
    void TryBoxes(); // a developer's

private:
    void OnEnabled() override;
};
