#pragma once

#include "engine/animation/Sequence.h"
#include "play/display/FwdClicker.h"
#include "ui/widgets/UISprite.h"

// Skips what is being replayed. Where time alone goes on as well, its ring fills until then.
class FwdClicker : public Component, public MatchDisplay::FwdClicker {
public:
    Ref<UISprite> fillSprite;
    Ref<Sequence> fill; // ends in OnFill
    FIELDS(FwdClicker, Component, fillSprite, fill)

    // One of the two comes, once; neither after Hide.
    void Show(Completion<> whenClicked, Completion<> whenFull) override;
    void Hide() override;
    void OnClick() { End(onClick); }
    void OnFill() { End(onFill); }
    void ListOperations(OperationList& list) override;

private:
    void End(Completion<>& chosen);
    Completion<> onClick, onFill;
};
