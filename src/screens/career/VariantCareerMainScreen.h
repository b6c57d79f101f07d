#pragma once

#include "career/VariableCareerConfig.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

class Label;
class ScrollView;
class TableFromAbove;
class VariantCareerMainScreen;

class VariantCareerStageButton : public Component {
public:
    Ref<Label> indexLabel;
    Ref<SceneObject> activeParts, passedParts, lockedParts;
    FIELDS(VariantCareerStageButton, Component, indexLabel, activeParts, passedParts, lockedParts)

    void Init(std::shared_ptr<VariableStage> stage, VariantCareerMainScreen& screen);
    bool isUnlocked() const { return !stage->isLocked(); }
    void ListOperations(OperationList& list) override;
    void Callback_ButtonOnClick();

private:
    std::shared_ptr<VariableStage> stage;
    Ref<VariantCareerMainScreen> mainScreen;
};

// The career of levels where moves count: the next one to play, and all of them in a row.
class VariantCareerMainScreen : public UILayer {
public:
    float distanceBetweenButtons = 300;
    Ref<ScrollView> scrollView;
    UIElementPool buttonPool, linePool;
    Ref<Label> playLabel, rulesLabel;
    Ref<TableFromAbove> table; // as the next one begins
    FIELDS(VariantCareerMainScreen, UILayer, distanceBetweenButtons, scrollView, buttonPool, linePool,
           playLabel, rulesLabel, table)

    static void Open();
    void Init();
    void SetDisplayWonStage(VariableStage& stage) { wonStage = &stage; } // to tell once

    void ListOperations(OperationList& list) override;
    void Callback_OnPlayClicked();
    void Callback_OnPlayButtonClicked(VariableStage& stage);

    void ShowFrames(); // short ones, for the same chips

private:
    void OnFrame(float seconds) override;
    void OnCreated() override;
    void OnEnabled() override;
    void ShowWonStage();
    bool HasLife(); // else asks for one, and plays on with it
    void StartLevel(VariableStage& stage);

    VariableStage* wonStage = nullptr;
};

// No lives are left: wait for the next one, or refill them.
class FailedLifeDialog : public UILayer {
public:
    Ref<Label> headerLabel, timeLabel, buttonLabel;
    std::vector<Ref<SceneObject>> refillParts; // with the time
    FIELDS(FailedLifeDialog, UILayer, headerLabel, timeLabel, buttonLabel, refillParts)

    void Show(std::function<void(bool)> onComplete);

    void ListOperations(OperationList& list) override;
    void GoBack() override { Callback_OnCancel(); }
    void Callback_OnTryAgain();
    void Callback_OnCancel();

private:
    void OnFrame(float seconds) override;
    void Answer(bool tryAgain);
    std::function<void(bool)> onComplete;
};
