#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>

class ChallengesEditor;
class Label;
class ScrollView;
class StagesEditorScreen;
struct UserChallenge;

// A stage in the developers' list.
class StageEditButton : public Component {
public:
    Ref<Label> idLabel, readyToPublishLabel;
    FIELDS(StageEditButton, Component, idLabel, readyToPublishLabel)

    void Init(StagesEditorScreen& screen, std::shared_ptr<UserChallenge> challenge, int stageId);
    void ListOperations(OperationList& list) override;
    void Edit();
    void Delete();
    void UploadToServer(); // as it is, proven or not

private:
    Ref<StagesEditorScreen> editor;
    std::shared_ptr<UserChallenge> userChallenge;
    int stageId = 0;
};

// All stages that were laid on this device, for developers: without rooms, and without a question.
class StagesEditorScreen : public UILayer {
public:
    UIElementPool listElementPool;
    Ref<ScrollView> scrollView;
    Ref<ChallengesEditor> beginning; // of a new one
    Ref<Label> beginningLabel;
    FIELDS(StagesEditorScreen, UILayer, listElementPool, scrollView, beginning, beginningLabel)

    void ShowStages();
    void ListOperations(OperationList& list) override;
    void AddNew();
    void DeleteStage(int id);

private:
    void OnEnabled() override;
};
