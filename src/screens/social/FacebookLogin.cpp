#include "screens/social/FacebookLogin.h"

#include "engine/core/Operations.h"
#include "screens/social/SocialLogin.h"

DESCRIBED(FacebookLogin)

void FacebookLogin::ListOperations(OperationList& list) {
    list.Add("OnClickToLogin", &FacebookLogin::OnClickToLogin);
}

void FacebookLogin::OnEnabled() {
    if (!SocialLogin::IsPossible()) Owner().SetActive(false);
}

void FacebookLogin::OnClickToLogin() { SocialLogin::OpenFriends(); }
