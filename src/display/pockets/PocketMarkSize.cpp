#include "display/pockets/PocketMarkSize.h"

#include "engine/core/Operations.h"
#include "engine/text/Format.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

DESCRIBED(PocketNominationSizeOption)
DESCRIBED(OverPocketNominationUISizeScreen)

void PocketNominationSizeOption::Init(float newValue) {
    value = newValue;
    UITools::ChangeText(nameLabel, Text::Format("x {0}", value));
    const bool isChosen = KoruPlayerSettings::instance()->overPocketNominationScale == value;
    UITools::HideAndApply(widgetsToHide, isChosen ? active : inactive);
}

void PocketNominationSizeOption::ClickEvent() {
    UISounds::Play("tick");
    KoruPlayerSettings::instance()->overPocketNominationScale = value;
    if (screen) screen->Init();
}

void PocketNominationSizeOption::ListOperations(OperationList& list) {
    list.Add("ClickEvent", &PocketNominationSizeOption::ClickEvent);
}

void OverPocketNominationUISizeScreen::Init() {
    buttons.ClearAndInit(true);
    for (const float value : valuesToOffer)
        buttons.NextElement<PocketNominationSizeOption>()->Init(value);
    buttons.RepositionTable(true);
}
