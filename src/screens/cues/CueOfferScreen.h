#pragma once

#include "cues/TimeLimitedCues.h"
#include "ui/navigation/UILayer.h"

class CuePanel;

// One of today's cues that the player doesn't have yet.
class CueOfferScreen : public UILayer {
public:
    Ref<CuePanel> panel;
    FIELDS(CueOfferScreen, UILayer, panel)

    static void Open(std::optional<TimeLimitedCue> offer = {}); // none: any. It closes when he has them all

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { offer.reset(); }
    void ShowOffer();
    void Buy(const TimeLimitedCue& place);

    std::optional<TimeLimitedCue> offer;
    const PoolCueDefinition* shown = nullptr;
};
