#pragma once

#include "screens/cues/CueShopList.h"
#include "screens/cues/CueShopScrollingScreen.h"

// What the career's shop button opens: the collection, or where the catalogue has no shop for cards, one of
// the two that sell whole cues.
void OpenCueShop();
// Where news of a cue lead: to it in the collection, or to the shop for cards.
void ShowCueInShop(const PoolCueDefinition& cue, CueShopScrollingScreen::CuesPool page);

// Cues by maker, each bought at once. The first tab has the player's own.
class PoolShopManufacturer : public CueShopList {
public:
    FIELDS(PoolShopManufacturer, CueShopList)

    static void Open();
    void ShowCueInMyCollection(const PoolCueDefinition* cue) { ShowTab(0, cue); }
    void ShowCueInShop(const PoolCueManufacturer& maker, const PoolCueDefinition& cue);

private:
    std::vector<Tab> Tabs() const override;
    std::vector<Section> SectionsOf(size_t tab) const override;
    bool Buy(const PoolCueDefinition& cue) override;
    void OnBought(const PoolCueDefinition& cue);
    void OnCreated() override { tab = 1; }
};

// Standard ones, those that are something more, and the player's own. Asks before it sells.
class PoolCueShop : public CueShopList {
public:
    FIELDS(PoolCueShop, CueShopList)

    static void Open();

private:
    std::vector<Tab> Tabs() const override;
    std::vector<Section> SectionsOf(size_t tab) const override;
    bool Buy(const PoolCueDefinition& cue) override;
};

// Cards: what is new or can be improved, each season, and the offers of the day.
class CardCueShop : public CueShopList {
public:
    FIELDS(CardCueShop, CueShopList)

    static void Open();

private:
    std::vector<Section> SectionsOf(size_t tab) const override;
    PoolShopItem::Offer OfferFor(const PoolCueDefinition& cue) override;
    bool Buy(const PoolCueDefinition& cue) override;
};

// Cues whose lock has opened since they were last looked at.
class CuesArrivedDialog : public CueShopList {
public:
    FIELDS(CuesArrivedDialog, CueShopList)

    static bool IsThereNews();
    static void Open();
    void ListOperations(OperationList& list) override;
    void ShowCueInShop(); // one alone is shown there, too

private:
    void OnEnabled() override;
    std::vector<Section> SectionsOf(size_t) const override { return arrived; }
    bool Buy(const PoolCueDefinition& cue) override;

    std::vector<Section> arrived;
};

// A way to the cues of the day, marked while one of them has not been looked at.
class ShopHeaderButton : public Component {
public:
    enum class ActivationMode { NotAllCuesSeen, NoActivation };
    friend ENUM_NAMES(ActivationMode, NotAllCuesSeen, NoActivation);

    Ref<SceneObject> mark;
    ActivationMode activationMode = ActivationMode::NoActivation;
    float timeTillUpdate = 2; // seconds
    FIELDS(ShopHeaderButton, Component, mark, activationMode, timeTillUpdate)

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float) override;
    void UpdateStyle();
    bool shouldBeActive() const;

    float time = 0;
    bool isOpen = false; // the shop of the day
};

// The door to a shop that no tab of the menu leads to.
class CareerShopButton : public Component {
public:
    Ref<SceneObject> button;
    FIELDS(CareerShopButton, Component, button)
    void ListOperations(OperationList& list) override;
    void OpenShop() { OpenCueShop(); }

private:
    void OnEnabled() override;
};
