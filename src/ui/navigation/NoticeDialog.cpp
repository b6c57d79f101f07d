/*
 * Fills one dialog with texts, a link and a style, then pushes itself as a modal layer. Show and
 * ShowOk set the labels of their own buttons and leave the rest to Fill; the two ready-made
 * notices go through them with fixed texts and the privacy link. The answer arrives later through
 * DoComplete, which calls the stored callback or pops the dialog when there is none.
 */
#include "ui/navigation/NoticeDialog.h"

#include "engine/core/Operations.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruUrlLink.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(NoticeDialog)

namespace {

constexpr const char* facebookText =
    "Hey look, it's our Privacy Policy. \n\t\t\nNo time to check it out? Keep in mind;\n\n"
    "1) Our Services are for users 16 or over (unless a different age limit applies in your\ncountry - see "
    "policy)"
    "\n\n2) Choosing to log-in via Facebook makes player profiles visible to one another (you have a 'Hide "
    "me' "
    "option in settings)\n";
constexpr const char* updateText =
    "Have a look at our updated privacy policy. \n\t\t\t\nPlease keep in mind:\n\n"
    "- Choosing to log-in via Facebook makes your player profile visible to other players (you have a 'Hide "
    "me' "
    "option in settings)\n\n- Our Services are for users aged 16 or over";

NoticeDialog::LinkDescriptor PrivacyPolicy() {
    return {L10N("For more information have a look at our:"), L10N("Privacy Policy"),
            [] { KoruUrlLink(ConfigBase::instance()->webSite + "/privacy-policy/").Open(); }};
}

} // namespace

// Gives null while there is no manager or when no listed screen holds such a dialog. The search
// may make the screen from its template, hidden until Fill pushes it.
NoticeDialog* NoticeDialog::findInNavigationManager() {
    NavigationManager* screens = NavigationManager::instance();
    return screens ? screens->GetObject<NoticeDialog>() : nullptr;
}

void NoticeDialog::Fill(const L10NString& title, const L10NString& text, const LinkDescriptor& link,
                        const UIStyledItem::StyleSet& style, OnDialogComplete whenDone) {
    UITools::SetActive(itemsToHide, false);
    Loc::ChangeText(headerLabel, title);
    Loc::ChangeText(mainTextLabel, text);
    Loc::ChangeText(linkTextLabel, link.linkText);
    Loc::ChangeText(linkLabel, link.linkLabelText);
    // A link without an action hides the whole container, so an empty LinkDescriptor gives a
    // dialog without a link.
    UITools::SetActive(LinkContainer, static_cast<bool>(link.onLinkPressed));
    onComplete = std::move(whenDone);
    style.Apply();
    linkDescriptor = link;
    // Pushed last, so that the dialog is entered with its new contents and callback in place.
    // There must be a manager by now, as it is used unchecked.
    NavigationManager::instance()->PushModal(&Owner());
}

void NoticeDialog::Show(const L10NString& title, const L10NString& text, const L10NString& yesLabelText,
                        const L10NString& noLabelText, const LinkDescriptor& link,
                        OnDialogComplete whenDone) {
    Loc::ChangeText(yesLabel, yesLabelText);
    Loc::ChangeText(noLabel, noLabelText);
    Fill(title, text, link, yesNoStyle, std::move(whenDone));
}

void NoticeDialog::ShowOk(const L10NString& title, const L10NString& text, const L10NString& okLabelText,
                          const LinkDescriptor& link, OnDialogComplete whenDone) {
    Loc::ChangeText(okLabel, okLabelText);
    Fill(title, text, link, okStyle, std::move(whenDone));
}

void NoticeDialog::ShowFacebookNotice(OnDialogComplete whenDone) {
    Show(L10N("Notice about Facebook Login"), L10N(facebookText), L10N("accept").ToTitle(),
         L10N("cancel").ToTitle(), PrivacyPolicy(), std::move(whenDone));
}

void NoticeDialog::ShowGDPRUpdateNotice(OnDialogComplete whenDone) {
    ShowOk(L10N("we updated our privacy policy").ToSentence(), L10N(updateText), L10N("ok").ToTitle(),
           PrivacyPolicy(), std::move(whenDone));
}

void NoticeDialog::DoComplete(bool success) {
    // The callback is copied first because it may show this dialog again, which replaces
    // onComplete while the old call is still running.
    if (const auto call = onComplete)
        call(success);
    else
        NavigationManager::instance()->Pop();
}

void NoticeDialog::ListOperations(OperationList& list) {
    list.Add("OnYes", &NoticeDialog::OnYes);
    list.Add("OnNo", &NoticeDialog::OnNo);
    list.Add("OnLink", &NoticeDialog::OnLink);
}
