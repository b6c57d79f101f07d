#include "screens/online/RoomSelectButton.h"

#include "career/TrainingChallenges.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/core/KoruFormat.h"
#include "foundation/requests/KoruServerConstants.h"
#include "foundation/requests/ServerAppSettings.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/GameRecord.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/menus/InitialGameFlow.h"
#include "table/MenuSceneController.h"
#include "ui/animation/UIAnimTools.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/HeaderTypeController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/TrainerDialogLayer.h"
#include "ui/tools/UITools.h"
#include "ui/widgets/SpriteButton.h"
#include "ui/widgets/UIRemoteImage.h"

#include <algorithm>

DESCRIBED(RoomSelectButton)
DESCRIBED(MultiplayerRoomSelect)

namespace {

bool IsShootOut(const RoomInfo& room) {
    return room.gameRules == PoolGameParams::GameRules::Snooker &&
           room.format != PoolGameParams::Format::Clasic &&
           !room.useSnookerStateGameTypeIfPossible; // official rules
}

} // namespace

// ---- One room ----

void RoomSelectButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &RoomSelectButton::OnClick);
    list.Add("OnTellMeMore", &RoomSelectButton::OnTellMeMore);
}

void RoomSelectButton::Init(RoomInfo& room) {
    info = &room;
    const GameRecord& game = GameRecord::Of(GameRecord::RulesInRoom(room.gameRules));
    Loc::ChangeText(roomNameLabel, room.L10NRoomName());
    Loc::ChangeText(influenceLabel, L10N(room.description.empty() ? game.title.value : room.description));
    ShowPicture();
    ShowMoney();
    UITools::SetActive(eliteMark, room.isElite);
    UITools::SetActive(help, IsShootOut(room));
    WearLook(false);
    ShowLock(room.isLocked());
    Loc::ChangeText(lockDescriptionLabel, RoomDoor::LockText(room, RoomDoor::Place::Card, Sign()));
    UITools::SetFill(progressSprite, room.lockCondition.unlockProgress());
    ShowStars();
}

RoomSign RoomSelectButton::Sign() const { return {isGoingToCareer, screenNameForOfflineRoom, usePoolClub}; }

// The room's own, how hard it is; without any, one for each third of its cups that the player has.
void RoomSelectButton::ShowStars() {
    const bool hasOwn = info->stars > 0, isElite = info->starsType == RoomInfo::StarsType::EliteStars;
    const int64_t collected = info->hasTrophies() ? info->trophiesWon() * 3 / info->mt : 0;
    for (size_t i = 0; i < stars.size(); i++) {
        const auto place = static_cast<float>(i);
        const bool isReached = hasOwn || place < static_cast<float>(collected);
        UITools::ChangeStyle(stars[i], !isReached          ? "Star.NotActive"
                                       : hasOwn && isElite ? "Star.Active.Elite"
                                                           : "Star.Active");
        UITools::SetActive(stars[i], !hasOwn || place < info->stars);
        auto* sprite = stars[i]->Get<UISprite>();
        if (!sprite) continue;
        sprite->SetType(hasOwn ? UISprite::Type::Filled : UISprite::Type::Simple);
        sprite->SetFillAmount(info->stars - place);
    }
}

void RoomSelectButton::ShowLock(bool isLocked) {
    UITools::SetActive(lockContainer, isLocked);
    UITools::SetActive(enterButton, !isLocked);
    UITools::SetAlpha(picture, isLocked ? 0.4f : 1);
}

bool RoomSelectButton::isElite() const { return info && info->isElite; }

void RoomSelectButton::WearLook(bool isMain) {
    if (enterButton) enterButton->Wear(isMain ? "button-main" : "button", {enterLabel, feeLabel});
}

void RoomSelectButton::ShowMoney() {
    const auto show = [](const Ref<Label>& label, const Ref<SceneObject>& coin, int amount,
                         L10NString words) {
        const bool hasWords = !Loc::IsNullOrEmpty(words);
        Loc::ChangeText(label, hasWords ? words : Loc::StrNotLoc(KoruFormat::FormatPriceLong(amount)));
        UITools::SetActive(coin, !hasWords);
    };
    show(winLabel, winCoin, info->prize, L10N(info->overrideWinMsgOnCard).ToTitle());
    show(feeLabel, feeCoin, info->fee, L10N(info->overrideFeeMsgOnCard));
}

void RoomSelectButton::ShowPicture() {
    UITools::ChangeSprite(bckImage, "room-" + info->roomSprite);
    UITools::SetActive(remotePicture, !info->roomUrl.empty());
    if (remotePicture && !info->roomUrl.empty()) remotePicture->Init(info->roomUrl);
}

void RoomSelectButton::OnClick() {
    if (info) RoomDoor::Enter(*info, onEntered, Sign());
}

void RoomSelectButton::OnTellMeMore() {
    BrisaDialog::instance()->Tell(L10N("shoot-out rules").ToTitle(),
                                  L10N("- Shoot-Out offers a really fast format of snooker.\n"
                                       "- Each new room is more realistic and requires more skill\n"
                                       "- Leaderboard ranking is based on weekly winnings."));
}

// ---- All rooms ----

void MultiplayerRoomSelect::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    TrainingChallenges::instance()->OnVisitedMultiplayerRooms();
    HeaderTypeController::Show(HeaderTypeController::HeaderType::Multiplayer);
    // At once: boxes can be touched. Again and again, until a new one lies there.
    Start(UITools::DoRepeat([this] { UITools::AlignToLeftOnScroll(boxes, boxScroll, 12, true); }, 30));
    ShowRooms();
    Start(DoWelcome());
    InitialGameFlow::GoOnToFirstBox();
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
                                         std::to_string(gift) + " (Coin)"); // what it calls tokens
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

// The dearest room that he pays with ease, once he knows how it goes.
const RoomInfo* MultiplayerRoomSelect::RoomThatSuits() const {
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const int64_t money = player.walletManager->CurrencyCount(shown->multiplayerCurrencyType);
    const int games = player.MultiplayerGamesPlayed();
    const RoomInfo* best = shown->FindRoomByType(MultiplayerRoomType::PeeWee);
    for (const RoomInfo& room : shown->rooms)
        if (games > 3 && games >= room.minGamesToPlayBeforeOpen && !room.isLocked() && !room.isHidden() &&
            room.room != MultiplayerRoomType::Training && 2 * int64_t{room.fee} < money &&
            room.fee > (best ? best->fee : 0))
            best = &room;
    return best;
}

void MultiplayerRoomSelect::ShowRooms() {
    shown = &MultiplayerRooms::Active();
    const RoomInfo* opened = shown->UnlockedRoomThatHasNotBeenSeen();
    const RoomInfo* suiting = RoomThatSuits();
    Ref<RoomSelectButton> openedCard, lastCard, suitingCard, firstCard;
    rooms.ClearPool(false);
    for (RoomInfo& room : shown->rooms) {
        if (room.isHidden() || room.room == MultiplayerRoomType::Training) continue;
        auto* card = rooms.NextElement<RoomSelectButton>();
        if (!card) continue;
        card->Init(room);
        card->onEntered = [this, &room] { lastEntered = &room; };
        if (&room == opened) openedCard = card;
        if (&room == lastEntered && !room.isLocked()) lastCard = card;
        if (&room == suiting) suitingCard = card;
        if (!firstCard && !room.isLocked()) firstCard = card;
        if (!room.isLocked() && !room.isSeenUnlocked()) room.SetSeenUnlocked(true);
    }
    rooms.HideUnused();
    MarkElite();
    const auto& next = openedCard ? openedCard : lastCard ? lastCard : suitingCard ? suitingCard : firstCard;
    if (next) next->WearLook(true);
    if (openedCard)
        Start(scrolling, DoOpen(openedCard));
    else if (next && (next == lastCard || next != firstCard))
        Start(scrolling, UITools::DoShowTop(&next->Owner(), scrollView));
    else
        Start(scrolling, UITools::DoAlignToLeftOnScroll(row, scrollView, 24, 4));
}

void MultiplayerRoomSelect::MarkElite() {
    const auto& cards = rooms.UsedObjects();
    int lastElite = -1;
    for (int i = 0; i < static_cast<int>(cards.size()); i++) {
        const Ref<SceneObject>& card = cards[static_cast<size_t>(i)];
        card->SetIndex(i);
        if (card->Get<RoomSelectButton>()->isElite()) lastElite = i;
    }
    UITools::SetActive(eliteDelimiter, lastElite >= 0);
    UITools::SetActive(eliteEnd, lastElite >= 0);
    if (lastElite < 0 || !eliteDelimiter || !eliteEnd) return;
    eliteDelimiter->SetIndex(lastElite + 1);
    eliteEnd->SetIndex(static_cast<int>(cards.size()) + 1);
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
