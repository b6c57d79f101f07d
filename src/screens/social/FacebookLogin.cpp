#include "screens/social/FacebookLogin.h"

#include "engine/core/Operations.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(FacebookLogin)

void FacebookLogin::ListOperations(OperationList& list) {
    list.Add("OnClickToLogin", &FacebookLogin::OnClickToLogin);
}

void FacebookLogin::OnClickToLogin() {
    BrisaDialog::instance()->ShowOk(L10N("facebook login unavailable").ToTitle(),
                                    L10N("Facebook login is currently unavailable. Sorry :("),
                                    L10N("ok").ToTitle(), [](bool) { NavigationManager::instance()->Pop(); });
}
