#include "screens/menus/RateLayerContoller.h"

#include "engine/core/Operations.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/RateSettings.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(RateLayerContoller)
DESCRIBED(BrisaRateCaller)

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

void BrisaRateCaller::OnFrame(float seconds) {
    timeSinceCheckedForUpdate += seconds;
    if (calledRate || timeSinceCheckedForUpdate <= delayBetweenChecks) return;
    timeSinceCheckedForUpdate = 0;
    CheckIfNeedsToShowRate();
}

void BrisaRateCaller::CheckIfNeedsToShowRate() {
    NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    if (!top || std::ranges::find(showLayers, top->name) == showLayers.end()) return;
    const bool hasStore = !KoruSupportMenu::instance()->appUrl("", false).empty();
    if (!hasStore || !KoruPlayerSettings::instance()->CanUseRate()) return;
    if (!RateSettings::instance()->ShouldShowRate()) return;
    auto* layer = screens->GetObject<RateLayerContoller>();
    calledRate = layer != nullptr;
    if (layer) screens->PushModal(&layer->Owner());
}
