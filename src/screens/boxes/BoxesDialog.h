#pragma once

#include "ui/navigation/UILayer.h"

class ScrollView;
class Widget;

// All boxes in one place: gifts, those that were won, and those that are sold.
class BoxesDialog : public UILayer {
public:
    Ref<ScrollView> scrollView;
    Ref<Widget> row;
    FIELDS(BoxesDialog, UILayer, scrollView, row)

    static void Open();
    void ListOperations(OperationList& list) override;
    void GoBack();

private:
    void OnEnabled() override;
};

// Lets whoever opens a box show it on its screen. Stands in the interface from the start.
class LootEntry : public Component {
public:
    FIELDS(LootEntry, Component)

private:
    void OnCreated() override;
};
