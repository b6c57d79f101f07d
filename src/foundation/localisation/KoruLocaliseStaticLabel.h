#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

// Beside a label: shows the text that the screen gives it, translated and in its casing, each time it is
// enabled. It goes when code writes the label.
class KoruLocaliseStaticLabel : public Component {
public:
    Loc::CasingForm casingForm = Loc::CasingForm::None;
    FIELDS(KoruLocaliseStaticLabel, Component, casingForm)

    const std::string& key(); // the authored text, taken before anything writes over it
    void Localise();

private:
    void OnEnabled() override { Localise(); }

    std::string key_;
};
