#include "screens/energy/ConsumeChipScreen.h"

#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "engine/widgets/Tween.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "screens/energy/EnergyDialog.h"
#include "table/CoinSlotDoor.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <cmath>

DESCRIBED(ConsumeChipScreen)

namespace {

bool IsChipAvailable() {
    const EnergyManager& energy = *EnergyManager::instance();
    return energy.isFreeEnergy() || energy.ownedPlayCoins() > 0;
}

constexpr Vector3 aboveTheSlot{0, 120, 0}, inTheSlot{}; // when the camera is there

} // namespace

void ConsumeChipScreen::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &ConsumeChipScreen::Callback_OnClick);
}

void ConsumeChipScreen::Show(std::function<void()> whenDone) {
    NavigationManager* screens = NavigationManager::instance();
    auto* screen = screens ? screens->GetObject<ConsumeChipScreen>() : nullptr;
    if (!screen) return whenDone();
    screen->onComplete = std::move(whenDone);
    screen->isInserting = screen->hasAsked = false;
    if (screens->ContainsLayer(&screen->Owner()))
        screen->Init();
    else
        screens->Push(&screen->Owner(), true);
}

void ConsumeChipScreen::Init() {
    StopRoutines();
    UITools::SetActive(Ref<Component>(light.Get()), false);
    UITools::SetActive(Ref<Component>(chip.Get()), IsChipAvailable());
    ShowHint();
    isInserting = IsChipAvailable();
    Start(isInserting ? DoInsert() : DoFaceSlot(false));
}

Routine ConsumeChipScreen::DoFaceSlot(bool hasChip) {
    MenuSceneController* menu = MenuSceneController::instance();
    CoinSlotDoor* door = CoinSlotDoor::instance();
    if (!menu || !menu->starter->ui || !door) co_return;
    menu->StopCameraController();
    co_await door->DoAnimateCameraFromCurrentPositionToFaceDoor(menu->starter->ui->perspectiveCamera,
                                                                hasChip);
}

// Who has energy for less than a chip wants to know when it is a whole one.
void ConsumeChipScreen::ShowHint() {
    if (IsChipAvailable()) return UITools::ClearText(hint);
    const int seconds = static_cast<int>(std::ceil(EnergyManager::instance()->secToNextCoin()));
    const L10NString next = Loc::Format("next in {0}:{1:00}", seconds / 60, seconds % 60).ToSentence();
    Loc::ChangeText(hint, Loc::Format("{0}\n{1}", L10N("No chip left. Tap for more."), next));
}

Routine ConsumeChipScreen::DoInsert() {
    SceneObject& object = chip->Owner();
    co_await NextFrame{}; // the counter has its place
    if (counter) object.transform.SetPosition(counter->transform.Position());
    object.transform.SetLocalScale({0.25f, 0.25f, 1});
    BeginTween<PositionTween>(object, 1, aboveTheSlot).easing = Easing::CubicInOut;
    BeginTween<ScaleTween>(object, 1, Vector3{1, 1, 1}).easing = Easing::CubicInOut;
    Start(DoFaceSlot(true));
    co_await UIAnimTools::DoWaitRealTime(1.1f);
    BeginTween<PositionTween>(object, 0.25f, inTheSlot).easing = Easing::CubicIn;
    BeginTween<ScaleTween>(object, 0.25f, Vector3{1, 0.04f, 1}).easing = Easing::CubicIn;
    co_await UIAnimTools::DoWaitRealTime(0.25f);
    UISounds::Play("coins");
    UITools::SetActive(Ref<Component>(chip.Get()), false);
    UITools::SetActive(Ref<Component>(light.Get()), true);
    co_await UIAnimTools::DoWaitRealTime(0.35f);
    while (NavigationManager::instance()->TopLayer() != &Owner()) // something else wants to be read first
        co_await NextFrame{};
    NavigationManager::instance()->Pop();
    onComplete();
}

void ConsumeChipScreen::Callback_OnClick() {
    if (isInserting) return;
    hasAsked = true;
    EnergyDialog::Show("");
}

void ConsumeChipScreen::OnFrame(float seconds) {
    UILayer::OnFrame(seconds); // who goes back keeps his chip
    if (isInserting) return;
    ShowHint();
    if (NavigationManager::instance()->TopLayer() != &Owner()) return;
    if (IsChipAvailable())
        Init();
    else if (hasAsked)
        NavigationManager::instance()->Pop(); // he wants no more
}
