#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

class Label;

// The running score of a challenge; new points fly to its label.
class ScoreLabelContainer : public Component {
public:
    Ref<Label> scoreLabel;
    FIELDS(ScoreLabelContainer, Component, scoreLabel)

    void SetScore(int score);
};
