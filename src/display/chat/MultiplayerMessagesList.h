#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/MultiplayerMessagesList.h"
#include "ui/widgets/UIElementPool.h"

#include <utility>
#include <vector>

class Label;
class MessageMenu;
class MultiplayerMessagesList;
class ScrollView;
class UISprite;
class Widget;

// One thing to say.
class MultiplayerMessagesListItem : public Component {
public:
    Ref<Label> label;
    Ref<UISprite> emojiSprite;
    FIELDS(MultiplayerMessagesListItem, Component, label, emojiSprite)

    void Init(const std::string& text, MultiplayerMessagesList& list);
    void ClickEvent();
    void ListOperations(OperationList& list) override;

private:
    std::string message;
    Ref<MultiplayerMessagesList> owner;
};

// The chat: a button, which rests after each message, and the messages to choose from.
class MultiplayerMessagesList : public Component, public MatchDisplay::MultiplayerMessagesList {
public:
    UIElementPool messagesPool, emojiPool;
    Ref<Widget> button;
    Ref<SceneObject> bigBubble; // with all messages
    Ref<UISprite> fillSprite;   // how much of the rest is over
    Ref<Widget> back;           // behind the messages, as large as they need
    Ref<ScrollView> scrollView; // of the phrases
    Ref<MessageMenu> olderMenu; // in place of them, where it is chosen
    float coolDownPeriod = 4;   // seconds
    int columns = 2;
    FIELDS(MultiplayerMessagesList, Component, messagesPool, emojiPool, button, bigBubble, fillSprite, back,
           scrollView, olderMenu, coolDownPeriod, columns)

    void Init(std::function<void(const std::string&)> onMessage) override;
    void SetSituation(std::vector<MultiplayerMessage::EmotionalEvent> happened) override {
        situation = std::move(happened);
    }
    void HideCompletely() override;
    void Show(); // closes it, too
    void Hide();
    void Send(const std::string& text);
    void ListOperations(OperationList& list) override;

private:
    void OnFrame(float) override;
    void Fill();

    std::function<void(const std::string&)> onMessage;
    std::vector<MultiplayerMessage::EmotionalEvent> situation;
    float rest = 0; // seconds
};
