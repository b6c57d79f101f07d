#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

// For developers: begins parts of the player's progress anew, after a question.
class ButonReset : public Component {
public:
    FIELDS(ButonReset, Component)
    void ListOperations(OperationList& list) override;

    void ResetCareer();
    void ResetCues();
    void ResetEconomy();
    void ResetWinBox();
    void ResetWinRatios(); // of rooms against the computer
    void ResetEverything();
    void ResetRateData(); // without a question, as the next one
    void ResetCities();
    void BeginLesson();
    void ShowCueOffer();
};
