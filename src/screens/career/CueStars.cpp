#include "screens/career/CueStars.h"

#include "career/PlayerCareerStages.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Application.h"
#include "engine/core/Operations.h"
#include "foundation/switches/KoruTest.h"
#include "play/stages/WinScreenParams.h"
#include "screens/cues/SwitchCueOnCueDetails.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>
#include <utility>

DESCRIBED(SelectedCueCard)
DESCRIBED(CueStarsCard)
DESCRIBED(SwitchCueOnCareerLayer)

namespace {

// Of the cards of its level.
float ShareOf(const PoolCueDefinition::CueLevelDescriptor& level) {
    const int needed = level.upgradeableParams ? level.upgradeableParams->cardsToCollect : 0;
    return needed > 0 ? Clamp01(static_cast<float>(level.collectedCardsAtLevel) / static_cast<float>(needed))
                      : 1.0f;
}

} // namespace

// ---- Its card ----

void SelectedCueCard::Show(const PoolCueDefinition& shown, int starsToCome) {
    cue = &shown;
    toCome = starsToCome;
    StopRoutines();
    waiting.clear();
    isFlying = false;
    starPool.ClearPool(true);
    UITools::ChangeSprite(cueSprite, cue->spriteName);
    Loc::ChangeText(nameLabel, cue->L10NCueName());
    UITools::ChangeText(collectedStarsLabel,
                        PlayerCareerStages::instance()->TotalStarsCollectedForCue(*cue) - toCome);
    ShowCount(toCome);
    UITools::SetFill(fillSprite, ShareOf(cue->LevelWithoutCards(toCome)));
}

void SelectedCueCard::OnDisabled() {
    if (cue) Show(*cue);
}

void SelectedCueCard::ShowCount(int cardsMissing) {
    const auto level = cue->LevelWithoutCards(cardsMissing);
    UITools::ChangeText(collectedCountLabel, level.upgradeableParams
                                                 ? std::to_string(level.collectedCardsAtLevel) + "/" +
                                                       std::to_string(level.upgradeableParams->cardsToCollect)
                                                 : "");
}

void SelectedCueCard::AddStarAnim(const Widget& from) {
    if (!cue || toCome <= static_cast<int>(waiting.size())) return;
    waiting.push_back(from.GetTransform().Position());
    if (!std::exchange(isFlying, true)) Start(DoFly());
}

Routine SelectedCueCard::DoFly() {
    while (!waiting.empty()) {
        const Transform& sky = starPool.parent->transform;
        const Vector3 start = sky.PointToLocal(waiting.front());
        auto* star = starPool.NextElement<Widget>();
        co_await UIAnimTools::DoMoveFromTo(&star->Owner(), start, {}, starDuration);
        starPool.ClearPool(true);
        co_await DoFill(toCome);
        waiting.pop_front();
        toCome--;
        ShowCount(toCome);
        UITools::ChangeText(collectedStarsLabel,
                            PlayerCareerStages::instance()->TotalStarsCollectedForCue(*cue) - toCome);
    }
    isFlying = false;
}

// One card further. Past a level it runs up to the end and on from the beginning.
Routine SelectedCueCard::DoFill(int cardsMissing) {
    const auto before = cue->LevelWithoutCards(cardsMissing),
               after = cue->LevelWithoutCards(cardsMissing - 1);
    const bool passesLevel = before.upgradeableParams != after.upgradeableParams;
    const float from = ShareOf(before), to = ShareOf(after) + (passesLevel ? 1.0f : 0.0f);
    const auto show = [this](float fill) { UITools::SetFill(fillSprite, fill > 1 ? fill - 1 : fill); };
    double passed = 0;
    while (passed < durationForFill) {
        show(std::lerp(from, to, static_cast<float>(passed / durationForFill)));
        co_await NextFrame{};
        passed += Application::Current().clock.RealDelta();
    }
    show(to);
}

// ---- On the result ----

void CueStarsCard::Show(const WinScreenParams& result) {
    const bool isShown = result.showCueImprovement && result.cue && !KoruTest::isStarAnimOnCareer();
    Owner().SetActive(isShown);
    if (!isShown) return;
    from = result.prevStarsForCue;
    to = std::min(result.curStarsForCue, static_cast<int>(stars.size()));
    card->Show(*result.cue, to - from);
}

void CueStarsCard::Begin() {
    if (IsActive()) Start(DoShow());
}

Routine CueStarsCard::DoShow() {
    co_await UIAnimTools::DoWaitRealTime(delay);
    for (int star = from; star < to; star++)
        card->AddStarAnim(*stars[static_cast<size_t>(star)]);
}

// ---- Another one ----

void SwitchCueOnCareerLayer::ListOperations(OperationList& list) {
    list.Add("OnButton_Exit", &SwitchCueOnCareerLayer::OnButton_Exit);
}

void SwitchCueOnCareerLayer::Show(std::function<void(const PoolCueDefinition&)> newOnChanged,
                                  std::function<void()> newOnExit) {
    onChanged = std::move(newOnChanged);
    onExit = std::move(newOnExit);
    Owner().SetActive(true);
    const PoolCueDefinition& used = *PoolCueConfig::instance()->GetUsedCue();
    strip->Show(used, [this](const PoolCueDefinition& cue) { Choose(cue); }, {});
    Choose(used);
}

void SwitchCueOnCareerLayer::Choose(const PoolCueDefinition& cue) {
    chosen = &cue;
    Loc::ChangeText(actionLabel,
                    cue.canBeUsedSinglePlayer()
                        ? Loc::Format("Tap to select the {0:cue_name}", cue.L10NCueName())
                        : Loc::Format("The {0:cue_name} can't be played yet", cue.L10NCueName()));
    if (onChanged) onChanged(cue);
}

void SwitchCueOnCareerLayer::OnButton_Exit() {
    Owner().SetActive(false);
    if (chosen && chosen->canBeUsedSinglePlayer()) {
        UISounds::Play("good", 0.7f);
        chosen->SetSelected();
        chosen->Use();
    }
    if (onExit) onExit();
}
