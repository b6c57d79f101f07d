/*
 * Picks the hint for a player from two counters in the saved profile, which the first strike and
 * the first moved ball set.
 */
#include "players/FirstSteps.h"

#include "foundation/localisation/L10NString.h"
#include "profile/KoruPlayerSettings.h"

namespace {

using StepsDone = ProtoModels::PlayerModel;

// Writes only while the counter is 0, so later strikes and moves leave the settings unchanged.
void RememberStep(int32_t StepsDone::*times) {
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    if (settings.Model().*times == 0) settings.model.Change([=](StepsDone& player) { player.*times = 1; });
}

} // namespace

std::string FirstSteps::Hint(bool canMoveBall, bool isAnywhere) {
    const StepsDone& done = KoruPlayerSettings::instance()->Model();
    // Striking is taught first, even with ball in hand.
    if (done.aimTutorialShownTimes == 0) return L10N("Pull the cue and let go").ToString();
    if (!canMoveBall) return {};
    if (done.markTutorialShownTimes == 0) return L10N("Drag the ring to move the white").ToString();
    return isAnywhere ? L10N("Ball in hand: drag the white anywhere").ToString() : "";
}

void FirstSteps::OnBallMoved() { RememberStep(&StepsDone::markTutorialShownTimes); }
void FirstSteps::OnStrike() { RememberStep(&StepsDone::aimTutorialShownTimes); }
