#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"
#include "foundation/localisation/L10NString.h"

#include <functional>

class HighlightableItem;
class LootBoxSpace;
class UILayer;

// Leads a new player from the very first start through the first lesson to the rooms, and there to his first
// box. At most one such guidance runs.
class InitialGameFlow : public Component {
public:
    FIELDS(InitialGameFlow, Component)

    virtual void StartInitialFlow(); // until the player has seen the lesson's end, or skipped it
    void Restart();                  // for developers: as often as one likes

    // In the rooms: to the lesson's box, if the game was closed before he had opened it.
    static void GoOnToFirstBox();
    // On a screen about cues or stages: to the box that brings a new cue, if he has one.
    static void SelectGetNewCueBoxIfPossible(const UILayer& screen);

private:
    void OnLessonOver();
    static void GiveLootBox();
    static void GoToRoomSelectScreen();
    static HighlightableItem* FirstBoxToOpen();
    Routine LeadToBox();
    Routine LeadToCueBox(Ref<SceneObject> screen);
    // The box was tapped. One that takes its time stays lit until it opens, or until another tap brings the
    // dialog that opens it now; who can't pay for that gets it from the house if `gift` is its place.
    static Routine LeadInside(Ref<HighlightableItem> box, Ref<SceneObject> screen,
                              const LootBoxSpace* gift = nullptr);
    // Until it is tapped, or gone, or the wait for which it asks is over.
    static Routine LeadTo(HighlightableItem& item, L10NString title, L10NString text, bool& isTapped,
                          std::function<bool()> isWaiting = {});

    RoutineHandle toBox;
};
