#pragma once

#include "cues/TimeLimitedCues.h"
#include "engine/text/Dates.h"
#include "screens/cues/CuePanel.h"
#include "ui/navigation/UILayer.h"

class GridLayout;
class ScrollView;
class UITabButton;

// All cues that there are: those one has, and those to collect. A page of its own sells cards of a few cues,
// others each day. A second one, `PartsOfKind`, lists parts of cues that are put together.
class CueShopScrollingScreen : public UILayer {
public:
    enum class CuesPool { All, Owned, Today };

    UIElementPool cardsPool;
    Ref<ScrollView> scrollView;
    Ref<GridLayout> grid;
    Ref<CuePanel> panel;
    Ref<Label> titleLabel;              // of a list of parts
    Ref<Label> countLabel, noteLabel;   // the latter in place of cues
    std::vector<Ref<UITabButton>> tabs; // of the pages, in the order of CuesPool
    Ref<UITabButton> partsButton;       // beside them, where cues have parts
    FIELDS(CueShopScrollingScreen, UILayer, cardsPool, scrollView, grid, panel, titleLabel, countLabel,
           noteLabel, partsButton, tabs)

    static void Open(const PoolCueDefinition* cue = nullptr); // none: the one in use
    static void Open(CuesPool page, const PoolCueDefinition* cue);
    static void OpenParts(ItemType kind); // of cues that are put together
    void ShowPage(CuesPool page);

    void ListOperations(OperationList& list) override;
    void ConfigureCue(); // a developer's
    void OnBack();

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void Fill();
    std::vector<const PoolCueDefinition*> AllCues() const; // or parts of the kind that is shown
    std::vector<const PoolCueDefinition*> CuesOfPage() const;
    void Choose(const PoolCueDefinition& cue);
    void RefreshCards();
    const TimeLimitedCue*
    PlaceOf(const PoolCueDefinition& cue) const; // in the shop of the day, while it is shown
    std::optional<CueAction> BuyCard(const PoolCueDefinition& cue) const;

    CuesPool page = CuesPool::All;
    ItemType kind = ItemType::Cue;
    const PoolCueDefinition* chosen = nullptr;
    Subscription otherCatalogue, resizing;
    std::vector<TimeLimitedCue> places;
    Ticks changeAt = 0; // when the shop of the day has others
};
