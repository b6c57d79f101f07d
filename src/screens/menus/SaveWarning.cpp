#include "screens/menus/SaveWarning.h"

#include "display/PoolGameScreen.h"
#include "records/KoruFileIO.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

void SaveWarning::OnInput() {
    if (isTold || !KoruFileIO::instance().IsRefused()) return;
    const NavigationManager* screens = NavigationManager::instance();
    BrisaDialog* dialog = BrisaDialog::instance();
    const bool isFree = screens && screens->TopLayer() && !screens->ContainsLayer<PoolGameScreen>() &&
                        dialog && !screens->ContainsLayer(&dialog->Owner());
    if (!isFree) return;
    isTold = true;
    dialog->Tell(L10N("nothing can be saved").ToTitle(),
                 L10N("The disk is full, or closed to the game. Make room before you leave: until then "
                      "nothing is lost."));
}
