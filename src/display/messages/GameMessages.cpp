/*
 * Shows one message at a time and reports on it twice: onRead when its time is up, and onGone when
 * its way out has ended. Show starts DoShow, which hands over to DoLeave. Hide drops both
 * callbacks and raises the count in messages, by which DoLeave notices that its message has been
 * replaced.
 */
#include "display/messages/GameMessages.h"

#include "ui/tools/UITools.h"

DESCRIBED(GameMessages)

void GameMessages::Show(const std::string& title, const std::string& subtitle, const std::string& foul,
                        Conotation conotation, float duration, Completion<> onShowComplete,
                        Completion<> onComplete) {
    // Clears the old callbacks before the owner becomes active, so that OnEnabled finds none and
    // starts no leaving.
    Hide();
    Owner().SetActive(true);
    UITools::ChangeTextUpper(titleLabel, title);
    UITools::ChangeTextUpper(subtitleLabel, "- " + subtitle + " -");
    UITools::SetActive(itemsToHide, false);
    UITools::SetActive(resetable.resetAlphaScale, true);
    (subtitle.empty() ? titleStyle : titleSubtitleStyle).Apply();
    if (!foul.empty()) foulStyle.Apply();
    (conotation == Conotation::Bad ? badStyle : goodStyle).Apply();

    isBad = conotation == Conotation::Bad;
    onRead = std::move(onShowComplete);
    onGone = std::move(onComplete);
    if (IsActive()) {
        Start(DoShow(duration));
    } else { // the screen is hidden, but play goes on
        onRead();
        onGone();
    }
}

Routine GameMessages::DoShow(float duration) {
    if (const auto& in = isBad ? inAnimationBad : inAnimationGood) co_await in->PlayAndWaitTillOver();
    co_await Seconds{duration};
    Start(DoLeave());
}

Routine GameMessages::DoLeave() {
    // onRead may call Show or Hide, and both raise the count. If it was 4 and is now 5, this
    // routine ends, or it would play its way out over the new message.
    const int message = messages;
    onRead();
    if (message != messages) co_return; // it has brought the next one
    if (const auto& out = isBad ? outAnimationBad : outAnimationGood) co_await out->PlayAndWaitTillOver();
    UITools::SetActive(resetable.resetAlphaScale, false); // what it stood in for comes back
    onGone();
}

// Another screen has covered it, and whoever waits for it still does.
void GameMessages::OnEnabled() {
    if (onRead || onGone) Start(DoLeave());
}

void GameMessages::Hide() {
    messages++;
    onRead.Clear();
    onGone.Clear();
    StopRoutines();
    resetable.Reset();
    Owner().SetActive(false);
}
