#include "screens/cues/SelectCueGameScreen.h"

#include "cues/PoolCueDefinition.h"
#include "engine/widgets/ScrollView.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(SelectCueGameScreen)

void SelectCueGameScreen::OnCreated() {
    panel->ownAction = [](const PoolCueDefinition&) {
        return CueAction{L10N("Play on"), {}, [] {
                             NavigationManager::instance()->Pop();
                             return true;
                         }};
    };
}

void SelectCueGameScreen::Open(const CueChoice::Cues& cues, const PoolCueDefinition* inHand,
                               CueChoice::OnChosen onCardSelected) {
    auto* screen = NavigationManager::instance()->GetObject<SelectCueGameScreen>();
    if (!screen || cues.empty()) return;
    screen->onCardSelected = std::move(onCardSelected);
    NavigationManager::instance()->PushModal(&screen->Owner());
    screen->cardsPool.ClearPool(false);
    for (const PoolCueDefinition* cue : cues)
        if (auto* card = screen->cardsPool.NextElement<InteractiveCueCard>())
            card->Init(*cue, [screen](const PoolCueDefinition& pressed) { screen->Choose(pressed); });
    screen->cardsPool.HideUnused();
    screen->ShowChosen(inHand ? *inHand : *cues.front());
}

void SelectCueGameScreen::Choose(const PoolCueDefinition& cue) {
    cue.SetSelected();
    if (onCardSelected) onCardSelected(cue);
    ShowChosen(cue);
}

void SelectCueGameScreen::ShowChosen(const PoolCueDefinition& cue) {
    for (const auto& object : cardsPool.UsedObjects()) {
        auto* card = object->Get<InteractiveCueCard>();
        card->SetChosen(card->Cue() == &cue);
        if (card->Cue() == &cue) Start(UITools::DoCenterOnScroll(object, scrollView, 3));
    }
    panel->Show(cue);
}
