#include "display/controls/FwdClicker.h"

#include "engine/core/Operations.h"
#include "ui/tools/UITools.h"

DESCRIBED(FwdClicker)

void FwdClicker::ListOperations(OperationList& list) {
    list.Add("OnClick", &FwdClicker::OnClick);
    list.Add("OnFill", &FwdClicker::OnFill);
}

void FwdClicker::Show(Completion<> whenClicked, Completion<> whenFull) {
    onClick = std::move(whenClicked);
    onFill = std::move(whenFull);
    UITools::SetActive(fillSprite, static_cast<bool>(onFill));
    Owner().SetActive(true);
    if (fill) onFill ? fill->Play() : fill->Stop(); // hidden halfway, it would go on now
}

void FwdClicker::Hide() {
    onClick.Clear();
    onFill.Clear();
    Owner().SetActive(false);
}

void FwdClicker::End(Completion<>& chosen) {
    Completion<> call = std::move(chosen);
    Hide();
    call();
}
