#include "screens/online/RoomDoor.h"

#include "foundation/analytics/Analytics.h"
#include "foundation/core/AppVersioning.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/MultiplayerRooms.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/cues/SelectCueBeforeMatchScreenSimple.h"
#include "screens/goods/Purse.h"
#include "screens/menus/NameAndCountrySelectController.h"
#include "screens/online/MultiplayerTrainingSelectLayer.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "screens/online/SelectCardsBeforeMatchScreen.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UpdateDialog.h"

#include <algorithm>

namespace {

bool MeetsPeople(const RoomInfo& room) {
    return !room.isOffline && !ConfigBase::instance()->GetRealtimeUrl().empty();
}

bool IsNewEnoughFor(const RoomInfo& room) {
    const int version = AppVersioning::MultiplayerRoomVersion();
    if (version >= room.minVersion && version >= room.rooms->minVersion) return true;
    OfferUpdate(L10N("This room contains new features!"),
                L10N("You need to download a new version to play in this room!"), L10N("download").ToTitle(),
                L10N("later").ToTitle());
    return false;
}

bool HasPlayedEnoughFor(const RoomInfo& room) {
    const int left = room.minGamesToPlayBeforeOpen - KoruPlayerSettings::instance()->MultiplayerGamesPlayed();
    if (left <= 0) return true;
    BrisaDialog::instance()->Tell(
        L10N("room locked").ToTitle(),
        Loc::Format(Loc::StrPlural("Unlock this room by playing {0} more multiplayer match in other rooms",
                                   left,
                                   "Unlock this room by playing {0} more multiplayer matches in other rooms"),
                    left));
    return false;
}

bool IsOpen(const RoomInfo& room, const RoomSign& sign) {
    using enum LockCondition::LockConditionType;
    if (!room.isLocked() || ConfigBase::instance()->debug()) return true;
    const L10NString header = L10N("invitation needed").ToTitle(),
                     text = RoomDoor::LockText(room, RoomDoor::Place::Dialog, sign);
    const auto lock = room.lockCondition.lockType;
    if (!sign.usePoolClub || (lock != Stars && lock != Stage && lock != EliteStars)) {
        BrisaDialog::instance()->Tell(header, text);
        return false;
    }
    BrisaDialog::instance()->ShowYesNo(header, text, L10N(sign.CareerName()), L10N("close").ToTitle(),
                                       [](bool isYes) {
                                           NavigationManager::instance()->Pop();
                                           if (isYes) PoolPlayerCareerLayer::GoToCareer();
                                       });
    return false;
}

bool IsNotTooEasy(const RoomInfo& room) {
    const int level = KoruPlayerSettings::instance()->Level();
    if (room.maxStarRankForEntry < 1 || level <= room.maxStarRankForEntry) return true;
    BrisaDialog::instance()->Tell(
        L10N("You are too good for this room!"),
        Loc::Format("This room is for players with level less than {0}!", room.maxStarRankForEntry) + " " +
            Loc::Format("Your level is {0}. ", level) + L10N("you are a pro :) Play in the next room!"));
    return false;
}

bool CanPay(const RoomInfo& room) {
    const CurrencyType currency = MultiplayerRooms::instance()->multiplayerCurrencyType;
    if (KoruPlayerSettings::instance()->walletManager->CurrencyCount(currency) >= room.fee) return true;
    ShowShopFor({room.fee, currency}, {}, {}, true);
    return false;
}

} // namespace

L10NString RoomDoor::LockText(const RoomInfo& room, Place place, const RoomSign& sign) {
    using enum LockCondition::LockConditionType;
    const LockCondition& lock = room.lockCondition;
    const int missing = std::max(0, lock.totalProgress() - lock.currentProgress());
    const bool isCard = place == Place::Card;
    const auto inOther = [&](std::string_view one, std::string_view more) {
        const RoomInfo* other = room.rooms->FindRoomByType(lock.roomType);
        return other ? Loc::Format(Loc::StrPlural(one, missing, more), missing, other->L10NRoomName())
                     : lock.lockExplanation();
    };
    if (lock.lockType == Level)
        return Loc::Format(
            L10N(isCard ? "Level {0} to unlock this room!" : "Level up to level {0} to unlock this room!"),
            lock.levelToUnlock + 1); // levels are shown from 1
    if (lock.lockType == PlayGamesInRoom)
        return inOther("Play {0} more game in {1} to unlock this room!",
                       "Play {0} more games in {1} to unlock this room!");
    if (lock.lockType == WinGamesInRoom)
        return isCard ? inOther("Win {0} more game in {1} to unlock this room!",
                                "Win {0} more games in {1} to unlock this room!")
                      : inOther("Win {0} more game in {1} unlock this room!",
                                "Win {0} more games in {1} unlock this room!");
    if (isCard) return lock.lockExplanation(sign.CareerName());
    if (lock.lockType == Stage)
        return Loc::Format(L10N("Pass {0} in {1} to unlock this room!"), lock.L10NStageNameToPass(),
                           L10N(sign.CareerName()));
    if (lock.lockType == Stars || lock.lockType == EliteStars)
        return Loc::Format(L10N("Collect {0}{1} more in {2} to unlock this room!"), missing,
                           lock.lockType == Stars ? "(Star)" : "(EStar)", L10N(sign.CareerName()));
    return lock.lockExplanation();
}

bool RoomDoor::IsReachable(const RoomInfo& room) {
    if (!MeetsPeople(room) || KoruSupportMenu::instance()->isNetworkConnected()) return true;
    BrisaDialog::instance()->Tell(
        L10N("no internet connection").ToTitle(),
        Loc::StrNotLoc(L10N("No internet connection!").ToString() + " " +
                       L10N("Please connect to play on the online multiplayer.").ToString()));
    return false;
}

void RoomDoor::AskName(const RoomInfo& room, std::function<void()> findMatch) {
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    if (!MeetsPeople(room) || player.isNameDefined() || player.MultiplayerGamesPlayed() < 1)
        return findMatch();
    NameAndCountrySelectController::Open(
        {.onDone = std::move(findMatch), .supressExitWithoutName = true, .showKeyboardAtStart = true});
}

void RoomDoor::FindMatch(RoomInfo& room) {
    if (auto* lobby = NavigationManager::instance()->GetObject<PoolMultiplayerLobbyLayer>())
        lobby->FindMatch(room);
}

bool RoomDoor::LeadsElsewhere(const RoomInfo& room, const RoomSign& sign) {
    if (!room.isOffline) return false;
    if (sign.isGoingToCareer) {
        PoolPlayerCareerLayer::GoToCareer();
        return true;
    }
    NavigationManager& screens = *NavigationManager::instance();
    SceneObject* screen =
        sign.screenNameForOfflineRoom.empty() ? nullptr : screens.GetObject(sign.screenNameForOfflineRoom);
    if (screen) screens.Push(screen, true);
    return screen != nullptr;
}

void RoomDoor::Enter(RoomInfo& room, const std::function<void()>& onEntered, const RoomSign& sign) {
    if (!IsNewEnoughFor(room)) return;
    if (!room.openLink.empty()) { // it is no room but a sign on the way
        Analytics::OpenLinkEvent(room.openLink).Send();
        return KoruUrlLink(room.openLink).Open();
    }
    if (!IsReachable(room) || !HasPlayedEnoughFor(room) || !IsOpen(room, sign)) return;
    if (room.room == MultiplayerRoomType::Training) return MultiplayerTrainingSelectLayer::Show(room);
    if (!IsNotTooEasy(room) || !CanPay(room)) return;
    room.SetSeenUnlocked(true);
    if (onEntered) onEntered();
    if (LeadsElsewhere(room, sign)) return;
    if (KoruTest::useCardsSelection()) return SelectCardsBeforeMatchScreen::Show(room);
    const bool isFirst = std::ranges::none_of(
        room.rooms->rooms, [](const RoomInfo& other) { return other.roomDataBackend().timesPlayed > 0; });
    if (isFirst) return FindMatch(room); // free of questions
    AskName(room, [&room] { SelectCueBeforeMatchScreenSimple::Show(room); });
}
