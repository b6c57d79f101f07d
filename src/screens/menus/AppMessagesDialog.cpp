#include "screens/menus/AppMessagesDialog.h"

#include "backend/mail/KoruServerMessages.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerConstants.h"
#include "screens/menus/MessageDisplayController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(AppMessageDialogMessage)
DESCRIBED(AppMessagesDialog)
DESCRIBED(MailEntry)

// ---- A letter ----

void AppMessageDialogMessage::ListOperations(OperationList& list) {
    list.Add("OnClick", &AppMessageDialogMessage::OnClick);
}

void AppMessageDialogMessage::OnClick() {
    if (onClick) onClick(*this);
}

void AppMessageDialogMessage::Init(const SingleMessage& shown,
                                   std::function<void(AppMessageDialogMessage&)> whenClicked) {
    message = shown;
    onClick = std::move(whenClicked);
    activeStyle.Apply();
    const auto prize = message->prize();
    UITools::SetActive(prizesContainer, prize.has_value());
    UITools::ChangeText(textLabel, prize ? message->messageText() : "");
    if (!prize) {
        Loc::ChangeText(titleLabel, L10N("message").ToUpper());
        return UITools::ChangeText(subtitleLabel, message->messageText());
    }
    SetPrize(CurrencyType::coins, prize->coins);
    SetPrize(CurrencyType::korudollars, prize->cash);
    SetPrize(CurrencyType::diamonds, prize->tokens);
    Loc::ChangeText(titleLabel, prize->L10NName());
    const std::string title = message->title();
    Loc::ChangeText(subtitleLabel, L10N(title.empty() ? "in online event" : title).ToUpper());
}

void AppMessageDialogMessage::SetPrize(CurrencyType currency, int amount) {
    const auto found = std::ranges::find(prizeDescriptors, currency, &PrizeDescriptor::currency);
    if (found == prizeDescriptors.end()) return;
    UITools::SetActive(found->container, amount > 0);
    UITools::ChangeText(found->label, KoruFormat::FormatPriceLong(amount));
}

// ---- All letters ----

void AppMessagesDialog::Open() { NavigationManager::Open<AppMessagesDialog>(); }

void AppMessagesDialog::ListOperations(OperationList& list) {
    list.Add("RetrySend", &AppMessagesDialog::Show);
    list.Add("OnClosePressed", &AppMessagesDialog::OnClosePressed);
}

void AppMessagesDialog::OnEnabled() {
    inUpdateRequest = false;
    answers = AppServerMessagesManager::instance()->onNewMessagesRequestReceieved.Subscribe(
        [this](const AppMessagesRequest& request) { OnNewMessagesReceieved(request); });
    if (gifts)
        giftsChanged = gifts->onChanged.Subscribe([this] {
            if (isListShown && !inUpdateRequest) ShowList();
        });
    Show();
}

void AppMessagesDialog::OnDisabled() {
    answers = {};
    giftsChanged = {};
}

void AppMessagesDialog::Show() {
    isListShown = false;
    loadingStyle.Apply();
    AppServerMessagesManager::instance()->UpdateMessages();
}

void AppMessagesDialog::OnNewMessagesReceieved(const AppMessagesRequest& request) {
    if (request.status != ServerRequest::RequestStatus::Success || !request.response())
        return ShowRetry("Can't contact server!");
    isListShown = true;
    ShowList();
}

void AppMessagesDialog::ShowRetry(const char* why) {
    messagesPool.ClearPool(true);
    Loc::ChangeText(retryTitle, L10N(why));
    retryStyle.Apply();
}

void AppMessagesDialog::ShowList() {
    const auto& list = AppServerMessagesManager::instance()->messageList();
    if (list.empty() && !(gifts && gifts->HasActiveMessages())) return ShowRetry("Don't have any messages!");
    displayStyle.Apply();
    messagesPool.ClearPool(false);
    for (const auto& message : list) {
        if (message.isRead()) continue;
        if (auto* row = messagesPool.NextElement<AppMessageDialogMessage>())
            row->Init(message, [this](AppMessageDialogMessage& clicked) { OnMessageClicked(clicked); });
    }
    messagesPool.HideUnused();
}

void AppMessagesDialog::OnMessageClicked(AppMessageDialogMessage& row) {
    if (std::exchange(inUpdateRequest, true)) return;
    row.SetSendingStyle();
    using Result = AppServerMessagesManager::ClaimResult;
    AppServerMessagesManager::instance()->SetMessageToRead(
        row.Message(), [self = Ref(this), clicked = Ref(&row)](Result result) {
            if (!self) return;
            self->inUpdateRequest = false;
            if (result == Result::Failed && clicked) clicked->activeStyle.Apply(); // to try again
            if (result == Result::Failed || !self->IsActive()) return;
            if (result == Result::AlreadyRead)
                BrisaDialog::instance()->ShowOk(L10N("already claimed").ToTitle(),
                                                L10N("This prize has already been claimed"), L10N("ok"),
                                                [](bool) { NavigationManager::instance()->Pop(); });
            self->Show();
        });
}

void AppMessagesDialog::OnClosePressed() {
    if (!inUpdateRequest) NavigationManager::instance()->Pop();
}

// ---- The way there ----

void MailEntry::ListOperations(OperationList& list) { list.Add("OpenMail", &MailEntry::OpenMail); }

void MailEntry::OnEnabled() {
    gifts = 0;
    UITools::SetActive(button, false);
    ShowCount();
    if (KoruServerConstants::instance()->Address().empty()) return;
    answers = AppServerMessagesManager::instance()->onNewMessages.Subscribe(
        [this](const AppMessagesRequest&) { ShowCount(); });
    AppServerMessagesManager::instance()->UpdateIfNeeded();
    KoruServerMessages::instance()->GetMessages([self = Ref(this)](ServerRequest& request) {
        const auto answer = request.GetResponse<ProtoModels::ServerMessages>();
        if (!self || !answer) return;
        self->gifts = answer->messages.size();
        self->ShowCount();
    });
}

void MailEntry::ShowCount() {
    const auto& letters = AppServerMessagesManager::instance()->messageList();
    const auto count = gifts + static_cast<size_t>(std::ranges::count_if(
                                   letters, [](const auto& letter) { return !letter.isRead(); }));
    if (count > 0 &&
        !UITools::IsActiveSelf(button)) // it comes late, and is not to stay outside the list's window
        Start(UITools::DoAlignToLeftOnScroll(button->Get<Widget>(), Ref(GetAbove<ScrollView>()), 24, 8));
    UITools::SetActive(button, count > 0);
    UITools::ChangeText(countLabel, static_cast<int64_t>(count));
}
