#include "screens/boxes/BoxesDialog.h"

#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/ConfigBase.h"
#include "screens/boxes/DeckScreens.h"
#include "screens/boxes/LootTestScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(BoxesDialog)

void BoxesDialog::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("ShowDeck", &BoxesDialog::ShowDeck);
    list.Add("TryBoxes", &BoxesDialog::TryBoxes);
}
void BoxesDialog::ShowDeck() { DeckMainMenu::Open(); }
void BoxesDialog::TryBoxes() { LootTestScreen::Open(); }

void BoxesDialog::Open() { NavigationManager::Open<BoxesDialog>(); }

void BoxesDialog::OnEnabled() {
    UITools::SetActive(deckButton, ConfigBase::instance()->useDeck);
    MenuSceneController::ShowEmptyTable();
    const InterfaceRoot* root = InterfaceRoot::Current();
    if (root && root->Width() < 1270)
        Start(UITools::DoAlignToLeftOnScroll(row, scrollView, 12, 3)); // it has no room
}
