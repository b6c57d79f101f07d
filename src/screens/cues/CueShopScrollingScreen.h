#pragma once

#include "economy/SingleCurrencyPrice.h"
#include "foundation/localisation/L10NString.h"
#include "screens/cues/CueCards.h"
#include "ui/navigation/UILayer.h"

#include <functional>
#include <optional>

class GridLayout;
class ScrollView;

// All cues that there are: those one has, and those to collect. The chosen one is shown with its stats and the next
// thing to do with it.
class CueShopScrollingScreen : public UILayer {
public:
    UIElementPool cardsPool;
    Ref<ScrollView> scrollView;
    Ref<GridLayout> grid;
    Ref<CueStats> stats;
    Ref<UISprite> cueSprite, priceIcon;
    Ref<Label> countLabel, nameLabel, rarityLabel, levelLabel, infoLabel, actionLabel, priceLabel;
    Ref<UIStyledItem> glow;
    Ref<SceneObject> actionButton, price, useButton, usedNote;
    FIELDS(CueShopScrollingScreen, UILayer, cardsPool, scrollView, grid, stats, cueSprite, priceIcon, countLabel, nameLabel,
           rarityLabel, levelLabel, infoLabel, actionLabel, priceLabel, glow, actionButton, price, useButton, usedNote)

    static void Open(const PoolCueDefinition* cue = nullptr); // none: the one in use

    void ListOperations(OperationList& list) override;
    void OnAction(); // improve, hurry, repair
    void OnUse();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void Fill();
    void Choose(const PoolCueDefinition& cue);
    void ShowChosen();

    // What can be done with the chosen cue now, for a price. None when there is nothing to do.
    struct Action {
        L10NString text;
        SingleCurrencyPrice cost;
        std::function<bool()> pay;
    };
    std::optional<Action> NextAction() const;

    const PoolCueDefinition* chosen = nullptr;
};
