#pragma once

#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class CareerLine;
class Label;
class ScrollView;
class SideQuestScreen;
class UIRemoteImage;
class UISprite;
class UIStyledItem;
struct SideQuest;
struct SideQuestStage;

// The way to the quests, with how many of the open ones still have something to do.
class SideQuestsEnterButton : public Component {
public:
    Ref<SceneObject> badge;
    Ref<Label> countLabel;
    FIELDS(SideQuestsEnterButton, Component, badge, countLabel)

private:
    void OnEnabled() override;
};

// A page of a quest: a stage with its stars, or a box.
class SideQuestScreenStageButton : public Component {
public:
    Ref<Label> stageIndexLabel, stageNameLabel, energyLabel, boxSeasonLabel;
    Ref<UISprite> boxPicture;
    Ref<SceneObject> activeParts, lockedParts, passedParts, boxParts, energyParts;
    std::vector<Ref<UIStyledItem>> stars;
    FIELDS(SideQuestScreenStageButton, Component, stageIndexLabel, stageNameLabel, energyLabel,
           boxSeasonLabel, boxPicture, activeParts, lockedParts, passedParts, boxParts, energyParts, stars)

    void Init(SideQuestScreen& screen, std::shared_ptr<SideQuestStage> stage);
    void ListOperations(OperationList& list) override;
    void Callback_OnClick();

private:
    Ref<SideQuestScreen> screen;
    std::shared_ptr<SideQuestStage> stage;
};

// One quest: its pages in a row.
class SideQuestScreen : public UILayer {
public:
    Ref<Label> titleLabel, subtitleLabel;
    UIElementPool stageButtonPool, linePool;
    Ref<ScrollView> scrollView;
    float distanceBetweenButtons = 100;
    FIELDS(SideQuestScreen, UILayer, titleLabel, subtitleLabel, stageButtonPool, linePool, scrollView,
           distanceBetweenButtons)

    void Show(std::shared_ptr<SideQuest> quest);
    void Init();
    void PlayGame(SideQuestStage& stage);
    void OpenBox(SideQuestStage& stage);

private:
    void OnEnabled() override;
    std::shared_ptr<SideQuest> sideQuest; // none: the last there is
};

class SideQuestsListScreenButton : public Component {
public:
    Ref<Label> nameLabel, subtitleLabel, progressLabel, lockDescriptionLabel;
    Ref<UISprite> progressFillSprite, lockProgressSprite;
    Ref<SceneObject> openParts, lockContainer;
    Ref<UIRemoteImage> picture; // of a quest that has its own
    FIELDS(SideQuestsListScreenButton, Component, picture, nameLabel, subtitleLabel, progressLabel,
           lockDescriptionLabel, progressFillSprite, lockProgressSprite, openParts, lockContainer)

    void Init(std::shared_ptr<SideQuest> quest);
    void ListOperations(OperationList& list) override;
    void ButtonCallback_OnClick();

private:
    std::shared_ptr<SideQuest> sideQuest;
};

class SideQuestsListScreen : public UILayer {
public:
    UIElementPool buttonsPool;
    FIELDS(SideQuestsListScreen, UILayer, buttonsPool)

    static void Open();

private:
    void OnEnabled() override;
};
