#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class Widget;
struct ChatPackInfo;

// Some phrases for the chat, and what they cost.
class ChatPack : public Component {
public:
    Ref<Label> topLabel, buyButtonCost;
    Ref<Widget> topSprite;
    Ref<SceneObject> buyButton, ownedLabel;
    UIElementPool messages; // labels
    FIELDS(ChatPack, Component, topLabel, buyButtonCost, topSprite, buyButton, ownedLabel, messages)

    void Init(const ChatPackInfo& info);

    void ListOperations(OperationList& list) override;
    void Buy();

private:
    void Show();
    const ChatPackInfo* packInfo = nullptr;
};

// All that there is to say, for those who want to say more.
class ChatPacksDisplay : public UILayer {
public:
    UIElementPool packs;
    Ref<Widget> row;
    Ref<ScrollView> scrollView;
    FIELDS(ChatPacksDisplay, UILayer, packs, row, scrollView)

    static void Open();

    void ListOperations(OperationList& list) override;
    void OnCancel();

private:
    void OnEnabled() override;
};

// The way there, on a button.
class ChatPacksEntry : public Component {
public:
    FIELDS(ChatPacksEntry, Component)
    void ListOperations(OperationList& list) override;
    void OpenChatPacks() { ChatPacksDisplay::Open(); }
};
