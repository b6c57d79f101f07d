#pragma once

#include "engine/widgets/Atlas.h"
#include "store/AdBundle.h"
#include "ui/navigation/UILayer.h"

class Label;
class UISprite;

// Tells of another game of ours, on a page of its own.
class MessageAdLayer : public UILayer {
public:
    Ref<UISprite> icon, screenshot;
    Ref<Label> titleLabel, subtitleLabel, messageLabel;
    FIELDS(MessageAdLayer, UILayer, icon, screenshot, titleLabel, subtitleLabel, messageLabel)

    static void Open(std::shared_ptr<AdBundle::MessageAd> ad);
    void ListOperations(OperationList& list) override;
    void OnShowMe();

private:
    void Init(std::shared_ptr<AdBundle::MessageAd> ad);
    std::shared_ptr<AdBundle::MessageAd> shown;
    std::unique_ptr<Atlas> atlas; // of the bundle
};

// Opens it over its own screen, when it is time for one and nothing else has come up.
class MessageAdCaller : public Component {
public:
    FIELDS(MessageAdCaller, Component)

private:
    void OnEnabled() override { Start(DoShow()); }
    Routine DoShow();
};
