/*
 * Presents a cue on the menu's table, and lets new ones appear out of an opening case. Show stores
 * the cue, the news and the function to run afterwards, then pushes the screen; OnEnabled sets
 * texts, camera and turntable from them and starts DoShow for the timed part. Confirming closes
 * the screen and runs the stored function, and ShowAll uses this to present several cues one after
 * another.
 */
#include "screens/cues/CueBoughtScreen.h"

#include "cues/OnTableCues.h"
#include "cues/PoolCueDefinition.h"
#include "engine/core/Operations.h"
#include "play/PoolStarter.h"
#include "screens/cues/CueCards.h"
#include "screens/cues/CueTurntable.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <array>
#include <utility>

DESCRIBED(CueBoughtScreen)

void CueBoughtScreen::ListOperations(OperationList& list) {
    list.Add("OnPressConfirm", &CueBoughtScreen::OnPressConfirm);
}

void CueBoughtScreen::Show(const PoolCueDefinition& cue, News news, std::function<void()> onComplete) {
    auto* screen = NavigationManager::instance()->GetObject<CueBoughtScreen>();
    if (!screen) return;
    // Set before the push, because OnEnabled reads them. The cue is kept as a pointer and must
    // outlive its time on the screen.
    screen->cue = &cue;
    screen->news = news;
    screen->onComplete = std::move(onComplete);
    NavigationManager::instance()->Push(screen, true);
}

void CueBoughtScreen::ShowAll(std::vector<const PoolCueDefinition*> cues, std::function<void()> onComplete) {
    if (cues.empty()) {
        if (onComplete) onComplete();
        return;
    }
    const PoolCueDefinition& first = *cues.front();
    // The rest of the list travels in the function that runs on confirming. With three cues the
    // first is shown while two wait, then one, then none, and the empty list finally runs the
    // caller's onComplete.
    cues.erase(cues.begin());
    Show(first, News::Bought,
         [cues = std::move(cues), onComplete = std::move(onComplete)] { ShowAll(cues, onComplete); });
}

void CueBoughtScreen::OnEnabled() {
    if (!cue) return;
    // Indexed by News, so the order must match the enum. Only the last title has a place for the
    // cue's name; the others ignore it.
    constexpr std::array titles{"It is yours", "As good as new", "It has arrived", "{0} Purchased"};
    Loc::ChangeText(titleLabel, Loc::Format(titles[static_cast<size_t>(news)], cue->L10NCueName()));
    Loc::ChangeText(nameLabel, cue->L10NCueName());
    Loc::ChangeText(seasonLabel, SeasonName(cue->season()));
    if (auto* menu = MenuSceneController::instance()) {
        menu->starter->DestroyCreatedObjects();
        menu->ShowPerspectiveCamera(MenuCameraPosition::CareerMenu, true);
        menu->StopCameraController();
    }
    turntable->Begin(initialAimAngle);
    // Hidden from the start. DoShow brings the stats in once the case is open, and for a repaired
    // cue they stay hidden.
    UITools::SetActive(Ref<Component>(stats.Get()), false);
    Start(DoShow());
}

void CueBoughtScreen::OnDisabled() {
    if (OnTableCues* table = OnTableCues::instance()) table->HideAll();
}

Routine CueBoughtScreen::DoShow() {
    // A repaired cue is already known to the player, so it lies there without a case and with its
    // name showing. The other news use a case and keep name and season back until it has opened.
    const bool isInCase = news != News::Repaired;
    if (OnTableCues* table = OnTableCues::instance()) {
        table->HideAll();
        table->Show(*cue, 0, isInCase);
    }
    const auto showWhose = [this](bool isShown) {
        for (const Ref<Label>& label : {nameLabel, seasonLabel})
            UITools::SetActive(Ref<Component>(label.Get()), isShown);
    };
    showWhose(!isInCase); // else a surprise
    if (isInCase) {
        UISounds::Play("panel");
        co_await UIAnimTools::DoWaitRealTime(doorDelay);
        UISounds::Play("win", 0.7f);
        // The table is asked for again after the wait and not remembered from before it, since it
        // may be gone by then. The first case belongs to the cue shown at place 0 above.
        if (OnTableCues* table = OnTableCues::instance())
            co_await table->cueCases.front()->DoOpenDoorAnim(doorOpenDuration, Curve::EaseInOut(0, 0, 1, 1));
    }
    showWhose(true);
    if (!isInCase) {
        UISounds::Play("good");
        co_return;
    }
    UITools::SetActive(Ref<Component>(stats.Get()), true);
    stats->SetCue(*cue, false);
    co_await stats->DoShowLines(0.3f);
}

void CueBoughtScreen::OnPressConfirm() {
    NavigationManager::instance()->Pop();
    // The function is taken out of the member before it runs, because it may call Show, as ShowAll
    // does, and that stores a new one there. Run in place, it would be overwritten during its own
    // call; cleared afterwards, the next cue's function would be lost. Closing comes first, so
    // that a screen it opens isn't the one popped.
    if (const auto done = std::exchange(onComplete, {})) done();
}
