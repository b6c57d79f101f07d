#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/KoruNotificationCenter.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <memory>
#include <vector>

class CareerDetailsScreen;
class CareerLine;
class Label;
class PlayerCareerButton;
class ScrollView;
class UICareerView3DController;
struct StageDefinition;

// The map of the career: all stages as balls, joined by the way between them, and beside it what the chosen
// one is about. They lie in a land by night, or flat on the cloth, as the player likes it. After a stage the
// map shows what the match has changed.
class PoolPlayerCareerLayer : public UILayer {
public:
    UIElementPool buttonPool, linePool, groupPool;
    Ref<UICareerView3DController> view3D;
    std::vector<Ref<SceneObject>> flatMap; // shown in place of the land
    Ref<ScrollView> scrollView;
    Ref<SceneObject> container; // of everything on the flat map
    Ref<CareerDetailsScreen> details;
    Ref<Label> starsLabel;
    float delayBeforeNewButtonAnimation = 0.3f; // seconds
    FIELDS(PoolPlayerCareerLayer, UILayer, buttonPool, linePool, groupPool, view3D, flatMap, scrollView,
           container, details, starsLabel, delayBeforeNewButtonAnimation)

    static void GoToCareer(); // from anywhere

    void Init();
    void OnStagePressed(const std::shared_ptr<StageDefinition>& stage);
    PlayerCareerButton* GetButtonForStage(const StageDefinition* stage) const; // none when it has none

    void ListOperations(OperationList& list) override;
    void ShowMore(); // what else there is to play

private:
    // What a match has brought, until the map has shown it.
    struct StageResult {
        std::shared_ptr<StageDefinition> stage;
        int prevStars = 0, curStars = 0;
        bool isOfCue = false;
    };
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void OnChallengesEvent(const Analytics::ChallengesEvent& event);

    static Routine DoTellNews();
    bool IsFlat() const;
    void InitFlatMap();
    void AddStage(const std::shared_ptr<StageDefinition>& stage, PlayerCareerButton*& previous);
    Ref<CareerLine> DrawLine(bool isActive, const SceneObject& from, const SceneObject& to);
    void FitToWidth();
    void CenterOn(const PlayerCareerButton& button);

    bool CheckIfEventsNeedToBeAnimated();
    Routine DoAnimateStars(StageResult result);
    std::vector<PlayerCareerButton*> OpenedBy(const StageResult& result) const;

    std::vector<Ref<PlayerCareerButton>> buttons;
    std::vector<StageResult> eventsToDisplay;
    KoruNotificationCenter::EventDispatcher eventDispatcher;
    Subscription profiles; // of friends
};
