/*
 * Shows messages from other players and lets the player accept or dismiss them, singly or all
 * together. The controller asks for the list when enabled and hands each message to a pooled row;
 * the row sends the answer to the server and, on success, hides itself and has the controller
 * count again. A visible loadingDisplay marks a row as busy, and CanAccept relies on it to prevent
 * a second request. Answers may come after the mail was closed, so the callbacks hold Refs and
 * check them.
 */
#include "screens/menus/MessageDisplayController.h"

#include "engine/core/Operations.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(KoruMessageButton)
DESCRIBED(MessageDisplayController)

namespace {

// A message without a sender gives an empty text; a sender without a name is treated as one with
// an empty name.
std::string NameOfSender(const KoruServerMessages::Message& message) {
    return message.sender ? ForeignText(message.sender->name.value_or(""), 32) : "";
}

} // namespace

// ---- One message ----

void KoruMessageButton::ListOperations(OperationList& list) {
    list.Add("OnClickMessage", &KoruMessageButton::OnClickMessage);
}

// Rows are reused, so whatever the former message left behind is set anew, the loading sign
// included.
void KoruMessageButton::Init(std::shared_ptr<const Message> newMessage,
                             MessageDisplayController& newDisplay) {
    message = std::move(newMessage);
    display = &newDisplay;
    if (picture) picture->ShowUrlOrSprite(message->imageUrl.value_or(""), "portrait-friend");
    Loc::ChangeText(title, L10N(message->title.value_or("")));
    UITools::ChangeText(sender, "- " + NameOfSender(*message));
    UITools::SetActive(loadingDisplay, false);
    // Such a row must look busy again. The callback that does nothing, in place of an empty one,
    // keeps Accept from reporting a failure itself.
    if (KoruServerMessages::instance()->IsBeingAccepted(*message)) // since before the mail was closed
        Accept([](bool) {});
}

// A hidden row has been dealt with, and a loading one awaits its answer.
bool KoruMessageButton::CanAccept() const {
    return Owner().IsActiveSelf() && !UITools::IsActiveSelf(loadingDisplay);
}

void KoruMessageButton::OnClickMessage() {
    if (!CanAccept()) return;
    const std::string text = message->message.value_or("") + "\n\n - " + NameOfSender(*message);
    BrisaDialog::instance()->ShowYesNo(L10N("message").ToTitle(), L10N(text), L10N("accept").ToTitle(),
                                       L10N("dismiss").ToTitle(), [self = Ref(this)](bool accepts) {
                                           // The question is closed before the row is checked, so
                                           // that it also goes away when the row no longer exists.
                                           NavigationManager::instance()->Pop();
                                           if (!self) return;
                                           // The empty callback leaves it to Accept to show the
                                           // error.
                                           accepts ? self->Accept({}) : self->Dismiss();
                                       });
}

// With a callback, the caller learns the result and has to report a failure itself. AcceptAllGifts
// uses this to show one error for many rows.
void KoruMessageButton::Accept(std::function<void(bool)> onComplete) {
    UITools::SetActive(loadingDisplay, true);
    KoruServerMessages::instance()->AcceptMessage(
        message, [=, self = Ref(this), gift = message](bool isDone) {
            // `gift` keeps the message this request is about, while Init may have put another into
            // the row before the answer came.
            if (self && self->message == gift) self->Finish(isDone); // else the row shows another one by now
            if (onComplete) return onComplete(isDone);
            if (self && !isDone && self->display) self->display->ShowError();
        });
}

void KoruMessageButton::Dismiss() {
    UITools::SetActive(loadingDisplay, true);
    const auto onAnswer = [self = Ref(this)](ServerRequest& request) {
        if (!self) return;
        const bool isDone = request.status == ServerRequest::RequestStatus::Success;
        self->Finish(isDone);
        if (!isDone && self->display) self->display->ShowError();
    };
    KoruServerMessages::instance()->MarkMessageAsRead(message->requestId.value_or(""), onAnswer);
}

// After a failure the row stays and can be tried again. After a success it is hidden before
// UpdateUI, which would otherwise still count it.
void KoruMessageButton::Finish(bool isDone) {
    UITools::SetActive(loadingDisplay, false);
    if (!isDone) return;
    Owner().SetActive(false);
    if (display) display->UpdateUI();
}

// ---- All of them ----

void MessageDisplayController::ListOperations(OperationList& list) {
    list.Add("AcceptAllGifts", &MessageDisplayController::AcceptAllGifts);
}

void MessageDisplayController::OnEnabled() {
    buttons.ClearPool(true);
    // The heading and the button for all must fit the emptied list while the answer is on its way.
    UpdateUI();
    KoruServerMessages::instance()->GetMessages([self = Ref(this)](ServerRequest& request) {
        const auto answer = request.GetResponse<ProtoModels::ServerMessages>();
        // An answer for a closed list is dropped, as the next showing asks again. Without a
        // readable answer the list stays empty.
        if (!self || !self->IsActive() || !answer) return;
        self->buttons.ClearPool(false);
        for (const auto& message : answer->messages)
            if (auto* row = self->buttons.NextElement<KoruMessageButton>()) row->Init(message, *self);
        self->buttons.HideUnused();
        self->UpdateUI();
    });
}

bool MessageDisplayController::HasActiveMessages() const {
    return std::ranges::any_of(buttons.UsedObjects(), &UITools::IsActiveSelf);
}

void MessageDisplayController::UpdateUI() {
    const auto canAccept = [](const auto& row) {
        return row && row->template Get<KoruMessageButton>()->CanAccept();
    };
    UITools::SetActive(heading, HasActiveMessages());
    // Offered from two acceptable rows on; for a single one its own button is enough. Busy rows
    // don't count.
    UITools::SetActive(acceptAll, std::ranges::count_if(buttons.UsedObjects(), canAccept) > 1);
    onChanged();
}

void MessageDisplayController::ShowError() {
    BrisaDialog::instance()->Tell(L10N("Server currently unavailable"),
                                  L10N("Server currently unavailable!\n Please try again later"));
}

// Each is asked for by itself, so that one the server has lost does not keep the others back.
void MessageDisplayController::AcceptAllGifts() {
    // Shared by all the answers: the first failure sets it and shows the error, later ones find it
    // set and stay silent.
    const auto hasFailed = std::make_shared<bool>(false);
    // Runs over a copy, so that a change to the pool while a row is being accepted can't disturb
    // the loop.
    for (const auto& object : std::vector(buttons.UsedObjects())) {
        auto* row = object ? object->Get<KoruMessageButton>() : nullptr;
        if (!row || !row->CanAccept()) continue;
        row->Accept([self = Ref(this), hasFailed](bool isDone) {
            if (self && !isDone && !std::exchange(*hasFailed, true)) self->ShowError();
        });
    }
    // The rows just asked are busy now, which takes them out of the count for the button.
    UpdateUI();
}
