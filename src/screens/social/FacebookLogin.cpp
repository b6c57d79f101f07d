#include "screens/social/FacebookLogin.h"

#include "engine/core/Operations.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/social/SocialLogin.h"
#include "ui/tools/UITools.h"

DESCRIBED(FacebookLogin)
DESCRIBED(GuestLogin)

void FacebookLogin::ListOperations(OperationList& list) {
    list.Add("OnClickToLogin", &FacebookLogin::OnClickToLogin);
}

void FacebookLogin::OnEnabled() {
    if (!SocialLogin::IsPossible()) Owner().SetActive(false);
}

void FacebookLogin::OnClickToLogin() { SocialLogin::OpenFriends(); }

void GuestLogin::ListOperations(OperationList& list) { list.Add("LogIn", &GuestLogin::LogIn); }

void GuestLogin::OnFrame(float) {
    const bool isIn = KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook;
    UITools::SetActive(button, !isIn && SocialLogin::IsPossible());
    UITools::SetActive(afterwards, isIn);
}

void GuestLogin::LogIn() { SocialLogin::StartLoginWithNotice(); }
