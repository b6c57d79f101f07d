#include "screens/cues/CueShopList.h"

#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/KoruFormat.h"
#include "screens/cues/CueCards.h"
#include "screens/cues/PoolCueDetails.h"
#include "screens/goods/Purse.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/CurrencySprite.h"
#include "ui/widgets/SpriteButton.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(PoolShopItem)
DESCRIBED(PoolShopManufacturerTab)
DESCRIBED(PoolShopManufacturerSegment)
DESCRIBED(CueShopList)

namespace {

constexpr float shopCardGap = 16, shopHeading = 56, shopCardHeight = 192;

std::string PrizesOf(const PoolCueManufacturer::PoolCueManufacturerSection& section) {
    std::string names;
    for (const auto& prize : section.prizes)
        names += (names.empty() ? "" : ", ") + L10N(prize.prizeName).ToString();
    return names;
}

L10NString WhatIsMissing(const PoolCueDefinition& cue) {
    const LockCondition& lock = cue.lockCondition;
    if (lock.lockType != LockCondition::LockConditionType::Stars) return {};
    const int missing = lock.totalProgress() - lock.currentProgress();
    return Loc::Format(Loc::StrPlural("{0} Star to Unlock!", missing, "{0} Stars to Unlock!"), missing);
}

void TellWhatOpens(const PoolCueDefinition& cue) {
    const LockCondition& lock = cue.lockCondition;
    const int missing = lock.totalProgress() - lock.currentProgress();
    const L10NString text =
        lock.lockType == LockCondition::LockConditionType::Stars
            ? Loc::Format(Loc::StrPlural("Collect {0} more star on career mode to unlock this cue!", missing,
                                         "Collect {0} more stars on career mode to unlock this cue!"),
                          missing)
            : lock.lockExplanation();
    BrisaDialog::instance()->Tell(L10N("locked").ToTitle(), text);
}

} // namespace

// ---- A cue ----

void PoolShopItem::ListOperations(OperationList& list) {
    list.Add("OnLook", &PoolShopItem::OnLook);
    list.Add("OnSelectItem", &PoolShopItem::OnSelectItem);
}

void PoolShopItem::Init(const PoolCueDefinition& newCue, Offer newOffer, bool isMain,
                        std::function<void()> newOnLook, std::function<void()> newOnDone) {
    cue = &newCue;
    offer = std::move(newOffer);
    onLook = std::move(newOnLook);
    onDone = std::move(newOnDone);
    ShowCueLook(*cue, {cueSprite, nameLabel, rarityLabel, glow});
    UITools::SetAlpha(cueSprite, offer.isClosed ? 0.35f : 1);
    UITools::ChangeStyle(Ref<Widget>(nameLabel.Get()), offer.isClosed ? "Text.Disabled" : "Text");
    Loc::ChangeText(noteLabel, offer.note);
    UITools::SetActive(Ref<Component>(button.Get()), offer.action.has_value());
    if (!offer.action) return;
    const auto& [text, cost, pay, note, goesOn] = *offer.action;
    const bool isFree = cost.isFree();
    UITools::SetActive(Ref<Component>(actionLabel.Get()), isFree);
    UITools::SetActive(Ref<Component>(priceLabel.Get()), !isFree);
    UITools::SetActive(Ref<Component>(priceIcon.Get()), !isFree);
    Loc::ChangeText(actionLabel, text);
    UITools::ChangeText(priceLabel, KoruFormat::FormatPriceLong(cost.cost));
    UITools::ChangeSprite(priceIcon, CurrencySprite(cost.currency));
    button->Wear(isMain ? "button-main" : "button",
                 {Ref<Widget>(actionLabel.Get()), Ref<Widget>(priceLabel.Get())});
    UITools::SetAlpha(Ref<Widget>(priceIcon.Get()), offer.isClosed ? 0.5f : 1);
    if (offer.isClosed) UITools::ChangeStyle(Ref<Widget>(priceLabel.Get()), "Text.Disabled");
}

void PoolShopItem::OnSelectItem() {
    if (!offer.action) return;
    if (offer.isDone) return OnLook();
    const CueAction action = *offer.action; // the list is filled anew meanwhile
    const auto done = onDone;
    if (!action.pay()) return ShowShopFor(action.cost, done, [cue = cue] { return Subject(cue); });
    done();
}

// ---- The list ----

CueShopList::Section CueShopList::SectionOf(const PoolCueManufacturer& maker,
                                            const PoolCueManufacturer::PoolCueManufacturerSection& section) {
    Section shown{L10N(section.sectionName), maker.styleNameButton};
    for (const auto& entry : section.cues)
        if (const PoolCueDefinition* cue = entry.cueDefinition(); cue && !cue->isHidden())
            shown.cues.push_back(cue);
    shown.isLocked = section.lockCondition.isLocked();
    shown.owned = section.ownedCues();
    shown.count = static_cast<int>(section.cues.size());
    if (shown.isLocked)
        shown.note = section.lockConditionDescription.empty() ? section.lockCondition.lockExplanation()
                                                              : L10N(section.lockConditionDescription);
    else
        shown.note = Loc::StrNotLoc(PrizesOf(section));
    return shown;
}

PoolShopItem::Offer CueShopList::OfferFor(const PoolCueDefinition& cue) {
    if (cue.isOwned() && cue.isUsed())
        return {.action = CueAction{L10N("using").ToTitle(), {}, [] { return true; }}, .isDone = true};
    if (cue.isOwned())
        return {CueAction{L10N("use").ToTitle(), {}, [&cue] {
                              cue.Use();
                              return true;
                          }}};
    if (cue.price < 1) return {}; // boxes have it
    if (cue.lockCondition.isLocked())
        return {CueAction{L10N("buy").ToTitle(), cue.wholePrice(),
                          [&cue] {
                              TellWhatOpens(cue);
                              return true;
                          }},
                true, false, WhatIsMissing(cue)};
    return {CueAction{L10N("buy").ToTitle(), cue.wholePrice(), [this, &cue] { return Buy(cue); }}};
}

void CueShopList::LookAt(const PoolCueDefinition& cue) {
    PoolCueDetails::Open(&cue, [this](const PoolCueDefinition& other) -> std::optional<CueAction> {
        if (other.isOwned()) return {};
        return OfferFor(other).action;
    });
}

void CueShopList::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    resizing = InterfaceRoot::OnResize().Subscribe([this] { ShowTab(tab); });
    Start(DoFill());
}

void CueShopList::ShowTab(size_t newTab, const PoolCueDefinition* cue) {
    tab = newTab;
    wanted = cue;
    isMoved = true;
    Refresh();
}

void CueShopList::Refresh() {
    if (IsActive()) Start(DoFill()); // else it is filled when it is shown
}

void CueShopList::FillTabs() {
    const std::vector<Tab> tabs = Tabs();
    const int room = tabPool.parent ? tabPool.parent->Get<Widget>()->Width() : 0;
    tabPool.ClearPool(false);
    for (size_t i = 0; i < tabs.size(); i++)
        if (auto* shown = tabPool.NextElement<PoolShopManufacturerTab>()) {
            const int width = room / static_cast<int>(tabs.size());
            shown->Get<Widget>()->SetWidth(width);
            Loc::ChangeText(shown->nameLabel, tabs[i].name);
            UITools::ChangeSprite(shown->symbol, tabs[i].symbol);
            UITools::SetActive(Ref<Component>(shown->symbol.Get()), width > 210);
            shown->button->SetTabActive(i == tab);
            shown->button->onSelected = [this, i](UITabButton&) { ShowTab(i); };
        }
    tabPool.HideUnused();
}

Routine CueShopList::DoFill() {
    co_await EndOfFrame{}; // now the screen knows its size
    FillTabs();
    const auto all = PoolCueConfig::instance()->allCuesNotHidden();
    UITools::ChangeText(countLabel, std::to_string(std::ranges::count_if(
                                        all, [](const auto* cue) { return cue->isOwned(); })) +
                                        " / " + std::to_string(all.size()));
    const float width = scrollView->GetPanel().LocalRect().width;
    const int columns = width < 1232 ? 3 : 4;
    hasMain = false;
    sectionPool.ClearPool(false);
    float top = 0;
    const std::vector<Section> sections = SectionsOf(tab);
    for (const Section& section : sections)
        if (auto* segment = sectionPool.NextElement<PoolShopManufacturerSegment>())
            top = FillSection(*segment, section, top, columns);
    sectionPool.HideUnused();
    if (std::exchange(isMoved, false)) ScrollTo(sections);
}

void CueShopList::ScrollTo(const std::vector<Section>& sections) {
    const auto& shown = sectionPool.UsedObjects();
    const PoolCueDefinition* cue = std::exchange(wanted, nullptr);
    Ref<SceneObject> place;
    for (size_t i = 0; i < shown.size(); i++) {
        if (!place && sections[i].tab == tab) place = shown[i];
        for (const auto& card : shown[i]->Get<PoolShopManufacturerSegment>()->items.UsedObjects())
            if (cue && card->Get<PoolShopItem>()->Cue() == cue) place = card;
    }
    if (place || !shown.empty()) Start(UITools::DoShowTop(place ? place : shown.front(), scrollView));
}

void PoolShopManufacturerSegment::ListOperations(OperationList& list) {
    list.Add("OpenManufacturer", &PoolShopManufacturerSegment::OpenManufacturer);
}

void PoolShopManufacturerSegment::OpenManufacturer() {
    if (const auto open = onOpen) open(); // the list is filled anew meanwhile
}

void PoolShopManufacturerSegment::ShowHeading(const CueShopList::Section& section, bool hasRoomForBar,
                                              std::function<void()> newOnOpen) {
    onOpen = std::move(newOnOpen);
    UITools::SetActive(heading, static_cast<bool>(onOpen));
    Loc::ChangeText(titleLabel, section.title);
    UITools::ChangeSprite(symbol, section.symbol);
    Loc::ChangeText(noteLabel, section.note);
    UITools::SetActive(lockMark, section.isLocked);
    const bool isCounted = section.count > 0;
    UITools::SetActive(bar, isCounted && hasRoomForBar);
    Loc::ChangeText(ownedLabel, isCounted ? Loc::Format(L10N("collected: {0} / {1}").ToTitle(), section.owned,
                                                        section.count)
                                          : L10N(""));
    UITools::SetFill(fillSprite,
                     isCounted ? static_cast<float>(section.owned) / static_cast<float>(section.count) : 0);
}

// Answers where the next one begins.
float CueShopList::FillSection(PoolShopManufacturerSegment& segment, const Section& section, float top,
                               int columns) {
    segment.GetTransform().SetLocalPosition({0, -top, 0});
    std::function<void()> onOpen;
    if (section.door > 0) onOpen = [this, door = section.door, next = section.next] { ShowTab(door, next); };
    segment.ShowHeading(section, columns > 3, std::move(onOpen));
    segment.items.ClearPool(false);
    const float step = segment.items.templateWidth() + shopCardGap;
    segment.Get<Widget>()->SetWidth(static_cast<int>(step * static_cast<float>(columns) - shopCardGap));
    for (size_t i = 0; i < section.cues.size(); i++) {
        auto* item = segment.items.NextElement<PoolShopItem>();
        if (!item) break;
        const PoolCueDefinition& cue = *section.cues[i];
        PoolShopItem::Offer offer = OfferFor(cue);
        if (section.isLocked) offer.note = {}; // its heading says so
        const bool isMain = !hasMain && !offer.isClosed && offer.action && !offer.action->cost.isFree() &&
                            offer.action->cost.isPlayerAbleToBuy();
        hasMain |= isMain;
        item->Init(
            cue, std::move(offer), isMain, [this, &cue] { LookAt(cue); },
            [self = Ref(this)] {
                if (self) self->Refresh();
            });
        const auto column = static_cast<float>(i % static_cast<size_t>(columns)),
                   row = static_cast<float>(i / static_cast<size_t>(columns));
        item->GetTransform().SetLocalPosition(
            {(column - static_cast<float>(columns - 1) / 2) * step,
             -shopHeading - shopCardHeight / 2 - row * (shopCardHeight + shopCardGap), 0});
    }
    segment.items.HideUnused();
    const auto rows = std::ceil(static_cast<float>(section.cues.size()) / static_cast<float>(columns));
    return top + shopHeading + rows * (shopCardHeight + shopCardGap) + 8;
}
