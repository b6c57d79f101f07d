#include "players/FirstSteps.h"

#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"

namespace {

using Model = ProtoModels::PlayerModel;

void Remember(int32_t Model::*times) {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (player.Model().*times > 0) return;
    player.Model().*times = 1;
    player.Save();
}

} // namespace

std::string FirstSteps::Hint(bool canMoveBall, bool isFirstBreak) {
    const Model& done = KoruPlayerSettings::instance()->Model();
    if (done.aimTutorialShownTimes == 0) return L10N("Pull the cue down and let go").ToString();
    if (!canMoveBall) return {};
    if (done.markTutorialShownTimes == 0) return L10N("Drag the ring to move the white").ToString();
    return isFirstBreak ? "" : L10N("Ball in hand: drag the white anywhere").ToString();
}

void FirstSteps::OnBallMoved() { Remember(&Model::markTutorialShownTimes); }
void FirstSteps::OnStrike() { Remember(&Model::aimTutorialShownTimes); }
