#pragma once

#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class OverPocketNominationUISizeScreen;

// One of the sizes.
class PocketNominationSizeOption : public Component {
public:
    std::vector<Ref<Widget>> widgetsToHide;
    UIStyledItem::StyleSet active, inactive;
    Ref<OverPocketNominationUISizeScreen> screen;
    Ref<Label> nameLabel;
    FIELDS(PocketNominationSizeOption, Component, widgetsToHide, active, inactive, screen, nameLabel)

    float value = 1;
    void Init(float newValue);
    void ClickEvent();
    void ListOperations(OperationList& list) override;
};

// How large the marks over the pockets are, for the player to choose.
class OverPocketNominationUISizeScreen : public Component {
public:
    UIElementPool buttons;
    std::vector<float> valuesToOffer;
    FIELDS(OverPocketNominationUISizeScreen, Component, buttons, valuesToOffer)

    void Init();

private:
    void OnEnabled() override { Init(); }
};
