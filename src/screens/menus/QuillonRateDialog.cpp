#include "screens/menus/QuillonRateDialog.h"

#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/PoolRateCallerSettings.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(PoolRateStar)
DESCRIBED(QuillonRateDialog)
DESCRIBED(PoolRateCaller)

void PoolRateStar::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &PoolRateStar::Callback_OnClick);
}

void PoolRateStar::Init(int newIndex, QuillonRateDialog& newScreen) {
    index = newIndex;
    screen = &newScreen;
    SetStyle(false);
}

void PoolRateStar::SetStyle(bool active) {
    UITools::ChangeStyle(styledItem, active ? "Star.Active" : "Star.NotActive");
}

void PoolRateStar::Callback_OnClick() {
    if (screen) screen->OnStarPress(index);
}

// ---- The question ----

void QuillonRateDialog::Show() { NavigationManager::OpenModal<QuillonRateDialog>(); }

void QuillonRateDialog::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("Callback_OnConfirm", &QuillonRateDialog::Callback_OnConfirm);
}

void QuillonRateDialog::OnEnabled() {
    rating = 0;
    stars.ClearPool(true);
    for (int i = 0; i < 5; i++)
        if (auto* star = stars.NextElement<PoolRateStar>()) star->Init(i, *this);
    stars.RepositionTable(true);
}

void QuillonRateDialog::OnStarPress(int star) {
    rating = star + 1;
    for (int i = 0; i < stars.usedCount(); i++)
        stars.UsedObjects()[static_cast<size_t>(i)]->Get<PoolRateStar>()->SetStyle(i < rating);
}

void QuillonRateDialog::Callback_OnConfirm() {
    Analytics::StarRateEvent(rating).Send();
    PoolRateCallerSettings::instance()->OnUserRated();
    NavigationManager::instance()->Pop();
}

// ---- When ----

void PoolRateCaller::OnStarted() {
    NavigationManager* screens = NavigationManager::instance();
    if (!screens) return;
    popping = screens->onLayerPop.Subscribe(
        [=, this](const SceneObject* layer) { ShowRateIfAllowed(layer, screens->TopLayer()); });
    pushing = screens->onLayerPush.Subscribe(
        [=, this](const SceneObject* layer) { ShowRateIfAllowed(screens->TopPenultimateLayer(), layer); });
}

void PoolRateCaller::ShowRateIfAllowed(const SceneObject* hidden, const SceneObject* shown) {
    const auto& sessions = KoruPlayerSettings::instance()->Model().usageDataList;
    if (!hidden || !shown || sessions.empty()) return;
    const auto& last = *sessions.back();
    if (PoolRateCallerSettings::instance()->ShouldShow(last.coinsUsed, last.levelsPassed, hidden->name,
                                                       shown->name))
        Start(waiting, ShowRate());
}

Routine PoolRateCaller::ShowRate() {
    co_await Seconds{showDelay};
    PoolRateCallerSettings::instance()->OnDialogShow();
    QuillonRateDialog::Show();
}
