/*
 * Shows an advertisement from the ad bundle on a modal page and passes a click on to AdBundle.
 * MessageAdCaller waits a moment after it is enabled, asks for an ad and hands it to Open, which
 * fills the page and then pushes it. The page keeps both the ad and the atlas for its sprites.
 */
#include "screens/store/MessageAdLayer.h"

#include "engine/core/Operations.h"
#include "multiplayer/ForeignText.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(MessageAdLayer)
DESCRIBED(MessageAdCaller)

void MessageAdLayer::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("OnShowMe", &MessageAdLayer::OnShowMe);
}

void MessageAdLayer::Open(std::shared_ptr<AdBundle::MessageAd> ad) {
    NavigationManager& screens = *NavigationManager::instance();
    auto* page = screens.GetObject<MessageAdLayer>();
    if (!page) return;
    page->Init(std::move(ad));
    screens.PushModal(&page->Owner());
}

void MessageAdLayer::Init(std::shared_ptr<AdBundle::MessageAd> ad) {
    shown = std::move(ad);
    const AdBundle::Bundle& bundle = AdBundle::instance()->GetBundle();
    auto pictures = std::make_unique<Atlas>();
    const bool isRead = bundle.texture && pictures->Read(bundle.text, bundle.texture);
    const auto show = [&](const Ref<UISprite>& sprite, const std::string& name) {
        if (sprite && isRead) sprite->SetAtlas(pictures.get());
        UITools::SetActive(Ref<Component>(sprite.Get()), !name.empty());
        if (!name.empty()) UITools::ChangeSprite(sprite, name);
    };
    show(icon, shown->iconImage.value_or(""));
    show(screenshot, shown->screenshotImage.value_or(""));
    // The old atlas is replaced only after the sprites have been given a plain pointer to the new
    // one. If reading fails it stays, as they may still use it.
    if (isRead) atlas = std::move(pictures);
    UITools::ChangeText(titleLabel, ForeignText(shown->title.value_or(""), 60));
    UITools::ChangeText(subtitleLabel, ForeignText(shown->subtitle.value_or(""), 80));
    UITools::ChangeText(messageLabel, ForeignText(shown->message.value_or(""), 300));
    AdBundle::instance()->ReportShown(*shown);
}

void MessageAdLayer::OnShowMe() {
    // The copy keeps the ad alive while the page closes, since the click is handled afterwards.
    const auto chosen = shown;
    GoBack();
    if (chosen) AdBundle::instance()->AdClick(*chosen);
}

Routine MessageAdCaller::DoShow() {
    co_await RealSeconds{0.6f};
    const NavigationManager* screens = NavigationManager::instance();
    // Something else may have opened during the wait; an ad is asked for only if this screen is
    // still on top.
    if (!screens || screens->TopLayer() != &Owner()) co_return;
    if (auto ad = AdBundle::instance()->MessageAdToShow()) MessageAdLayer::Open(std::move(ad));
}
