#pragma once

#include "engine/core/Event.h"
#include "store/InAppPromotionManager.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class UIRemoteImage;
class UISprite;
class Widget;

// A special offer: what is in it, until when, and the way to it.
class PromotionCard : public Component {
public:
    Ref<Label> titleLabel, goodsLabel, timerLabel, buttonLabel;
    Ref<UISprite> picture;
    Ref<UIRemoteImage> remoteImage;
    Ref<SceneObject> timer, buyButton, linkButton;
    FIELDS(PromotionCard, Component, titleLabel, goodsLabel, timerLabel, buttonLabel, picture, remoteImage,
           timer, buyButton, linkButton)

    void Init(const InAppPromotion& promotion);
    void ListOperations(OperationList& list) override;
    void OnBuy();
    void OnLink();

private:
    void OnFrame(float) override;
    bool IsForThisVersion() const; // else it leads to the newer one
    InAppPromotion shown;
};

// All that are there now.
class PromotionsDialog : public UILayer {
public:
    UIElementPool offers;
    Ref<Widget> row;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> nothing; // when the last one is over
    FIELDS(PromotionsDialog, UILayer, offers, row, scrollView, nothing)

    static void OpenPromotionsDialog();

private:
    void OnEnabled() override;
    void OnDisabled() override {
        changes = {};
        purchases = {};
    }
    void OnFrame(float seconds) override;
    void Fill();
    size_t count = 0;
    Subscription changes, purchases;
};

// The way there. It hides while there is no offer.
class PromotionsEntry : public Component {
public:
    Ref<SceneObject> button;
    FIELDS(PromotionsEntry, Component, button)

    void ListOperations(OperationList& list) override;
    void ShowPromotionsScreen() { PromotionsDialog::OpenPromotionsDialog(); }

private:
    void OnEnabled() override;
    void OnDisabled() override { changes = {}; }
    void Refresh();
    Subscription changes;
};
