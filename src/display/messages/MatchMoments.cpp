/*
 * Puts the moments of a match into words and picks the display for them. If play waits for the
 * message, Tell uses gameMessages and passes the callback on; otherwise Show picks a display
 * beside the game. A note follows through DoNote. The UI last used is kept in shownOn, so that
 * Clear can empty it.
 */
#include "display/messages/MatchMoments.h"

#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/display/AppearingText.h"
#include "play/display/CentreGameMessage.h"
#include "play/display/FoulMessageWidget.h"
#include "play/display/GameMessages.h"
#include "play/display/UIAnimateMessage.h"
#include "play/display/UIScoreLabelsControl.h"

DESCRIBED(MatchMoments)

using MatchDisplay::Moment;

void MatchMoments::Tell(const PoolMatch& match, const Moment& moment, Completion<> onRead) {
    using Conotation = MatchDisplay::GameMessages::Conotation;
    // A moment that brings a callback of its own still gets through and replaces the awaited one.
    if (isAwaited && !onRead) return; // nothing cuts off what play waits for
    const MomentWords words = MomentWords::For(moment, match);
    const bool hasStar = moment.kind == Moment::Kind::Pot; // which may be shown with it
    // Has to come before shownOn changes, as Clear empties the UI used last.
    if (!words.title.empty() && !hasStar) Clear();
    StopRoutines();
    shownOn = match.ui;
    PoolMatchUI& ui = *match.ui;
    ui.appearingText->Hide();
    // A note alone comes at once; after a title of 2 seconds it comes at 2.5. A good one stays,
    // another goes after 4 seconds.
    if (!words.note.empty() && IsActive())
        Start(DoNote(shownOn, words.note, words.title.empty() ? 0 : words.seconds + 0.5f, words.isGood));
    // There is nothing to read, so play goes on at once.
    if (words.title.empty()) return onRead();
    if (!onRead) return Show(ui, moment, words);
    isAwaited = true;
    using enum Moment::Kind;
    // These are no one's fault, so they look good even when isGood is false.
    const bool isPlain = moment.kind == Turn || moment.kind == Break || moment.kind == Groups;
    ui.gameMessages->Show(words.title, words.subtitle, "",
                          words.isGood || isPlain ? Conotation::Good : Conotation::Bad, words.seconds,
                          {[self = Ref(this), onRead]() mutable {
                              // Lowered before onRead, which may tell the next moment: without a
                              // callback that one would be dropped. The component may be gone by
                              // now, but play is still told.
                              if (self) self->isAwaited = false;
                              onRead();
                          }},
                          {});
}

// Beside the game.
void MatchMoments::Show(PoolMatchUI& ui, const Moment& moment, const MomentWords& words) {
    using enum Moment::Kind;
    if (moment.kind == Foul) ui.scoreLabelsControl->StopAll(); // a pocket may still say so
    // A foul or timeout that is good for the player falls through to the displays below, by
    // whether it has a subtitle.
    if ((moment.kind == Foul || moment.kind == Timeout) && !words.isGood) {
        ui.foulMessage->SetFoulLabel(words.title);
        ui.foulMessage->SetDescriptionLabel(words.subtitle);
        ui.foulMessage->Play();
    } else if (moment.kind == Pot || !words.subtitle.empty()) {
        ui.centreMessage->Show(words.title, words.subtitle, words.seconds);
    } else {
        ui.animate->ShowLabel(words.title, {[display = Ref(&ui)] {
                                  if (display) display->animate->Hide();
                              }});
    }
}

Routine MatchMoments::DoNote(Ref<PoolMatchUI> ui, std::string note, float after, bool stays) {
    co_await Seconds{after};
    // The UI may have gone during the wait.
    if (!ui) co_return;
    if (stays)
        ui->appearingText->ShowPermanent(note);
    else
        ui->appearingText->Show(note, 4);
}

void MatchMoments::Clear() {
    // Hiding gameMessages drops the callback that would lower this flag. Left raised, it would
    // silence later moments that have no callback.
    isAwaited = false;
    StopRoutines();
    if (!shownOn) return;
    shownOn->gameMessages->Hide();
    shownOn->foulMessage->Hide();
    shownOn->centreMessage->Hide();
    shownOn->animate->Hide();
    shownOn->appearingText->Hide();
}
