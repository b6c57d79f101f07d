/*
 * Tells a player that a connection is lost and how long the wait still lasts. The two public ways
 * in choose words and a threshold, and SetTimeRemaining uses that to switch between small line and
 * large dialog.
 */
#include "display/messages/DisconnectContainer.h"

#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(DisconnectContainer)

void DisconnectContainer::ShowForLocalDisconnected(float waitingTime) {
    // Set before Show, which already compares against it. Of 30 seconds, the first 4 show the
    // small line and the dialog comes at 26.
    minTimeToShowMainDialog = waitingTime - 4;
    const std::string title = L10N("connecting...").ToSentence().ToString() + "\n" +
                              L10N("Please don't leave the match!").ToString();
    Show(title, L10N("time left: ").ToTitle().ToString(), waitingTime);
}

void DisconnectContainer::ShowForRemoteDisconnected(float waitingTime) {
    // The dialog comes 6 seconds in, but no later than at 10 left: 30 gives 24, and 12 gives 10.
    minTimeToShowMainDialog = std::max(10.0f, waitingTime - 6);
    Show(L10N("waiting for opponent...").ToTitle().ToString(), L10N("you win in: ").ToTitle().ToString(),
         waitingTime);
}

void DisconnectContainer::Show(std::string title, const std::string& prefix, float seconds) {
    timeRemainingPrefix = prefix;
    UITools::ChangeText(mainLabel, title);
    std::ranges::replace(title, '\n', ' '); // the small one has one line
    UITools::ChangeText(bottomLabel, title);
    Owner().SetActive(true);
    SetTimeRemaining(seconds);
}

void DisconnectContainer::SetTimeRemaining(float seconds) {
    // The cast drops the fraction, so 9.9 reads as 9.
    UITools::ChangeText(subLabel, timeRemainingPrefix + std::to_string(static_cast<int>(seconds)));
    UITools::SetActive(bottomContainer, seconds > minTimeToShowMainDialog);
    UITools::SetActive(mainDialog, seconds <= minTimeToShowMainDialog);
}

void DisconnectContainer::Hide() { Owner().SetActive(false); }
