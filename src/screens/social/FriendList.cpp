#include "screens/social/FriendList.h"

#include "engine/core/Operations.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/SocialRequests.h"
#include "multiplayer/ForeignText.h"
#include "people/AvatarDisplay.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "social/FriendProfilesManager.h"
#include "social/KoruFacebook.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <set>

DESCRIBED(KoruMessageConfig)
DESCRIBED(TeamMateTag)
DESCRIBED(FriendsButton)
DESCRIBED(FriendList)

const KoruMessageConfig::FacebookGiftObject* KoruMessageConfig::GetGiftForType(FbObjectType type) const {
    const auto found = std::ranges::find(giftDefinitions, type, &FacebookGiftObject::objectType);
    return found == giftDefinitions.end() ? nullptr : &*found;
}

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
    UITools::ChangeText(nameLabel, ForeignText(shown->name.value_or(""), 32));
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
    list.Add("ShowSocialRequests", &FriendList::ShowSocialRequests);
    list.Add("ChangeGift", &FriendList::ChangeGift);
    list.Add("SelectAll", &FriendList::SelectAll);
    list.Add("SendInvites", &FriendList::SendInvites);
}

void FriendList::Ask(FriendDisplayAction wanted, GiftType gift) {
    action = wanted;
    giftType = gift;
    const bool isInvitation = action == FriendDisplayAction::Invite;
    Loc::ChangeText(header, L10N(isInvitation                               ? "Invite your friends to play!"
                                 : action == FriendDisplayAction::SendGifts ? "Send gifts to your friends!"
                                                                            : "Ask friends to hang out!"));
    Fill(nullptr);
    Loc::ChangeText(message, L10N("loading").ToSentence() + "...");
    const auto request = isInvitation
                             ? std::shared_ptr<ServerRequest>(std::make_shared<FacebookInviteFriends>())
                             : std::make_shared<FacebookPlayingFriends>();
    KoruServerRequestsBackend::instance()->ExecuteRequestWithPid(
        request, [self = Ref(this), asked = ++question](ServerRequest& done) {
            if (self && self->question == asked) self->OnFriendsCame(done);
        });
}

void FriendList::OnFriendsCame(ServerRequest& request) {
    const auto answer = request.GetResponse<ProtoModels::InvitableFriends>();
    Fill(answer.get());
    Loc::ChangeText(message, !answer ? L10N("Please check your internet connection and try again!")
                             : answer->data.empty() ? L10N("Nobody here yet.")
                                                    : Loc::StrNotLoc(""));
    if (answer || !KoruSupportMenu::instance()->isNetworkConnected() ||
        request.errorMessage != ConfigBase::instance()->facebookError)
        return;
    // The network no longer knows him: he is signed out, and the club closes.
    BrisaDialog::instance()->ShowOk(
        L10N("facebook request not available").ToTitle(),
        L10N("Facebook friend list get request failed! Try re-signing into facebook."), L10N("ok").ToTitle(),
        [](bool) {
            KoruPlayerSettings::instance()->model.Change(
                [](auto& player) { player.hasLoggedIntoFacebook = false; });
            FriendProfilesManager::instance()->RefreshFriendProfiles();
            NavigationManager::instance()->Pop();
            NavigationManager::instance()->Pop();
            NavigationManager::instance()->ReloadActiveLayer();
        });
}

// An evening out is asked for, not given.
void FriendList::ChangeGift() {
    const auto& gifts = KoruMessageConfig::instance()->giftDefinitions;
    const auto isGiven = [](const auto& gift) { return gift.objectType != GiftType::CinemaTrip; };
    auto next = std::ranges::find(gifts, giftType, &KoruMessageConfig::FacebookGiftObject::objectType);
    if (next != gifts.end()) next = std::find_if(next + 1, gifts.end(), isGiven);
    if (next == gifts.end()) next = std::ranges::find_if(gifts, isGiven);
    if (next != gifts.end()) giftType = next->objectType;
}

void FriendList::Fill(const ProtoModels::InvitableFriends* answer) {
    friendButtons.ClearPool(false);
    std::set<std::string> listed;
    if (answer)
        for (const auto& one : answer->data)
            if (static_cast<int>(listed.size()) < maxRequestCount &&
                listed.insert(one->id.value_or("")).second)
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
    const auto* gift = KoruMessageConfig::instance()->GetGiftForType(giftType);
    const bool isGift = gift && action == FriendDisplayAction::SendGifts;
    UITools::SetActive(Ref<Component>(giftButton.Get()), isGift);
    UITools::SetActive(requestCount, !isGift);
    if (isGift)
        Loc::ChangeText(giftLabel,
                        gift->coinCost > 0
                            ? Loc::StrNotLoc(L10N(gift->name).ToString() + "  " +
                                             KoruFormat::FormatPriceLong(gift->coinCost) + " (coins)")
                            : L10N(gift->name));
    const char* left = action == FriendDisplayAction::Invite ? "{0} invites left" : "{0} social invites left";
    Loc::ChangeText(requestCount, Loc::Format(left, static_cast<size_t>(maxRequestCount) - chosen));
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
    const auto* gift = words.GetGiftForType(giftType);
    if (gift &&
        KoruPlayerSettings::instance()->walletManager->CurrencyCount(CurrencyType::coins) < gift->coinCost)
        return BrisaDialog::instance()->Tell(L10N("no enough coins").ToTitle(),
                                             L10N("Sorry, you don't have enough coins."));
    const bool isInvitation = action == FriendDisplayAction::Invite;
    KoruFacebook::FriendRequestData request{.message = isInvitation ? words.invitation
                                                       : gift       ? gift->message
                                                                    : "",
                                            .actionType = isInvitation ? "" : "send",
                                            .objectId = gift ? gift->objectId : ""};
    for (const FriendsButton* button : chosen)
        request.userIds += (request.userIds.empty() ? "" : ",") + button->shown->id.value_or("");
    KoruFacebook::instance().OnClickRequestButton(request);
    Analytics::FBSendFriendRequestEvent(static_cast<int>(chosen.size())).Send();
    for (FriendsButton* button : chosen)
        button->Choose(false);
    BrisaDialog::instance()->Tell(L10N("on its way").ToTitle(),
                                  action == FriendDisplayAction::SendGifts
                                      ? L10N("They will find it in their mail.")
                                      : L10N("Your table is waiting for them."));
}
