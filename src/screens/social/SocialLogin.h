#pragma once

// The way to the friends of a social network. Only phones have its log-in; elsewhere the player hears so.
namespace SocialLogin {
void OpenFriends();          // of whoever is signed in; else asks first
void StartLoginWithNotice(); // nothing for whoever is signed in
} // namespace SocialLogin
