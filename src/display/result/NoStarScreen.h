#pragma once

#include "display/boards/StarBar.h"
#include "play/display/NoStarScreen.h"

class Label;

// After an attempt without a star: what was reached, how far the first star is, and what a new try costs.
class NoStarScreen : public Component, public MatchDisplay::NoStarScreen {
public:
    Ref<Label> titleLabel, stageLabel, layoutLabel;
    Ref<Widget> starRow; // where there are stars to be had
    Ref<Label> scoreLabel, mostLabel, timeLabel, missingLabel;
    Ref<StarBar> way;
    Ref<SceneObject> costCard;       // while a new try costs something
    Ref<UISprite> stockBar, restBar; // what there is, and what a new try leaves of it
    Ref<Label> stockLabel, fullLabel, nextLabel, costLabel;
    Ref<SceneObject> buttonPrice;
    Ref<Label> buttonPriceLabel;
    FIELDS(NoStarScreen, Component, titleLabel, stageLabel, layoutLabel, starRow, scoreLabel, mostLabel,
           timeLabel, missingLabel, way, costCard, stockBar, restBar, stockLabel, fullLabel, nextLabel,
           costLabel, buttonPrice, buttonPriceLabel)

    void Show(const MatchDisplay::LostAttempt& lost, Completion<bool> onAnswer) override;
    void Hide() override;

    void OnTryAgain();
    void OnLeave() { Answer(false); }
    void ListOperations(OperationList& list) override;

protected:
    void OnFrame(float) override { ShowCost(); } // energy comes back meanwhile

private:
    void ShowReached();
    void ShowCost();
    void ShowEnergy();
    int EnergyNeeded() const;
    void Answer(bool triesAgain);

    MatchDisplay::LostAttempt attempt;
    Completion<bool> onAnswer;
};
