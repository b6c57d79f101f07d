/*
 * Leads the player through the Facebook log-in and on to the game's own server.
 * StartLoginWithNotice asks him, OnAnswered starts the connection, OnStatusChanged hands the
 * access token to the server, and OnAnswer marks him as signed in and starts the cloud sync. Each
 * step runs only when the one before has succeeded; a failure on the way leaves the signed-in flag
 * as it was.
 */
#include "screens/social/SocialLogin.h"

#include "base/Log.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/ProfileData.h"
#include "profile/cloud/KoruCloudSyncFileIOSync.h"
#include "screens/social/MyTeamLayer.h"
#include "social/FriendProfilesManager.h"
#include "social/KoruFacebook.h"
#include "social/cloud/SnapshotSyncManager.h"
#include "social/cloud/StartupPanelController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/NoticeDialog.h"

namespace {

using LoginEvent = Analytics::FBEvent;

// OnAnswer sets this flag after the server has agreed, so a connection to Facebook alone does not
// count.
bool IsLoggedIn() { return KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook; }
void PopLayer() { NavigationManager::instance()->Pop(); }

void ShowFailure() {
    BrisaDialog::instance()->Tell(L10N("Couldn't connect to Facebook."),
                                  L10N("Couldn't connect to Facebook.") + " " +
                                      L10N("Please check your internet connection and try again!"));
}

// From now on his saves may meet their copy in the cloud.
void OnAnswer(ServerRequest& request) {
    Log::Info("AuthenticateToKoruServer");
    SnapshotSyncManager& sync = *SnapshotSyncManager::instance();
    // Leaves before the flags are set, so after an error OpenFriends asks for the log-in again.
    if (request.status != ServerRequest::RequestStatus::Success)
        return sync.OnFacebookLoginError(request.errorMessage);
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.model.Change([](auto& model) { model.hasLoggedIntoFacebook = model.canCloudSync = true; });
    FriendProfilesManager::instance()->RefreshFriendProfiles();
    player.profileData().LoadPlayerData();
    if (auto* panel = StartupPanelController::instance()) panel->FinishStartup();
    // The delayed sync is for file storage of the cloud kind; with any other the cast gives null
    // and the step is skipped.
    if (auto* files = dynamic_cast<KoruCloudSyncFileIOSync*>(&KoruFileIOCloudSync::instance()))
        files->SyncWithDelay();
    // A sync that is already running is left to finish, and neither set up nor started a second
    // time.
    if (sync.syncInProgress()) return;
    sync.Init();
    sync.DoInitialSync(false);
}

void OnStatusChanged(bool isConnected) {
    LoginEvent(isConnected ? LoginEvent::EventType::LoginSuccess : LoginEvent::EventType::LoginFail).Send();
    if (!isConnected) return ShowFailure();
    SnapshotSyncManager::instance()->OnFacebookLogin();
    KoruServerRequestsBackend::instance()->GetFacebookLogin(KoruFacebook::instance().GetAccessToken(),
                                                            OnAnswer);
}

PerGame<Subscription> listening; // to the latest log-in alone

void OnAnswered(bool isYes) {
    // The question is closed for either answer, before a yes starts the log-in. Both kinds of
    // dialog in StartLoginWithNotice end here.
    PopLayer();
    if (!isYes) return;
    *listening = KoruFacebook::instance().onStatusChanged.Subscribe(OnStatusChanged);
    // The subscription above comes before OnTryConnect, so that a status reported right away is
    // heard too.
    LoginEvent(LoginEvent::EventType::LoginStart).Send();
    KoruFacebook::instance().OnTryConnect();
}

} // namespace

// Whoever has signed in keeps the way to his friends even while the log-in itself is unavailable.
bool SocialLogin::IsPossible() { return IsLoggedIn() || KoruFacebook::instance().IsAvailable(); }

void SocialLogin::OpenFriends() {
    if (IsLoggedIn())
        MyTeamLayer::Open();
    else
        StartLoginWithNotice();
}

void SocialLogin::StartLoginWithNotice() {
    if (IsLoggedIn()) return;
    if (!KoruFacebook::instance().IsAvailable())
        return BrisaDialog::instance()->Tell(L10N("facebook login unavailable").ToTitle(),
                                             L10N("Facebook login is currently unavailable. Sorry :("));
    if (NoticeDialog* notice = NoticeDialog::findInNavigationManager())
        notice->ShowFacebookNotice(OnAnswered);
    else
        BrisaDialog::instance()->ShowYesNo(L10N("login to facebook").ToTitle(),
                                           L10N("Would you like to log in to Facebook?"),
                                           L10N("login").ToTitle(), L10N("cancel").ToTitle(), OnAnswered);
    // Sent for either dialog, but not when the log-in is unavailable, which has returned above.
    LoginEvent(LoginEvent::EventType::DialogOpen).Send();
}
