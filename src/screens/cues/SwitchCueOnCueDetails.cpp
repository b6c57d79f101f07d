#include "screens/cues/SwitchCueOnCueDetails.h"

#include "cues/PoolCueConfig.h"
#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/ScrollView.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SwitchCueOnCueDetails)

void SwitchCueOnCueDetails::Show(const PoolCueDefinition& cue, OnChangedCard onCard, OnChangedCardPos onPos) {
    onChangedCard = std::move(onCard);
    onChangedCardPos = std::move(onPos);
    selected = &cue;
    cues = PoolCueConfig::instance()->collectableCuesNoHidden();
    std::ranges::stable_sort(cues, {}, [](const PoolCueDefinition* each) {
        return std::tuple(!each->isOwned(), !each->canBeUpgraded(), each->season());
    });
    cardsPool.ClearPool(false);
    for (const PoolCueDefinition* each : cues)
        if (auto* card = cardsPool.NextElement<InteractiveCueCard>()) {
            card->Init(*each, [this](const PoolCueDefinition& pressed) { CenterOn(pressed, false); });
            card->SetChosen(each == selected);
        }
    cardsPool.HideUnused();
    framesToSettle = 3;
}

void SwitchCueOnCueDetails::RefreshCards() {
    for (const auto& object : cardsPool.UsedObjects())
        object->Get<InteractiveCueCard>()->Refresh();
}

void SwitchCueOnCueDetails::CenterOn(const PoolCueDefinition& cue, bool atOnce) {
    const auto place = static_cast<size_t>(std::ranges::find(cues, &cue) - cues.begin());
    if (place >= cardsPool.UsedObjects().size()) return;
    const Ref<SceneObject>& card = cardsPool.UsedObjects()[place];
    if (atOnce) UITools::CenterOnScroll(card, scrollView, 8, true);
    center->CenterOn(*card);
}

void SwitchCueOnCueDetails::OnFrame(float) {
    if (framesToSettle > 0) {
        framesToSettle--;
        return CenterOn(*selected, true);
    }
    const auto& cards = cardsPool.UsedObjects();
    if (cards.size() < 2) return;
    // Where the middle of the window is among the cards, which stand equally far apart.
    const auto x = [this](const Ref<SceneObject>& card) {
        return middle->transform.PointToLocal(card->transform.Position()).x;
    };
    const float first = x(cards[0]), step = x(cards[1]) - first;
    if (step <= 0) return;
    const float place = Clamp(-first / step, 0.0f, static_cast<float>(cards.size() - 1));
    const PoolCueDefinition* nearest = cues[static_cast<size_t>(std::lround(place))];
    const float part = InverseLerp(0.1f, 0.9f, place - std::floor(place));
    if (onChangedCardPos)
        onChangedCardPos(part, *cues[static_cast<size_t>(place)],
                         *cues[static_cast<size_t>(std::ceil(place))]);
    if (nearest == selected) return;
    selected = nearest;
    for (const auto& card : cards)
        card->Get<InteractiveCueCard>()->SetChosen(card->Get<InteractiveCueCard>()->Cue() == selected);
    if (onChangedCard) onChangedCard(*selected);
}
