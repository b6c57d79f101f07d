#pragma once

#include "cues/CueProperty.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class PoolCueDefinition;
class UISlider;

// One stat of a cue's level, to be moved.
class ConfigureCueProperty : public Component {
public:
    Ref<Label> nameLabel, valueLabel;
    Ref<UISlider> slider;
    FIELDS(ConfigureCueProperty, Component, nameLabel, valueLabel, slider)

    void Init(const PoolCueDefinition& cue, int level, CuProperty property);
    void ListOperations(OperationList& list) override;
    void UpdateValue();

private:
    int cueIndex = -1, level = 0; // in the catalogue
    CuProperty property = CuProperty::Spin;
};

// For developers: changes the stats of the cue in use while the game runs. Nothing of it is kept.
class ConfigureCueScreen : public UILayer {
public:
    UIElementPool propertiesPool;
    Ref<Label> mainLabel;
    FIELDS(ConfigureCueScreen, UILayer, propertiesPool, mainLabel)

    static void Open();
    void ListOperations(OperationList& list) override;
    void OnBack();

private:
    void OnEnabled() override;
};
