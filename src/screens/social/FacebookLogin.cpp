#include "screens/social/FacebookLogin.h"

#include "engine/core/Operations.h"
#include "screens/social/SocialLogin.h"

DESCRIBED(FacebookLogin)

void FacebookLogin::ListOperations(OperationList& list) {
    list.Add("OnClickToLogin", &FacebookLogin::OnClickToLogin);
}

void FacebookLogin::OnClickToLogin() { SocialLogin::OpenFriends(); }
