#pragma once

#include "foundation/localisation/L10NString.h"
#include "ui/navigation/UILayer.h"
#include "ui/widgets/UIElementPool.h"

#include <vector>

class BossScreen;
class Label;
class UIAnimationElement;
class UISprite;
class Widget;
struct BossDefinition;
struct CityDefinition;

// One of a city's crew in his row: beaten, to be played next, or further on.
class BossPlayerCard : public Component {
public:
    std::vector<Ref<UISprite>> avatarSprite;
    Ref<Label> nameLabel, stateLabel, playNowLabel;
    Ref<SceneObject> passedParts, lockedParts, selectedContainer, playNowWidget;
    Ref<SceneObject> playArrowWidget; // leads him back there
    Ref<Widget> container;
    Ref<SceneObject> lineActive, lineNotActive; // to the one before him
    FIELDS(BossPlayerCard, Component, avatarSprite, nameLabel, stateLabel, playNowLabel, passedParts,
           lockedParts, selectedContainer, playNowWidget, playArrowWidget, container, lineActive,
           lineNotActive)

    void Init(BossDefinition& boss, BossScreen& screen);
    void PlaceWay(float distance, bool isFromSelected); // to the one at his left; 0: there is none
    BossDefinition* Boss() const { return boss; }

    void ListOperations(OperationList& list) override;
    void Callback_OnClick();
    void Callback_OnPlayNowClick(); // before those ahead of him are beaten, for a price

private:
    BossDefinition* boss = nullptr;
    const BossDefinition* Previous() const; // none before the first
    Ref<BossScreen> screen;
};

// One of the exercises that a boss sets before he plays.
class BossChallengeCard : public Component {
public:
    Ref<SceneObject> activeParts, notActiveParts; // passed, or not yet
    FIELDS(BossChallengeCard, Component, activeParts, notActiveParts)
};

// A city and its crew: whom the player has beaten, who waits now, and what he says.
class BossScreen : public UILayer {
public:
    Ref<Label> titleLabel, countLabel, bubbleLabel, bossNameLabel, matchLabel, prizeLabel, chipsLabel,
        riskLabel;
    Ref<SceneObject> bubble, prize, box, chips;
    Ref<Widget> bubbleTail;
    Ref<UISprite> boxPicture;
    Ref<Label> boxLabel;
    UIElementPool cardPool;
    Ref<SceneObject> challenges;
    Ref<Label> challengesLabel;
    UIElementPool challengePool;
    float padding = 20;
    FIELDS(BossScreen, UILayer, challenges, challengesLabel, challengePool, titleLabel, countLabel,
           bubbleLabel, bossNameLabel, matchLabel, prizeLabel, chipsLabel, riskLabel, bubble, bubbleTail,
           prize, box, chips, boxPicture, boxLabel, cardPool, padding)

    static void Open(); // the city that the player has reached
    void Init();
    void Say(const BossPlayerCard& speaker, const L10NString& text); // in the bubble above him

    void ListOperations(OperationList& list) override;
    void StartGame();
    void StartGameWithCurrentCity(); // at once, as the very first match
    void ShowCrews();                // of all cities

private:
    void OnEnabled() override;
    void ShowCards(CityDefinition& city);
    void ShowSelected(CityDefinition& city);
    void ShowChallenges(const BossDefinition& boss);
    void ShowReward(const BossDefinition& boss);
    void ShowRisk(const CityDefinition& city, const BossDefinition& boss);
    Routine DoWelcome();
    Ref<BossPlayerCard> nextOne;
    bool TellOfCities(); // true when there was something to tell
    void Begin(bool showsIntro);
};
