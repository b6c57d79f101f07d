#include "screens/social/FriendList.h"

#include "engine/core/Operations.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/SocialRequests.h"
#include "screens/menus/AvatarDisplay.h"
#include "social/KoruFacebook.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(KoruMessageConfig)
DESCRIBED(TeamMateTag)
DESCRIBED(FriendsButton)
DESCRIBED(FriendList)

void TeamMateTag::Init(int index, const std::string& name, const std::string& avatarUrl, int stars, int cups,
                       bool isPlayer) {
    UITools::ChangeText(indexLabel, index + 1);
    UITools::ChangeText(nameLabel, name);
    UITools::ChangeText(starsCountLabel, stars);
    UITools::ChangeText(cupsCollectedLabel, std::to_string(cups) + " (Cup)");
    if (avatar) avatar->ShowUrlOrSprite(avatarUrl, isPlayer ? "portrait-you" : "portrait-friend");
    UITools::SetActive(mine, isPlayer);
}

// ---- A friend ----

void FriendsButton::ListOperations(OperationList& list) { list.Add("OnClick", &FriendsButton::OnClick); }

void FriendsButton::Init(std::shared_ptr<Friend> newFriend) {
    shown = std::move(newFriend);
    UITools::ChangeText(nameLabel, shown->name.value_or(""));
    const auto* picture = shown->picture ? shown->picture->data.get() : nullptr;
    if (avatar) avatar->ShowUrlOrSprite(picture ? picture->url.value_or("") : "", "portrait-friend");
    Choose(false);
}

void FriendsButton::Choose(bool chosen) {
    isChosen = chosen;
    UITools::ChangeSprite(mark, isChosen ? "check-on" : "check-off");
}

// ---- All of them ----

void FriendList::ListOperations(OperationList& list) {
    list.Add("ShowGifts", &FriendList::ShowGifts);
    list.Add("ShowInvitations", &FriendList::ShowInvitations);
    list.Add("SelectAll", &FriendList::SelectAll);
    list.Add("SendInvites", &FriendList::SendInvites);
}

void FriendList::Ask(FriendDisplayAction wanted) {
    action = wanted;
    const bool isGift = action == FriendDisplayAction::SendGifts;
    Loc::ChangeText(header, L10N(isGift ? "Send gifts to your friends!" : "Invite your friends to play!"));
    Fill(nullptr);
    Loc::ChangeText(message, L10N("loading").ToSentence() + "...");
    const auto request = isGift ? std::shared_ptr<ServerRequest>(std::make_shared<FacebookPlayingFriends>())
                                : std::make_shared<FacebookInviteFriends>();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        request, [self = Ref(this), asked = ++question](ServerRequest& done) {
            if (!self || self->question != asked) return;
            const auto answer = done.GetResponse<ProtoModels::InvitableFriends>();
            self->Fill(answer.get());
            Loc::ChangeText(self->message, !answer
                                               ? L10N("Please check your internet connection and try again!")
                                           : answer->data.empty() ? L10N("Nobody here yet.")
                                                                  : Loc::StrNotLoc(""));
        });
}

void FriendList::Fill(const ProtoModels::InvitableFriends* answer) {
    friendButtons.ClearPool(false);
    if (answer)
        for (const auto& one : answer->data)
            if (static_cast<int>(friendButtons.UsedObjects().size()) < maxRequestCount)
                if (auto* button = friendButtons.NextElement<FriendsButton>()) button->Init(one);
    friendButtons.HideUnused();
    if (!friendButtons.UsedObjects().empty())
        Start(UITools::DoShowTop(friendButtons.UsedObjects().front(), friendView));
}

std::vector<FriendsButton*> FriendList::Chosen() const {
    std::vector<FriendsButton*> chosen;
    for (const auto& object : friendButtons.UsedObjects())
        if (auto* button = object->Get<FriendsButton>(); button->isChosen) chosen.push_back(button);
    return chosen;
}

void FriendList::OnFrame(float) {
    const size_t all = friendButtons.UsedObjects().size(), chosen = Chosen().size();
    Loc::ChangeText(requestCount, Loc::Format("{0} of {1} chosen", chosen, all));
    Loc::ChangeText(selectAllLabel,
                    L10N(all > 0 && chosen == all ? "uncheck all" : "check all").ToSentence());
    Loc::ChangeText(submitLabel, chosen > 0 ? Loc::Format("Send {0}", chosen) : L10N("Send"));
    if (submitButton && submitButton->IsEnabled() != (chosen > 0)) submitButton->SetEnabled(chosen > 0);
}

void FriendList::SelectAll() {
    const bool areAll = Chosen().size() == friendButtons.UsedObjects().size();
    for (const auto& object : friendButtons.UsedObjects())
        object->Get<FriendsButton>()->Choose(!areAll);
}

void FriendList::SendInvites() {
    const std::vector<FriendsButton*> chosen = Chosen();
    if (chosen.empty()) return;
    const KoruMessageConfig& words = *KoruMessageConfig::instance();
    const bool isGift = action == FriendDisplayAction::SendGifts;
    KoruFacebook::FriendRequestData request{.message = isGift ? words.message : words.invitation,
                                            .actionType = isGift ? "send" : "",
                                            .objectId = isGift ? words.objectId : ""};
    for (const FriendsButton* button : chosen)
        request.userIds += (request.userIds.empty() ? "" : ",") + button->shown->id.value_or("");
    KoruFacebook::instance().OnClickRequestButton(request);
    Analytics::FBSendFriendRequestEvent(static_cast<int>(chosen.size())).Send();
    for (FriendsButton* button : chosen)
        button->Choose(false);
    BrisaDialog::instance()->Tell(L10N("on its way").ToTitle(),
                                  isGift ? L10N("They will find it in their mail.")
                                         : L10N("Your table is waiting for them."));
}
