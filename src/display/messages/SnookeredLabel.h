#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "play/display/SnookeredLabel.h"

class Label;

// What is special about the turn, until the strike.
class SnookeredLabel : public Component, public MatchDisplay::SnookeredLabel {
public:
    Ref<Label> label;
    FIELDS(SnookeredLabel, Component, label)

    void Show(const std::string& text) override;
    void Hide() override { Owner().SetActive(false); }
};
