#include "screens/energy/ConsumeChipScreen.h"

#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "screens/energy/EnergyDialog.h"
#include "screens/energy/PlayCoinsContainer.h"
#include "table/CoinSlotDoor.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(ChipSlotLayer)
DESCRIBED(ConsumeChipScreen)
DESCRIBED(ChipAnimationScreen)

namespace {

constexpr float darkening = 0.4f; // seconds

bool IsChipAvailable() {
    const EnergyManager& energy = *EnergyManager::instance();
    return energy.isFreeEnergy() || energy.ownedPlayCoins() > 0;
}

} // namespace

// ---- Any slot ----

void ChipSlotLayer::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &ChipSlotLayer::Callback_OnClick);
}

void ChipSlotLayer::Open(std::function<void()> whenDone) {
    NavigationManager& screens = *NavigationManager::instance();
    onComplete = std::move(whenDone);
    isInserting = hasAsked = false;
    if (screens.ContainsLayer(&Owner()))
        Init();
    else
        screens.Push(&Owner(), true);
}

void ChipSlotLayer::Init() {
    StopRoutines();
    chip->Hide();
    chips->SetLeaving(false);
    if (CoinSlot* slot = Slot()) slot->HideAnimations();
    UITools::SetActive(Ref<Component>(light.Get()), false);
    isInserting = IsChipAvailable();
    Loc::ChangeText(hint, isInserting ? Loc::Empty() : L10N("No chip left. Tap for more."));
    Start(isInserting ? DoInsert() : DoFaceSlot(false));
}

void ChipSlotLayer::SetDark(bool dark) {
    NavigationManager* screens = NavigationManager::instance();
    if (std::exchange(isDark, dark) != dark && screens)
        screens->ShowTransition(dark ? "FadeOut" : "FadeIn", 0, darkening);
}

void ChipSlotLayer::OnDisabled() {
    isInserting = false;
    SetDark(false);
    if (CoinSlot* slot = Slot()) slot->HideAnimations();
}

Routine ChipSlotLayer::DoInsert() {
    for (int layouts = 0; layouts < 3; layouts++) // until the chips have their places
        co_await NextFrame{};
    Start(DoFaceSlot(true));
    if (const Widget* from = chips->GetConsumedCoin()) {
        chips->SetLeaving(true);
        co_await chip->DoFly(chip->Over(*from), BeforeSlot());
        chip->Hide();
    }
    if (CoinSlot* slot = Slot()) co_await slot->DoRunCoinInAnimation();
    UISounds::Play("coins");
    UITools::SetActive(Ref<Component>(light.Get()), true);
    SetDark(true);
    co_await UIAnimTools::DoWaitRealTime(darkening);
    while (NavigationManager::instance()->TopLayer() != &Owner()) { // something else wants to be read first
        SetDark(false);
        co_await NextFrame{};
    }
    OnInserted();
    NavigationManager::instance()->Pop();
    onComplete();
}

void ChipSlotLayer::Callback_OnClick() {
    if (isInserting) return;
    hasAsked = true;
    EnergyDialog::Show(EnergyDialog::CallerType::Game);
}

void ChipSlotLayer::OnFrame(float seconds) {
    UILayer::OnFrame(seconds); // who goes back keeps his chip
    if (isInserting || NavigationManager::instance()->TopLayer() != &Owner()) return;
    if (IsChipAvailable())
        Init();
    else if (hasAsked)
        NavigationManager::instance()->Pop(); // he wants no more
}

// ---- That of the table ----

void ConsumeChipScreen::Show(std::function<void()> whenDone) {
    NavigationManager* screens = NavigationManager::instance();
    auto* screen = screens ? screens->GetObject<ConsumeChipScreen>() : nullptr;
    screen ? screen->Open(std::move(whenDone)) : whenDone();
}

CoinSlot* ConsumeChipScreen::Slot() const {
    const CoinSlotDoor* door = CoinSlotDoor::instance();
    return door ? door->slot.Get() : nullptr;
}

// As the camera will see it.
ChipAnimation::Pose ConsumeChipScreen::BeforeSlot() const {
    const CoinSlotDoor* door = CoinSlotDoor::instance();
    return door ? ChipAnimation::SeenBy(door->markerForCameraPosition->transform, door->cameraFieldOfView,
                                        door->slot->markerForCoinPosition->transform)
                : ChipAnimation::Pose{.rotation = Quaternion::Euler(-90, 0, 0), .scale = 3000};
}

Routine ConsumeChipScreen::DoFaceSlot(bool hasChip) {
    MenuSceneController* menu = MenuSceneController::instance();
    CoinSlotDoor* door = CoinSlotDoor::instance();
    if (!menu || !menu->starter->ui || !door) co_return;
    menu->StopCameraController();
    co_await door->DoAnimateCameraFromCurrentPositionToFaceDoor(menu->starter->ui->perspectiveCamera,
                                                                hasChip);
}

// ---- One before all screens ----

void ChipAnimationScreen::Show(std::function<void()> whenDone) {
    NavigationManager::instance()->GetObject<ChipAnimationScreen>()->Open(std::move(whenDone));
}

ChipAnimation::Pose ChipAnimationScreen::BeforeSlot() const {
    return ChipAnimation::Of(slot->markerForCoinPosition->transform);
}

// It is drawn before all widgets, dialogs too.
void ChipAnimationScreen::OnFrame(float seconds) {
    ChipSlotLayer::OnFrame(seconds);
    slot->Owner().SetActive(NavigationManager::instance()->TopLayer() == &Owner());
}

void ChipAnimationScreen::OnInserted() { EnergyManager::instance()->ConsumeCoin(1); }
