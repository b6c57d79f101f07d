/*
 * Three menu buttons that hide themselves where they have nothing to lead to, and otherwise pass
 * the click on to KoruSupportMenu. Feedback and bug report look at their configured URL once, when
 * they are created, and share OpenSupport for the click. The like button asks the support menu
 * when it is created, then follows the player's settings from frame to frame, so it disappears as
 * soon as the like is noted there.
 */
#include "screens/menus/SupportButtons.h"

#include "engine/core/Operations.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/UISprite.h"

DESCRIBED(FeedbackButton)
DESCRIBED(BugReportButton)
DESCRIBED(FBLikeButton)

namespace {

using SupportPage = void (KoruSupportMenu::*)(const std::string&, const std::string&, const std::string&);

// Those who read it want to know whose it is.
void OpenSupport(SupportPage page) {
    // The page comes in as a pointer to a member function, so that both buttons share one
    // connection check and one list of arguments. Without a connection no page is opened, and a
    // dialog gives the reason instead.
    KoruSupportMenu& support = *KoruSupportMenu::instance();
    if (support.isNetworkConnected())
        return (support.*page)(KoruPlayerSettings::instance()->Model().name.value_or(""),
                               ConfigBase::instance()->printAppName(),
                               KoruServerRequestsBackend::instance()->cachedPlayerId());
    const std::string why = L10N("You need to be connected to the internet to send feedback.").ToString();
    const std::string what = L10N("Please check your internet connection and try again!").ToString();
    BrisaDialog::instance()->Tell(L10N("connect to internet").ToTitle(), Loc::StrNotLoc(why + " " + what));
}

} // namespace

void FeedbackButton::OnCreated() { Owner().SetActive(!ConfigBase::instance()->suggestionUrl.empty()); }
void BugReportButton::OnCreated() { Owner().SetActive(!ConfigBase::instance()->bugReportUrl.empty()); }

void FeedbackButton::ListOperations(OperationList& list) {
    list.Add("OnSubmitFeedback", &FeedbackButton::OnSubmitFeedback);
}

void BugReportButton::ListOperations(OperationList& list) {
    list.Add("OnSubmitBugReport", &BugReportButton::OnSubmitBugReport);
}

void FeedbackButton::OnSubmitFeedback() { OpenSupport(&KoruSupportMenu::SubmitFeedback); }
void BugReportButton::OnSubmitBugReport() { OpenSupport(&KoruSupportMenu::SubmitBugReport); }

void FBLikeButton::ListOperations(OperationList& list) { list.Add("OnClick", &FBLikeButton::OnClick); }

void FBLikeButton::OnCreated() {
    UITools::ChangeText(ballText, "+" + std::to_string(WalletManager::CoinsForLike()));
    Owner().SetActive(KoruSupportMenu::instance()->canShowFacebookLike());
}

void FBLikeButton::OnFrame(float) {
    // OnEnabled runs this as well, so a button whose page is liked already goes at once and does
    // not wait for a frame.
    const bool isLiked = KoruPlayerSettings::instance()->Model().playerLikedFacebookPage;
    UITools::SetColor(Ref<Widget>(bckSprite.Get()), isLiked ? disabledColor : activeColor);
    if (isLiked) Owner().SetActive(false);
}

void FBLikeButton::OnClick() {
    // The click itself neither pays nor marks the like. OnFrame only reads the flag, which has to
    // be set elsewhere.
    KoruSupportMenu::instance()->showFacebookLike();
    NavigationManager::instance()->Pop();
}
