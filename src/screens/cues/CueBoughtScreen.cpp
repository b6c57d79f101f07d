#include "screens/cues/CueBoughtScreen.h"

#include "cues/PoolCueDefinition.h"
#include "engine/core/Operations.h"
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
    NavigationManager& screens = *NavigationManager::instance();
    auto* screen = screens.GetObject<CueBoughtScreen>();
    if (!screen) return;
    constexpr std::array titles{"It is yours!", "As good as new", "It has arrived!"};
    screen->onComplete = std::move(onComplete);
    Loc::ChangeText(screen->titleLabel, L10N(titles[static_cast<size_t>(news)]));
    Loc::ChangeText(screen->nameLabel, cue.L10NCueName());
    Loc::ChangeText(screen->seasonLabel, Loc::Format("season {0}", cue.season() + 1).ToTitle());
    UITools::ChangeSprite(screen->cueSprite, cue.spriteName);
    UITools::ChangeStyle(screen->glow, "Glow.Card." + std::string(EnumText(cue.cardDefinition.type)));
    screens.PushModal(&screen->Owner());
    UISounds::Play("good");
}

void CueBoughtScreen::OnPressConfirm() {
    NavigationManager::instance()->Pop();
    if (const auto done = std::exchange(onComplete, {})) done();
}
