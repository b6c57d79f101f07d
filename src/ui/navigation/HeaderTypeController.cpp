#include "ui/navigation/HeaderTypeController.h"

#include "base/Log.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(HeaderTypeController)
DESCRIBED(PlayButtonWidget)

bool HeaderTypeController::HeaderConfig::IsAccetpableForType(HeaderType type) const {
    return type == headerType || std::ranges::count(additionalTypes, type) > 0;
}

void HeaderTypeController::ShowHeader(HeaderType type) {
    Log::Info("Show HEADER " + EnumText(type));
    UITools::SetActive(coinsAndCash, type == HeaderType::CoinsAndCash);
    UITools::SetActive(multiplayer, type == HeaderType::Multiplayer);
    UITools::SetActive(economy, type == HeaderType::Economy);
    for (const HeaderConfig& header : headers)
        UITools::SetActive(header.container, header.IsAccetpableForType(type));
}

void HeaderTypeController::Show(HeaderType type) {
    NavigationManager* screens = NavigationManager::instance();
    if (auto* header = screens ? screens->GetObject<HeaderTypeController>() : nullptr)
        header->ShowHeader(type);
}

HeaderTypeController::HeaderType HeaderTypeController::GetActiveHeaderType() const {
    if (UITools::IsActiveSelf(coinsAndCash)) return HeaderType::CoinsAndCash;
    if (UITools::IsActiveSelf(multiplayer)) return HeaderType::Multiplayer;
    for (const HeaderConfig& header : headers)
        if (UITools::IsActiveSelf(header.container)) return header.headerType;
    return HeaderType::None;
}

SceneObject* HeaderTypeController::GetActiveHeader() const {
    const HeaderType type = GetActiveHeaderType();
    if (type == HeaderType::None) return nullptr;
    return (type == HeaderType::CoinsAndCash ? coinsAndCashHeader : multiplayerHeader).Get();
}

SceneObject* HeaderTypeController::GetActiveHeaderPanel() const {
    const HeaderType type = GetActiveHeaderType();
    if (type == HeaderType::None) return nullptr;
    return (type == HeaderType::CoinsAndCash ? coinsPanelLayer : multiplayerPanelLayer).Get();
}

SceneObject* HeaderTypeController::GetCoinControlForCurrency(CurrencyType type) const {
    SceneObject* last = nullptr;
    for (const Ref<SceneObject>& control : currencyControls) {
        const auto* counter = control ? control->Get<CurrencyCounter>() : nullptr;
        if (!counter || counter->currencyType() != type) continue;
        last = control.Get();
        if (last->IsActive()) break;
    }
    return last;
}

void PlayButtonWidget::SetBelowPoint(Vector3 localPosition) {
    const Widget* widget = Get<Widget>();
    const float height = widget ? static_cast<float>(widget->Height()) : 0;
    GetTransform().SetLocalPosition(localPosition - Vector3{0, height / 2 + padding, 0});
}
