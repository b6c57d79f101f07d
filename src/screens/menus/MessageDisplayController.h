#pragma once

#include "backend/mail/KoruServerMessages.h"
#include "engine/core/Event.h"
#include "ui/widgets/UIElementPool.h"

#include <functional>
#include <memory>

class AvatarDisplay;
class Label;
class MessageDisplayController;

// What another player sent. One takes it or does not want it.
class KoruMessageButton : public Component {
public:
    using Message = KoruServerMessages::Message;
    Ref<AvatarDisplay> picture;
    Ref<Label> title, sender;
    Ref<SceneObject> loadingDisplay; // the server has not answered yet
    FIELDS(KoruMessageButton, Component, picture, title, sender, loadingDisplay)

    void Init(std::shared_ptr<const Message> newMessage, MessageDisplayController& newDisplay);
    bool CanAccept() const;
    void Accept(std::function<void(bool isDone)> onComplete); // without a question

    void ListOperations(OperationList& list) override;
    void OnClickMessage();

private:
    void Finish(bool isDone);
    void Dismiss();
    std::shared_ptr<const Message> message;
    Ref<MessageDisplayController> display;
};

// The list of these. It fills itself whenever it is shown.
class MessageDisplayController : public Component {
public:
    UIElementPool buttons;
    Ref<SceneObject> heading, acceptAll;
    FIELDS(MessageDisplayController, Component, buttons, heading, acceptAll)

    bool HasActiveMessages() const;
    void ShowError();
    void UpdateUI();
    Event<> onChanged;

    void ListOperations(OperationList& list) override;
    void AcceptAllGifts();

private:
    void OnEnabled() override;
};
