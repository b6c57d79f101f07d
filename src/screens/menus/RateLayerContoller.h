#pragma once

#include "ui/navigation/UILayer.h"

#include <string>
#include <vector>

class Label;

// Asks whether the player enjoys the game, and then for stars in the store or for what could be better.
class RateLayerContoller : public UILayer {
public:
    Ref<Label> textLabel, yesLabel, noLabel;
    FIELDS(RateLayerContoller, UILayer, textLabel, yesLabel, noLabel)

    void ListOperations(OperationList& list) override;
    void OnYes() { Answer(true); }
    void OnNo() { Answer(false); }
    void OnLater();

private:
    enum class Question { Enjoying, Suggestion, Rate };
    void OnEnabled() override;
    void Ask(Question next);
    void Answer(bool isYes);
    Question question = Question::Enjoying;
};

// Asks for stars each time the player comes back to the game, but not on some screens, until he says yes.
// Ours rests, for BrisaRateCaller asks less often; an author can wake it.
class RateCaller : public Component {
public:
    std::vector<std::string> noShowLayers;
    FIELDS(RateCaller, Component, noShowLayers)

private:
    void OnApplicationPause(bool paused) override;
};

// Opens it in the menus, once in a run of the program, when enough was played and there is a store.
class BrisaRateCaller : public Component {
public:
    std::vector<std::string> showLayers, noShowLayers;
    bool useShowLayers = false;   // the first alone, else all but the second
    float delayBetweenChecks = 5; // seconds
    FIELDS(BrisaRateCaller, Component, showLayers, noShowLayers, useShowLayers, delayBetweenChecks)

private:
    void OnFrame(float seconds) override;
    void OnApplicationPause(bool paused) override {
        if (!paused) CheckIfNeedsToShowRate();
    }
    void CheckIfNeedsToShowRate();
    float timeSinceCheckedForUpdate = 0;
    bool calledRate = false;
};
