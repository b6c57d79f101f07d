#include "screens/menus/RateLayerContoller.h"

#include "engine/core/Operations.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/RateSettings.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <array>

DESCRIBED(RateLayerContoller)
DESCRIBED(BrisaRateCaller)
DESCRIBED(RateCaller)

void RateLayerContoller::ListOperations(OperationList& list) {
    list.Add("OnYes", &RateLayerContoller::OnYes);
    list.Add("OnNo", &RateLayerContoller::OnNo);
    list.Add("OnLater", &RateLayerContoller::OnLater);
}

void RateLayerContoller::OnEnabled() {
    RateSettings::instance()->OnRateDialogShown();
    Loc::ChangeText(yesLabel, L10N("yes").ToTitle());
    Loc::ChangeText(noLabel, L10N("no").ToTitle());
    Ask(Question::Enjoying);
}

void RateLayerContoller::Ask(Question next) {
    question = next;
    Loc::ChangeText(textLabel,
                    next == Question::Enjoying ? L10N("Are you enjoying this game?")
                    : next == Question::Rate
                        ? L10N("Would you like to support this game by rating it on the store?")
                        : L10N("We are very sorry to hear that :( Would you like to comment on how we can "
                               "improve it?"));
}

void RateLayerContoller::Answer(bool isYes) {
    if (question == Question::Enjoying) {
        RateSettings::instance()->OnUserEnjoying(isYes);
        return Ask(isYes ? Question::Rate : Question::Suggestion);
    }
    if (isYes) {
        KoruPlayerSettings& player = *KoruPlayerSettings::instance();
        const ConfigBase& config = *ConfigBase::instance();
        if (question == Question::Rate)
            KoruSupportMenu::instance()->showRateApp(config.rateProvider);
        else
            KoruSupportMenu::instance()->SubmitFeedback(
                player.GetName(), config.printAppName(),
                KoruServerRequestsBackend::instance()->cachedPlayerId());
        player.model.Change([](auto& model) { model.playerRatedApp = true; });
        RateSettings::instance()->OnUserRated();
    }
    OnLater();
}

void RateLayerContoller::OnLater() { NavigationManager::instance()->Pop(true); }

// ---- When ----

namespace {

bool CanBeAsked() {
    const bool hasStore = !KoruSupportMenu::instance()->appUrl("", false).empty();
    return hasStore && KoruPlayerSettings::instance()->CanUseRate();
}

void AskToRate() {
    constexpr std::array reasons{
        "If you like this game, please Rate It! More ratings means more New Features!",
        "By rating this game you are helping us to keep adding new stuff to make it better!",
        "Like this Game? Give your support by Rating!",
        "We hope you enjoy this game! Please support us by Rating!",
    };
    BrisaDialog::instance()->ShowYesNo(
        L10N("your support counts!").ToTitle(), L10N(KoruFormat::RandomFrom(reasons)), L10N("rate").ToTitle(),
        L10N("later").ToTitle(), [](bool isYes) {
            NavigationManager::instance()->Pop(true);
            if (!isYes) return;
            KoruPlayerSettings::instance()->model.Change([](auto& player) { player.playerRatedApp = true; });
            KoruSupportMenu::instance()->showRateApp(ConfigBase::instance()->rateProvider);
        });
    Analytics::RateEvent(Analytics::RateEvent::RateType::RateOpen).Send();
}

} // namespace

void RateCaller::OnApplicationPause(bool paused) {
    const NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    const BrisaDialog* dialog = top ? BrisaDialog::instance() : nullptr;
    if (paused || !dialog || screens->ContainsLayer(dialog->dialogSceneObject.Get())) return;
    if (std::ranges::count(noShowLayers, top->name) == 0 && CanBeAsked()) AskToRate();
}

void BrisaRateCaller::OnFrame(float seconds) {
    timeSinceCheckedForUpdate += seconds;
    if (calledRate || timeSinceCheckedForUpdate <= delayBetweenChecks) return;
    timeSinceCheckedForUpdate = 0;
    CheckIfNeedsToShowRate();
}

void BrisaRateCaller::CheckIfNeedsToShowRate() {
    NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    if (!top) return;
    const auto& listed = useShowLayers ? showLayers : noShowLayers;
    if ((std::ranges::find(listed, top->name) != listed.end()) != useShowLayers) return;
    if (!CanBeAsked() || !RateSettings::instance()->ShouldShowRate()) return;
    auto* layer = screens->GetObject<RateLayerContoller>();
    calledRate = layer != nullptr;
    if (layer) screens->PushModal(&layer->Owner());
}
