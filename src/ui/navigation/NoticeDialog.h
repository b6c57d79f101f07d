/*
 * Declares a modal notice whose yes, no and back key all end in DoComplete, with true for yes and
 * false for the others. The Show methods store the callback and the link, and the dialog holds
 * them until the player acts.
 */
#pragma once

#include "foundation/localisation/L10NString.h"
#include "ui/navigation/UILayer.h"
#include "ui/style/UIStyledItem.h"

// A longer message with a link, such as the privacy notice. Going back means no.
class NoticeDialog : public UILayer {
public:
    // onLinkPressed decides whether there is a link at all: when it is empty, Fill hides the link
    // and OnPressed does nothing.
    struct LinkDescriptor {
        L10NString linkText, linkLabelText; // what leads to it, and its own words
        std::function<void()> onLinkPressed;
        void OnPressed() const {
            if (onLinkPressed) onLinkPressed();
        }
    };
    using OnDialogComplete = std::function<void(bool)>;
    static NoticeDialog* findInNavigationManager();

    // Whoever gets the answer pops it; without anybody it goes by itself.
    void Show(const L10NString& title, const L10NString& text, const L10NString& yesLabelText,
              const L10NString& noLabelText, const LinkDescriptor& link, OnDialogComplete whenDone);
    void ShowOk(const L10NString& title, const L10NString& text, const L10NString& okLabelText,
                const LinkDescriptor& link, OnDialogComplete whenDone);
    void ShowFacebookNotice(OnDialogComplete whenDone);
    void ShowGDPRUpdateNotice(OnDialogComplete whenDone);

    void OnYes() { DoComplete(true); }
    void OnNo() { DoComplete(false); }
    void OnLink() { linkDescriptor.OnPressed(); }
    void DoComplete(bool success);

    Ref<Label> mainTextLabel, headerLabel, linkTextLabel, linkLabel, yesLabel, noLabel, okLabel;
    Ref<Widget> LinkContainer;
    std::vector<Ref<Widget>> itemsToHide;
    UIStyledItem::StyleSet yesNoStyle, okStyle;

    void ListOperations(OperationList& list) override;
    void GoBack() override { DoComplete(false); }
    FIELDS(NoticeDialog, UILayer, mainTextLabel, headerLabel, linkTextLabel, linkLabel, yesLabel, noLabel,
           okLabel, LinkContainer, itemsToHide, yesNoStyle, okStyle)

private:
    void Fill(const L10NString& title, const L10NString& text, const LinkDescriptor& link,
              const UIStyledItem::StyleSet& style, OnDialogComplete whenDone);

    // Stays after an answer until the next Fill replaces it. Empty means that DoComplete pops the
    // dialog itself.
    OnDialogComplete onComplete;
    // A copy, since the link is pressed long after the argument given to Show has gone.
    LinkDescriptor linkDescriptor;
};
