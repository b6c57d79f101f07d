#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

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
