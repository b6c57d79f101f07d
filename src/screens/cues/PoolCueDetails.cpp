#include "screens/cues/PoolCueDetails.h"

#include "cues/OnTableCues.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "play/PoolStarter.h"
#include "screens/cues/CuePanel.h"
#include "screens/cues/CueTurntable.h"
#include "screens/cues/SwitchCueOnCueDetails.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(PoolCueDetails)

namespace {

int ArenaOf(const PoolCueDefinition& cue) {
    for (const PoolCueManufacturer& maker : PoolCueConfig::instance()->cueManufacturers)
        for (const auto& section : maker.sections)
            for (const auto& entry : section.cues)
                if (entry.cueDefinition() == &cue)
                    return entry.overrideArena ? entry.arenaIndex : section.arenaIndex;
    return 0;
}

} // namespace

void PoolCueDetails::Open(const PoolCueDefinition* cue,
                          std::function<std::optional<CueAction>(const PoolCueDefinition&)> ownAction) {
    auto* screen = NavigationManager::instance()->GetObject<PoolCueDetails>();
    if (!screen) return;
    screen->cue = cue ? cue : PoolCueConfig::instance()->GetUsedCue();
    screen->panel->ownAction = std::move(ownAction);
    NavigationManager::instance()->Push(screen, true);
}

void PoolCueDetails::ListOperations(OperationList& list) {
    list.Add("Callback_Hide", &PoolCueDetails::Callback_Hide);
}

void PoolCueDetails::Callback_Hide() { NavigationManager::instance()->Pop(); }

void PoolCueDetails::OnCreated() {
    for (const PartButton& section : sectionButtons)
        section.button->onSelected = [this, side = section.side](UITabButton&) { turntable->TurnTo(side); };
    panel->place = "UICardDetailsScreen";
    panel->onChange = [this] { switchCue->RefreshCards(); };
}

void PoolCueDetails::OnEnabled() {
    if (!cue) cue = PoolCueConfig::instance()->GetUsedCue();
    if (auto* menu = MenuSceneController::instance()) {
        menu->starter->DestroyCreatedObjects();
        menu->ShowPerspectiveCamera(MenuCameraPosition::CareerMenu, true);
        menu->StopCameraController();
    }
    turntable->Begin(initialAimAngle);
    if (cue->isOwned()) cue->SetLookedAt();
    ShowArena(ArenaOf(*cue));
    panel->Show(*cue);
    ShowOnTable(0, *cue, *cue);
    switchCue->Show(
        *cue,
        [this](const PoolCueDefinition& chosen) {
            cue = &chosen;
            if (cue->isOwned()) cue->SetLookedAt();
            ShowArena(ArenaOf(*cue));
            panel->Show(*cue);
        },
        [this](float part, const PoolCueDefinition& current, const PoolCueDefinition& next) {
            ShowOnTable(part, current, next);
        });
}

void PoolCueDetails::OnDisabled() {
    ShowArena(0);
    if (OnTableCues* table = OnTableCues::instance()) table->HideAll();
}

void PoolCueDetails::ShowArena(int index) const {
    const auto* menu = MenuSceneController::instance();
    if (menu && panel && panel->ownAction) menu->starter->SetArena(menu->starter->GetTableConfig(0), index);
}

void PoolCueDetails::ShowOnTable(float part, const PoolCueDefinition& current,
                                 const PoolCueDefinition& next) {
    OnTableCues* table = OnTableCues::instance();
    if (!table) return;
    table->HideAll();
    if (part < 0.9f) SetDisplace(current, 0, -part);
    if (part > 0.1f) SetDisplace(next, 1, 1 - part);
}

// -1 is out at the left, 1 still at the right.
void PoolCueDetails::SetDisplace(const PoolCueDefinition& shown, size_t place, float progress) {
    OnTableCues& table = *OnTableCues::instance();
    TransformDisplacer* object = table.Show(shown, place, !shown.isOwned());
    if (!shown.isOwned()) table.cueCases[place]->SetDoorOpen(openCase);
    if (!object || !object->transformToDisplace) return;
    const float way = Clamp01(std::fabs(progress)), size = Lerp(1, toScale, way);
    object->transformToDisplace->transform.SetLocalPosition(
        (progress > 0 ? rightDisplacePos : leftDisplacePos) * way);
    object->transformToDisplace->transform.SetLocalScale({size, size, size});
}

void PoolCueDetails::OnFrame(float seconds) {
    ShowPart();
    UILayer::OnFrame(seconds);
}

// The part that the view is nearest to.
void PoolCueDetails::ShowPart() {
    if (sectionButtons.empty()) return;
    const auto distance = [this](const PartButton& section) {
        return std::fabs(section.side - turntable->Side());
    };
    const PartButton& nearest = *std::ranges::min_element(sectionButtons, {}, distance);
    for (const PartButton& section : sectionButtons)
        if (section.button->isActive() != (&section == &nearest))
            section.button->SetTabActive(&section == &nearest);
    const auto* description = cue->GetCuePartDescription(nearest.part);
    Loc::ChangeText(partDescriptionLabel, description ? description->L10NPartDescription() : L10N(""));
}
