#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

class HighlightableItem;
class UILayer;

// Leads a new player from the very first start through the first lesson to the rooms, and there to his first
// box. At most one such guidance runs.
class InitialGameFlow : public Component {
public:
    FIELDS(InitialGameFlow, Component)

    virtual void StartInitialFlow(); // until the player has seen the lesson's end, or skipped it
    void Restart();                  // for developers: as often as one likes

    // On a screen about cues or stages: to the box that brings a new cue, if he has one.
    static void SelectGetNewCueBoxIfPossible(const UILayer& screen);

private:
    void OnLessonOver();
    static void GiveLootBox();
    static void GoToRoomSelectScreen();
    static HighlightableItem* FirstBoxToOpen();
    Routine LeadToBox();
    Routine LeadToCueBox(Ref<SceneObject> screen);
    static Routine LeadInside(); // the box was tapped: it has opened at once, or its dialog asks
    // Until it is tapped, or gone.
    static Routine LeadTo(HighlightableItem& item, L10NString title, L10NString text, bool& isTapped);
};
