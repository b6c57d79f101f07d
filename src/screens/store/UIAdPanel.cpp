/*
 * Fills a panel with buttons for the ads that AdBundle chooses, and fills it again whenever the
 * bundle changes. The panel owns the atlas made from the bundle's texture, while the buttons get a
 * plain pointer to it. A tap hands the button's ad back to AdBundle.
 */
#include "screens/store/UIAdPanel.h"

#include "engine/core/Operations.h"
#include "engine/widgets/Atlas.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>

DESCRIBED(AdItemButton)
DESCRIBED(UIAdPanel)

void AdItemButton::ListOperations(OperationList& list) { list.Add("OnClick", &AdItemButton::OnClick); }

void AdItemButton::Init(std::shared_ptr<AdBundle::Ad> ad, Atlas* pictures) {
    model = std::move(ad);
    if (pictures && sprite) sprite->SetAtlas(pictures);
    if (pictures && badge) badge->SetAtlas(pictures);
    UITools::ChangeSprite(sprite, model->iconImage.value_or(""));
    const std::string mark = model->badgeImage.value_or("");
    UITools::SetActive(Ref<Component>(badge.Get()), !mark.empty());
    if (!mark.empty()) UITools::ChangeSprite(badge, mark);
}

void AdItemButton::OnClick() {
    if (model) AdBundle::instance()->AdClick(*model);
}

void UIAdPanel::OnEnabled() {
    changes = AdBundle::instance()->onChange.Subscribe([this] { Fill(); });
    Fill();
}

void UIAdPanel::Fill() {
    AdBundle& ads = *AdBundle::instance();
    const AdBundle::Bundle& bundle = ads.GetBundle();
    auto chosen = ads.ChooseAdsToDisplay();
    chosen.resize(std::min(chosen.size(), static_cast<size_t>(most)));
    // A bundle without a texture still shows its ads, just without a new atlas. One whose texture
    // can't be read into an atlas shows none.
    auto pictures = std::make_unique<Atlas>();
    if (!bundle.texture)
        pictures = nullptr;
    else if (!pictures->Read(bundle.text, bundle.texture))
        chosen.clear();
    items.ClearPool(false);
    for (const auto& ad : chosen)
        if (auto* item = items.NextElement<AdItemButton>()) item->Init(ad, pictures.get());
    items.HideUnused();
    atlas = std::move(pictures); // nobody shows the former one any more
    // Reported after the cut to `most` and the atlas check, so ads dropped above aren't counted as
    // shown.
    ads.ReportShownAds(chosen);
}
