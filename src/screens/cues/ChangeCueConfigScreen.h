#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>

class Label;

// A file, or a pair of them, that the game can run with. The chosen one is marked.
class ChangeCueConfigProperty : public Component {
public:
    Ref<Label> nameLabel;
    UIStyledItem::StyleSet activeStyle, notActiveStyle;
    FIELDS(ChangeCueConfigProperty, Component, nameLabel, activeStyle, notActiveStyle)

    void Init(const std::string& displayName, bool isChosen, std::function<void()> onUse);
    void ListOperations(OperationList& list) override;
    void OnUseClicked();

private:
    std::function<void()> onUse;
};

// For developers: which catalogue of cues and which career the game runs with, and the ways into all shops
// for cues, whichever the catalogue opens.
class ChangeCueConfigScreen : public UILayer {
public:
    struct CueConfig {
        std::string displayName, configPath;
        FIELDS(CueConfig, NoBase, displayName, configPath)
    };
    struct CareerFiles {
        std::string displayName, stagesPath, challengesPath;
        FIELDS(CareerFiles, NoBase, displayName, stagesPath, challengesPath)
    };
    UIElementPool propertiesPool, careersPool;
    std::vector<CueConfig> cueConfig;
    std::vector<CareerFiles> careers;
    FIELDS(ChangeCueConfigScreen, UILayer, propertiesPool, careersPool, cueConfig, careers)

    static void Open();
    void ListOperations(OperationList& list) override;
    void ConfigureCue();
    void ShowOffer();
    void ShowMakers();
    void ShowGroups();
    void ShowCards();

private:
    void OnEnabled() override;
    void Init();
};
