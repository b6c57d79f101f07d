#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"
#include "play/stages/WinScreenParams.h"
#include "social/LeaderboardsAdapter.h"

#include <vector>

namespace KoruMatchRec {
class RecMatch;
}
class CompleteAnimationScreen;
class Label;
class PronounceWinnerDialog;
class UISprite;
class UIStyledItem;
class Widget;

// The end of a stage: its stars, whom the player has passed, the goals that he reached, the box that he won,
// and the way on. All of it is the player's already; here it is shown.
class PoolWinScreenAnim : public Component {
public:
    Ref<CompleteAnimationScreen> matchEnd; // is seen first
    Ref<Label> titleLabel, stageLabel, scoreLabel, remarkLabel;
    Ref<PronounceWinnerDialog> pronounceWinnerDialog; // of a duel
    std::vector<Ref<UIStyledItem>> stars;
    Ref<Widget> cards, boxCard;
    Ref<UISprite> boxPicture;
    Ref<Label> boxName, boxPlace;
    Ref<SceneObject> againButton, replayButton;
    Ref<SceneObject> againEnergy, nextEnergy; // what the same stage takes once more
    Ref<SceneObject> energyLeft;              // where the way on takes some
    std::vector<Ref<Label>> energyLabels;
    Ref<Label> nextLabel;
    Ref<UISprite> scoreBar;                                                   // fills with the stars
    Ref<SceneObject> ways;                                                    // beside the way on
    std::vector<Ref<SceneObject>> heading, waysOn;                            // what comes first, and last
    float starAppearDuration = 0.5f, starStartScale = 2, delayBetween = 0.2f; // seconds
    FIELDS(PoolWinScreenAnim, Component, matchEnd, titleLabel, stageLabel, scoreLabel, remarkLabel,
           pronounceWinnerDialog, stars, cards, boxCard, boxPicture, boxName, boxPlace, againButton,
           replayButton, againEnergy, nextEnergy, energyLeft, energyLabels, nextLabel, scoreBar, ways,
           heading, waysOn, starAppearDuration, starStartScale, delayBetween)

    // A plain one tells the score at once, announces nobody and plays nothing behind it.
    void Show(std::shared_ptr<WinScreenParams> result, bool asPlain = false);

    void ListOperations(OperationList& list) override;
    void OnRestart();
    void OnReplay(); // the whole match
    void OnMenu();
    void OnTap();  // anywhere, where the end is kept short
    void OnNext(); // on the map the next stage waits; after a loss the same once more

private:
    bool IsCup() const;
    bool HasRoundAhead() const; // of a cup: the next one, or after a loss the first
    void OnCreated() override;
    void OnDisabled() override { Owner().SetActive(false); } // the next match begins without it
    void ShowTexts();
    void ShowScore(float part); // of it, while it is counted
    bool IsNewRoomOpen() const;
    int EnergyOfAnotherGo() const; // of the same stage, or of a cup's next round
    void ShowEnergy();
    void ShowPlayers();
    void ShowCards();
    float Appear(); // seconds until all of it is there
    Routine DoShow();
    Routine ReplayBehind();
    std::string Remark() const;
    std::shared_ptr<KoruMatchRec::RecMatch> Recording() const; // none: it was not recorded
    LeaderboardsAdapter::Ranking OwnRanking() const;

    bool HasNextStage() const; // that may be played
    Routine DoLetGo(float after);

    static constexpr float step = 0.25f; // seconds
    bool isInAnimation = false;          // the ways on do nothing before they can be seen
    bool isPlain = false;
    std::shared_ptr<WinScreenParams> winParams;
};
