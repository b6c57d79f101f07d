#pragma once

#include "cues/PoolCueConfig.h"
#include "screens/cues/CueAction.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class SpriteButton;
class UISprite;
class UIStyledItem;
class UITabButton;

// A cue in a shop: a touch looks at it, its button does what the shop offers.
class PoolShopItem : public Component {
public:
    Ref<UISprite> cueSprite, priceIcon;
    Ref<Label> nameLabel, rarityLabel, actionLabel, priceLabel, noteLabel;
    Ref<UIStyledItem> glow;
    Ref<SpriteButton> button;
    FIELDS(PoolShopItem, Component, cueSprite, priceIcon, nameLabel, rarityLabel, actionLabel, priceLabel,
           noteLabel, glow, button)

    struct Offer {
        std::optional<CueAction> action;
        bool isClosed = false; // its button tells what is missing
        bool isDone = false;   // ... or how things stand, and leads to the cue
        L10NString note;       // how many are left, or what is missing
    };
    void Init(const PoolCueDefinition& cue, Offer offer, bool isMain, std::function<void()> onLook,
              std::function<void()> onDone);
    const PoolCueDefinition* Cue() const { return cue; }

    void ListOperations(OperationList& list) override;
    void OnLook() { onLook(); }
    void OnSelectItem(); // whoever can't pay sees the shop for money

private:
    const PoolCueDefinition* cue = nullptr;
    Offer offer;
    std::function<void()> onLook, onDone;
};

class PoolShopManufacturerSegment;

class PoolShopManufacturerTab : public Component {
public:
    Ref<UITabButton> button;
    Ref<Label> nameLabel;
    Ref<UISprite> symbol;
    FIELDS(PoolShopManufacturerTab, Component, button, nameLabel, symbol)
};

// What all shops have that show cues in sections, one below another: tabs above them when there are several,
// and the one amber button on the first cue that the player can pay.
class CueShopList : public UILayer {
public:
    struct Tab {
        L10NString name;
        std::string symbol; // a sprite
    };
    struct Section {
        L10NString title;
        std::string symbol;
        PoolCueConfig::Cues cues;
        L10NString note; // what opens it, or what it brings
        bool isLocked = false;
        int owned = 0, count = 0;                // of all that belong to it; none: not counted
        size_t tab = 0;                          // that leads to it, where several tabs show one list
        size_t door = 0;                         // the tab that a touch on the heading opens, none: 0,
        const PoolCueDefinition* next = nullptr; // ... at this cue
    };
    UIElementPool tabPool, sectionPool;
    Ref<ScrollView> scrollView;
    Ref<Label> countLabel;
    FIELDS(CueShopList, UILayer, tabPool, sectionPool, scrollView, countLabel)

    void ShowTab(size_t newTab, const PoolCueDefinition* cue = nullptr); // scrolls to the cue
    void LookAt(const PoolCueDefinition& cue); // from all sides; there it can be bought, too
    const std::vector<Ref<SceneObject>>& ShownSections() const { return sectionPool.UsedObjects(); }

protected:
    virtual std::vector<Tab> Tabs() const { return {}; }
    virtual std::vector<Section> SectionsOf(size_t tab) const = 0;
    // Cues that one has are used, others are sold whole.
    virtual PoolShopItem::Offer OfferFor(const PoolCueDefinition& cue);
    virtual bool Buy(const PoolCueDefinition& cue) = 0; // false without the money

    void OnEnabled() override;
    void Refresh(); // after something was done with a cue
    static Section SectionOf(const PoolCueManufacturer& maker,
                             const PoolCueManufacturer::PoolCueManufacturerSection& section);

    size_t tab = 0;

private:
    Routine DoFill();
    void FillTabs();
    float FillSection(PoolShopManufacturerSegment& segment, const Section& section, float top, int columns);

    void ScrollTo(const std::vector<Section>& sections);

    Subscription resizing;
    const PoolCueDefinition* wanted = nullptr; // to be scrolled to
    bool isMoved = true;                       // to another tab or cue; else it stays where it is
    bool hasMain = false;                      // the amber button is given
};

// A heading, and cues below it.
class PoolShopManufacturerSegment : public Component {
public:
    Ref<Label> titleLabel, ownedLabel, noteLabel;
    Ref<UISprite> symbol, fillSprite;
    Ref<SceneObject> bar, lockMark;
    Ref<SceneObject> heading; // that can be touched
    UIElementPool items;
    FIELDS(PoolShopManufacturerSegment, Component, titleLabel, ownedLabel, noteLabel, symbol, fillSprite, bar,
           lockMark, heading, items)

    void ShowHeading(const CueShopList::Section& section, bool hasRoomForBar, std::function<void()> onOpen);
    void ListOperations(OperationList& list) override;
    void OpenManufacturer();

private:
    std::function<void()> onOpen;
};
