/*
 * Shows two lines of text between an optional way in and way out, then switches itself off.
 */
#include "display/messages/CentreGameMessage.h"

#include "ui/tools/UITools.h"

DESCRIBED(CentreGameMessage)

void CentreGameMessage::Hide() {
    Owner().SetActive(false);
    StopRoutines();
    reset.Reset();
}

void CentreGameMessage::Show(const std::string& mainText, const std::string& subtext, float seconds) {
    // Stops the routine of the message before, which would otherwise switch this one off too
    // early, and resets its half-played animations.
    Hide();
    Owner().SetActive(true);
    UITools::ChangeText(mainLabel, mainText);
    UITools::ChangeText(sublabel, subtext);
    Start(ShowText(seconds));
}

Routine CentreGameMessage::ShowText(float seconds) {
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    co_await RealSeconds{seconds};
    if (outAnimation) co_await outAnimation->PlayAndWaitTillOver();
    Owner().SetActive(false);
}
