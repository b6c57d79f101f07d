#pragma once

#include "engine/core/Completion.h"
#include "screens/energy/ChipAnimation.h"
#include "ui/navigation/UILayer.h"

class CoinSlot;
class Label;
class PlayCoinsContainer;
class UISprite;

// A chip leaves the row of the player's chips and goes into a slot. With none left a tap leads to more
// energy. Who comes back with a chip goes on, who has none leaves.
class ChipSlotLayer : public UILayer {
public:
    Ref<ChipAnimation> chip;
    Ref<PlayCoinsContainer> chips;
    Ref<UISprite> light;
    Ref<Label> hint;
    FIELDS(ChipSlotLayer, UILayer, chip, chips, light, hint)

    void ListOperations(OperationList& list) override;
    void Callback_OnClick();

protected:
    void Open(std::function<void()> whenDone);
    virtual CoinSlot* Slot() const { return nullptr; } // where there is none the chip just goes
    virtual ChipAnimation::Pose BeforeSlot() const { return {}; }
    virtual Routine DoFaceSlot(bool /*hasChip*/) { co_return; }
    virtual void OnInserted() {}
    void OnFrame(float seconds) override;

private:
    void Init();
    void OnEnabled() override { Init(); } // the chip comes anew when the screen is back
    void OnDisabled() override;
    Routine DoInsert();
    void SetDark(bool dark);

    Completion<> onComplete;
    bool isInserting = false, hasAsked = false; // for more energy
    bool isDark = false;                        // the screen, until what follows is there
};

// Into the slot of the table, to which the camera goes, and the match begins. Whoever begins it takes the
// chip from the player.
class ConsumeChipScreen : public ChipSlotLayer {
public:
    FIELDS(ConsumeChipScreen, ChipSlotLayer)

    // Calls at once where there is no such screen.
    static void Show(std::function<void()> onComplete);

private:
    CoinSlot* Slot() const override;
    ChipAnimation::Pose BeforeSlot() const override;
    Routine DoFaceSlot(bool hasChip) override;
};

// Into a slot that comes before whatever is shown. This one takes the chip from the player.
class ChipAnimationScreen : public ChipSlotLayer {
public:
    Ref<CoinSlot> slot;
    FIELDS(ChipAnimationScreen, ChipSlotLayer, slot)

    static void Show(std::function<void()> onComplete);

private:
    CoinSlot* Slot() const override { return slot.Get(); }
    ChipAnimation::Pose BeforeSlot() const override;
    void OnInserted() override;
    void OnFrame(float seconds) override;
};
