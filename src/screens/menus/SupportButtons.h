#pragma once

#include "base/Color.h"
#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Label;
class UISprite;

// Ways to those who make the game. They are there where the configuration has addresses for them.

class FeedbackButton : public Component {
public:
    FIELDS(FeedbackButton, Component)
    void ListOperations(OperationList& list) override;
    void OnSubmitFeedback();

private:
    void OnCreated() override;
};

class BugReportButton : public Component {
public:
    FIELDS(BugReportButton, Component)
    void ListOperations(OperationList& list) override;
    void OnSubmitBugReport();

private:
    void OnCreated() override;
};

// Leads to the game's page, where the platform has one. Who likes it gets coins, once, and the button goes.
class FBLikeButton : public Component {
public:
    Color activeColor, disabledColor{0.5f, 0.5f, 0.5f, 1};
    Ref<Label> ballText; // the reward
    Ref<UISprite> bckSprite;
    FIELDS(FBLikeButton, Component, activeColor, disabledColor, ballText, bckSprite)
    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void OnCreated() override;
    void OnEnabled() override { OnFrame(0); }
    void OnFrame(float seconds) override;
};
