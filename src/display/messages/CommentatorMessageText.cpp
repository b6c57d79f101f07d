/*
 * Shows a comment for a while, between optional animations, and then hides it.
 */
#include "display/messages/CommentatorMessageText.h"

#include "ui/tools/UITools.h"

DESCRIBED(CommentatorMessageText)

void CommentatorMessageText::ShowForAWhile(float duration, const std::string& text) {
    Owner().SetActive(true);
    UITools::ChangeText(textLabel, text);
    // Without this the routine of an earlier comment would run on and hide the new one too soon.
    StopRoutines();
    Start(DoShow(duration));
}

Routine CommentatorMessageText::DoShow(float duration) {
    if (inAnimation) co_await inAnimation->PlayAndWaitTillOver();
    co_await Seconds{duration};
    if (outAnimation) co_await outAnimation->PlayAndWaitTillOver();
    Hide();
}

void CommentatorMessageText::Hide() {
    StopRoutines();
    Owner().SetActive(false);
}
