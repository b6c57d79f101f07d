#pragma once

#include "engine/core/Event.h"
#include "store/AdBundle.h"
#include "ui/widgets/UIElementPool.h"

class Atlas;
class UIAdPanel;
class UISprite;

// The way to another game.
class AdItemButton : public Component {
public:
    Ref<UISprite> sprite, badge;
    FIELDS(AdItemButton, Component, sprite, badge)

    void Init(std::shared_ptr<AdBundle::Ad> ad, Atlas* pictures);
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    std::shared_ptr<AdBundle::Ad> model;
};

// Our other games, as many as there is room for. Without any there is nothing to see.
class UIAdPanel : public Component {
public:
    UIElementPool items;
    int most = 4;
    FIELDS(UIAdPanel, Component, items, most)

private:
    void OnEnabled() override;
    void OnDisabled() override { changes = {}; }
    void Fill();
    std::unique_ptr<Atlas> atlas; // of the bundle
    Subscription changes;
};
