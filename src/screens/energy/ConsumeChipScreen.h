#pragma once

#include "engine/core/Completion.h"
#include "ui/navigation/UILayer.h"

class Label;
class UISprite;

// The player puts a chip into the slot of the table, and the match begins. Whoever begins it takes the chip
// from him. With none left a tap leads to more energy. Who comes back with a chip goes on, who has none
// leaves.
class ConsumeChipScreen : public UILayer {
public:
    Ref<UISprite> chip, light;
    Ref<Label> hint;
    Ref<SceneObject> counter; // the chip comes from there
    FIELDS(ConsumeChipScreen, UILayer, chip, light, hint, counter)

    // Calls at once where there is no such screen.
    static void Show(std::function<void()> onComplete);
    void ListOperations(OperationList& list) override;
    void Callback_OnClick();

private:
    void Init();
    void ShowHint();
    void OnEnabled() override { Init(); } // the chip comes anew when the screen is back
    void OnDisabled() override { isInserting = false; }
    void OnFrame(float seconds) override;
    Routine DoFaceSlot(bool hasChip);
    Routine DoInsert();

    Completion<> onComplete;
    bool isInserting = false, hasAsked = false; // for more energy
};
