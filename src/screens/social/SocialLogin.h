#pragma once

// The way to the friends of a social network. Only phones have its log-in.
namespace SocialLogin {
bool IsPossible();           // or has happened
void OpenFriends();          // of whoever is signed in; else asks first
void StartLoginWithNotice(); // nothing for whoever is signed in
} // namespace SocialLogin
