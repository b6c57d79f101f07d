#pragma once

#include "backend/mail/AppServerMessagesManager.h"
#include "foundation/core/CurrencyType.h"
#include "ui/navigation/UILayer.h"
#include "ui/style/UIStyledItem.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <vector>

class Label;
class MessageDisplayController;

// A letter from the makers of the game, with the prize it brings. Touching it takes the prize.
class AppMessageDialogMessage : public Component {
public:
    using SingleMessage = AppServerMessagesManager::SingleMessage;
    struct PrizeDescriptor {
        CurrencyType currency = CurrencyType::coins;
        Ref<SceneObject> container;
        Ref<Label> label;
        FIELDS(PrizeDescriptor, NoBase, currency, container, label)
    };
    Ref<Label> textLabel, titleLabel, subtitleLabel;
    Ref<SceneObject> prizesContainer;
    std::vector<PrizeDescriptor> prizeDescriptors;
    UIStyledItem::StyleSet activeStyle, sendingStyle;
    FIELDS(AppMessageDialogMessage, Component, textLabel, titleLabel, subtitleLabel, prizesContainer,
           prizeDescriptors, activeStyle, sendingStyle)

    void Init(const SingleMessage& message, std::function<void(AppMessageDialogMessage&)> onClick);
    void SetSendingStyle() { sendingStyle.Apply(); }
    const SingleMessage& Message() const { return *message; }

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void SetPrize(CurrencyType currency, int amount);
    std::optional<SingleMessage> message;
    std::function<void(AppMessageDialogMessage&)> onClick;
};

// All mail: letters here, and below them what other players sent.
class AppMessagesDialog : public UILayer {
public:
    UIElementPool messagesPool;
    Ref<Label> retryTitle;
    UIStyledItem::StyleSet loadingStyle, retryStyle, displayStyle;
    Ref<MessageDisplayController> gifts;
    FIELDS(AppMessagesDialog, UILayer, messagesPool, retryTitle, loadingStyle, retryStyle, displayStyle,
           gifts)

    static void Open();
    void ListOperations(OperationList& list) override;
    void GoBack() override { OnClosePressed(); }
    void Show(); // asks the server
    void OnClosePressed();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnNewMessagesReceieved(const AppMessagesRequest& request);
    void ShowList();
    void ShowRetry(const char* why);
    void OnMessageClicked(AppMessageDialogMessage& row);

    Subscription answers, giftsChanged;
    bool isListShown = false;
    bool inUpdateRequest = false; // one claim at a time, and nobody leaves meanwhile
};

// The way there. It shows its button while there is mail.
class MailEntry : public Component {
public:
    Ref<SceneObject> button;
    Ref<Label> countLabel;
    FIELDS(MailEntry, Component, button, countLabel)

    void ListOperations(OperationList& list) override;
    void OpenMail() { AppMessagesDialog::Open(); }

private:
    void OnEnabled() override;
    void OnDisabled() override { answers = {}; }
    void ShowCount();

    Subscription answers;
    size_t gifts = 0;
};
