#include "screens/online/SelectOpponentBeforeMatchScreen.h"

#include "ai/PoolAIPlayers.h"
#include "base/Log.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "screens/online/PoolMultiplayerLobbyLayer.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(OpponentSelectionButton)
DESCRIBED(SelectOpponentBeforeMatchScreen)

void OpponentSelectionButton::ListOperations(OperationList& list) {
    list.Add("OnClick", &OpponentSelectionButton::OnClick);
}

void OpponentSelectionButton::Init(SelectOpponentBeforeMatchScreen& owner,
                                   const CareerPoolAIPlayer& newPlayer) {
    screen = &owner;
    player = &newPlayer;
    UITools::ChangeSprite(avatarSprite, player->avatarSprite);
    UITools::ChangeText(nameLabel, player->playerName);
}

void OpponentSelectionButton::OnClick() { screen->StartGame(*player); }

void SelectOpponentBeforeMatchScreen::Show(RoomInfo& room) {
    auto* screen = NavigationManager::instance()->GetObject<SelectOpponentBeforeMatchScreen>();
    if (!screen) return;
    screen->room = &room;
    NavigationManager::instance()->Push(screen, true);
}

void SelectOpponentBeforeMatchScreen::Init() {
    opponentsPool.ClearPool(false);
    for (const CareerPoolAIPlayer& player : PoolAIPlayers::instance()->careerPoolPlayers)
        if (auto* button = opponentsPool.NextElement<OpponentSelectionButton>()) button->Init(*this, player);
    opponentsPool.HideUnused();
    if (opponentsPool.usedCount() > 0)
        Start(UITools::DoShowTop(opponentsPool.UsedObjects().front(), scrollView));
}

void SelectOpponentBeforeMatchScreen::StartGame(const CareerPoolAIPlayer& player) {
    Log::Info("Stating Game against " + player.playerName);
    auto* lobby = NavigationManager::instance()->GetObject<PoolMultiplayerLobbyLayer>();
    if (lobby && room) lobby->FindMatch(*room, &player);
}
