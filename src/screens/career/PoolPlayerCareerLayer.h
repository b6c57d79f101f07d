#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/KoruNotificationCenter.h"
#include "screens/career/PlayerCareerButton.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/UILayer.h"

#include <memory>
#include <vector>

class CareerDetailsScreen;
class CareerPathDisplay;
class FriendProfileDisplayController;
class Label;
class PoolCueDefinition;
class SelectedCueCard;
class SwitchCueOnCareerLayer;
class UICareerView3DController;
struct StageDefinition;

// The map of the career: all stages as balls, joined by the way between them, and beside it what the chosen
// one is about. They lie in a land by night, or flat on the cloth, as the player likes it. After a stage the
// map shows what the match has changed.
class PoolPlayerCareerLayer : public UILayer {
public:
    Ref<UICareerView3DController> view3D;
    std::vector<Ref<SceneObject>> flatMap; // shown in place of the land
    Ref<CareerPathDisplay> path;           // on it
    Ref<FriendProfileDisplayController> friendsOnLand, friendsOnCloth;
    Ref<CareerDetailsScreen> details;
    Ref<Label> starsLabel;
    Ref<SelectedCueCard> cueCard;               // where stars improve cues: the one in use,
    Ref<SwitchCueOnCareerLayer> cueShop;        // and the others
    float delayBeforeNewButtonAnimation = 0.3f; // seconds
    FIELDS(PoolPlayerCareerLayer, UILayer, view3D, flatMap, path, friendsOnLand, friendsOnCloth, details,
           starsLabel, cueCard, cueShop, delayBeforeNewButtonAnimation)

    static void GoToCareer(); // from anywhere

    void Init();
    void OnStagePressed(const std::shared_ptr<StageDefinition>& stage);
    void Choose(const std::shared_ptr<StageDefinition>& stage);
    void ChooseNext(); // that the player hasn't passed
    PlayerCareerButton* GetButtonForStage(const StageDefinition* stage) const; // none when it has none

    void ListOperations(OperationList& list) override;
    void ShowMore(); // what else there is to play
    void OnOpenCards();
    void GoBack() override;

private:
    // What a match has brought, until the map has shown it.
    struct StageResult {
        std::shared_ptr<StageDefinition> stage;
        int prevStars = 0, curStars = 0;
        bool isFirst = false;                   // nobody had passed the stage before
        const PoolCueDefinition* cue = nullptr; // that the stars improve
    };
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnChallengesEvent(const Analytics::ChallengesEvent& event);

    Routine DoTellNews();
    Routine DoTellEnd(); // of the road, once its last stage is passed
    bool IsFlat() const;
    FriendProfileDisplayController* friends() const; // on the map that is shown
    void CenterOn(const PlayerCareerButton& button);

    static bool IsCollectingWithStars();
    bool ShowUsedCue();
    void UpdateCue(const PoolCueDefinition& cue); // shows its stars
    Routine DoSwitchCareer(const PoolCueDefinition& before, const PoolCueDefinition& now);

    bool CheckIfEventsNeedToBeAnimated();
    Routine DoAnimateStars(StageResult result, std::vector<StageResult> ofSameCue);
    Routine DoLeadToBox();
    RoutineHandle starsAnimation;
    PlayerCareerButton::OnAnimateStarsDelegate FlightToCard(const StageResult& result);
    std::vector<PlayerCareerButton*> OpenedBy(const StageResult& result) const;

    std::vector<Ref<PlayerCareerButton>> buttons;
    std::vector<StageResult> eventsToDisplay;
    const PoolCueDefinition* lastUsedCue = nullptr;
    KoruNotificationCenter::EventDispatcher eventDispatcher;
    Subscription profiles; // of friends
};
