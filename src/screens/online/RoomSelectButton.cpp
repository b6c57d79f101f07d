#include "screens/online/RoomSelectButton.h"

#include "career/TrainingChallenges.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/ServerAppSettings.h"
#include "multiplayer/MultiplayerRooms.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/cues/SelectCueBeforeMatchScreenSimple.h"
#include "screens/goods/Purse.h"
#include "screens/menus/NameAndCountrySelectController.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/TrainerDialogLayer.h"
#include "ui/navigation/UpdateDialog.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/SpriteButton.h"

#include <algorithm>

DESCRIBED(RoomSelectButton)
DESCRIBED(MultiplayerRoomSelect)

namespace {

const char* GameOf(const RoomInfo& room) {
    switch (room.gameRules) {
    case PoolGameParams::GameRules::NineBall:
        return "Nine-ball";
    case PoolGameParams::GameRules::Snooker:
        return "Snooker";
    default:
        return "Eight-ball";
    }
}

} // namespace

// ---- One room ----

void RoomSelectButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &RoomSelectButton::OnClick);
}

void RoomSelectButton::Init(RoomInfo& room) {
    info = &room;
    Loc::ChangeText(roomNameLabel, room.L10NRoomName());
    Loc::ChangeText(influenceLabel, L10N(room.description.empty() ? GameOf(room) : room.description));
    UITools::ChangeSprite(bckImage, "room-" + room.roomSprite);
    UITools::ChangeText(winLabel, KoruFormat::FormatPriceLong(room.prize));
    UITools::ChangeText(feeLabel, KoruFormat::FormatPriceLong(room.fee));
    WearLook(false);
    ShowLock(room.isLocked());
    Loc::ChangeText(lockDescriptionLabel, room.lockCondition.shortLockExplanation());
    // A star for each third of the room's cups.
    const int64_t collected = room.hasTrophies() ? room.trophiesWon() * 3 / room.mt : 0;
    for (int i = 0; i < static_cast<int>(stars.size()); i++)
        UITools::ChangeStyle(stars[static_cast<size_t>(i)], i < collected ? "Star.Active" : "Star.NotActive");
    UITools::ChangeText(mainTrophiesLabel,
                        std::to_string(room.trophiesWon()) + "/" + std::to_string(room.mt));
}

void RoomSelectButton::ShowLock(bool isLocked) {
    UITools::SetActive(lockContainer, isLocked);
    UITools::SetActive(enterButton, !isLocked);
    UITools::SetAlpha(picture, isLocked ? 0.4f : 1);
    UITools::SetActive(trophies, info->hasTrophies() && !isLocked);
}

void RoomSelectButton::WearLook(bool isMain) {
    if (enterButton) enterButton->Wear(isMain ? "button-main" : "button", {enterLabel, feeLabel});
}

bool RoomSelectButton::MeetsPeople() const {
    return !info->isOffline && !ConfigBase::instance()->GetRealtimeUrl().empty();
}

bool RoomSelectButton::MayEnter() const {
    const int version = AppVersioning::MultiplayerRoomVersion();
    if (version < info->minVersion || version < info->rooms->minVersion) {
        OfferUpdate(L10N("This room contains new features!"),
                    L10N("You need to download a new version to play in this room!"),
                    L10N("download").ToTitle(), L10N("later").ToTitle());
        return false;
    }
    if (!info->openLink.empty()) { // it is no room but a sign on the way
        Analytics::OpenLinkEvent(info->openLink).Send();
        KoruUrlLink(info->openLink).Open();
        return false;
    }
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (MeetsPeople() && !KoruSupportMenu::instance()->isNetworkConnected()) {
        BrisaDialog::instance()->Tell(
            L10N("no internet connection").ToTitle(),
            Loc::StrNotLoc(L10N("No internet connection!").ToString() + " " +
                           L10N("Please connect to play on the online multiplayer.").ToString()));
        return false;
    }
    const int games = player.MultiplayerGamesPlayed();
    if (games < info->minGamesToPlayBeforeOpen) {
        const int left = info->minGamesToPlayBeforeOpen - games;
        BrisaDialog::instance()->Tell(
            L10N("room locked").ToTitle(),
            Loc::Format(
                Loc::StrPlural("Unlock this room by playing {0} more multiplayer match in other rooms", left,
                               "Unlock this room by playing {0} more multiplayer matches in other rooms"),
                left));
        return false;
    }
    if (info->isLocked() && !ConfigBase::instance()->debug()) {
        BrisaDialog::instance()->Tell(L10N("invitation needed").ToTitle(),
                                      info->lockCondition.lockExplanation());
        return false;
    }
    const CurrencyType currency = MultiplayerRooms::instance()->multiplayerCurrencyType;
    if (player.walletManager->CurrencyCount(currency) < info->fee) {
        ShowShopFor({info->fee, currency});
        return false;
    }
    return true;
}

void RoomSelectButton::OnClick() {
    if (!info || !MayEnter()) return;
    info->SetSeenUnlocked(true);
    if (onEntered) onEntered();
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const bool isFirst = std::ranges::none_of(
        info->rooms->rooms, [](const RoomInfo& room) { return room.roomDataBackend().timesPlayed > 0; });
    const auto findMatch = [room = info, isFirst] {
        if (!isFirst) return SelectCueBeforeMatchScreenSimple::Show(*room);
        if (auto* lobby = NavigationManager::instance()->GetObject<PoolMultiplayerLobbyLayer>())
            lobby->FindMatch(*room);
    };
    // The first match is free of questions; then others want to know whom they meet.
    if (!MeetsPeople() || player.isNameDefined() || isFirst) return findMatch();
    NameAndCountrySelectController::Open(
        {.onDone = findMatch, .supressExitWithoutName = true, .showKeyboardAtStart = true});
}

// ---- All rooms ----

void MultiplayerRoomSelect::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    TrainingChallenges::instance()->OnVisitedMultiplayerRooms();
    HeaderTypeController::Show(HeaderTypeController::HeaderType::Multiplayer);
    if (const InterfaceRoot* root = InterfaceRoot::Current()) // 1232 wide
        UITools::SetScale(boxes, std::min(1.0f, (root->Width() - 48) / 1232));
    ShowRooms();
    Start(DoWelcome());
    if (KoruServerConstants::instance()->Address().empty()) return;
    ServerAppSettings::instance()->onRequestComplete.Add(this, &MultiplayerRoomSelect::OnServerAnswer);
    ServerAppSettings::instance()->RequestServer();
}

// Who comes for the first time gets something to play with.
Routine MultiplayerRoomSelect::DoWelcome() {
    constexpr int gift = 150;
    co_await NextFrame{}; // until the screen is open
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (player.Model().multiplayerTutorialShown || NavigationManager::instance()->TopLayer() != &Owner())
        co_return;
    const L10NString start = Loc::Format(Loc::StrPlural("Here are {0} token to get you started!", gift,
                                                        "Here are {0} tokens to get you started!"),
                                         gift);
    TrainerDialogLayer::instance()->ShowOk(
        L10N("welcome to multiplayer").ToTitle(),
        L10N("Compete in online ranked matches for great weekly prizes!") + " " + start, L10N("ok").ToTitle(),
        [&player](bool) {
            if (player.Model().multiplayerTutorialShown) return;
            player.model.Change([](auto& model) { model.multiplayerTutorialShown = true; });
            player.walletManager->AddCurrency(MultiplayerRooms::instance()->multiplayerCurrencyType, gift);
            NavigationManager::instance()->Pop();
        });
}

void MultiplayerRoomSelect::OnServerAnswer(ServerRequest&) {
    if (&MultiplayerRooms::Active() != shown) ShowRooms();
}

void MultiplayerRoomSelect::ShowRooms() {
    shown = &MultiplayerRooms::Active();
    const RoomInfo* opened = shown->UnlockedRoomThatHasNotBeenSeen();
    Ref<RoomSelectButton> openedCard, lastCard, firstCard;
    rooms.ClearPool(false);
    for (RoomInfo& room : shown->rooms) {
        if (room.isHidden()) continue;
        auto* card = rooms.NextElement<RoomSelectButton>();
        if (!card) continue;
        card->Init(room);
        card->onEntered = [this, &room] { lastEntered = &room; };
        if (&room == opened) openedCard = card;
        if (&room == lastEntered && !room.isLocked()) lastCard = card;
        if (!firstCard && !room.isLocked()) firstCard = card;
        if (!room.isLocked() && !room.isSeenUnlocked()) room.SetSeenUnlocked(true);
    }
    rooms.HideUnused();
    if (const auto& next = openedCard ? openedCard : lastCard ? lastCard : firstCard) next->WearLook(true);
    if (openedCard)
        Start(scrolling, DoOpen(openedCard));
    else if (lastCard)
        Start(scrolling, UITools::DoShowTop(&lastCard->Owner(), scrollView));
    else
        Start(scrolling, UITools::DoAlignToLeftOnScroll(row, scrollView, 24, 4));
}

// The lock of a room that is new to the player falls before his eyes.
Routine MultiplayerRoomSelect::DoOpen(Ref<RoomSelectButton> card) {
    constexpr float pause = 0.5f, fade = 0.4f;
    card->ShowLock(true);
    co_await UITools::DoShowTop(&card->Owner(), scrollView);
    co_await UIAnimTools::DoWaitRealTime(pause);
    card->ShowLock(false);
    co_await UIAnimTools::DoFadeFromTo(card->picture, 0.4f, 1, fade);
}

void MultiplayerRoomSelect::OnDisabled() {
    HeaderTypeController::Show(HeaderTypeController::HeaderType::None);
    if (auto* settings = ServerAppSettings::instance())
        settings->onRequestComplete.Remove(this, &MultiplayerRoomSelect::OnServerAnswer);
}
