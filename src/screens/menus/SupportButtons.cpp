#include "screens/menus/SupportButtons.h"

#include "engine/core/Operations.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/BrisaDialog.h"

DESCRIBED(FeedbackButton)
DESCRIBED(BugReportButton)

namespace {

using SupportPage = void (KoruSupportMenu::*)(const std::string&, const std::string&, const std::string&);

// Those who read it want to know whose it is.
void OpenSupport(SupportPage page) {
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
