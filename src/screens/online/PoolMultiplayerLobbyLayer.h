#pragma once

#include "engine/core/Routine.h"
#include "multiplayer/MultiplayerLobbyConnector.h"
#include "ui/navigation/UILayer.h"

class AimingControls;
class AvatarDisplay;
class Label;
class MultiplayerProfileData;
class PracticeSnookerGameType;
class RoomCupsDisplay;
class SimpleLeadRankDisplay;
class SpriteEmitter;
class UISprite;
class Widget;
struct CareerPoolAIPlayer;
struct RoomInfo;

// Looks for an opponent: both at the table, the prize between them. Without a service to ask, a guest of the
// house sits down. Whoever leaves once an opponent is found forfeits the fee. When it takes long the player
// may warm up on the table meanwhile.
class PoolMultiplayerLobbyLayer : public UILayer {
public:
    Ref<Label> roomLabel, recordLabel, prizeLabel, playerName, playerLevel, playerCoins, playerCue, feeLabel,
        opponentName,
        timeLabel, // then the opponent's level
        opponentCoins, opponentCue;
    Ref<SceneObject> opponentPurse;
    Ref<SimpleLeadRankDisplay> opponentPlace;
    std::vector<Ref<SpriteEmitter>> coins; // from both into the pot, once there is an opponent
    Ref<SceneObject> pot;
    Ref<RoomCupsDisplay> roomCups;
    Ref<AvatarDisplay> playerAvatar, opponentAvatar;
    Ref<UISprite> playerFlag, opponentFlag;
    Ref<SceneObject> bckButton, warmup;
    Ref<Widget> boards;
    Ref<AimingControls> playInterface;
    Ref<Label> warmupLabel, warmupTimeLabel;
    Ref<MultiplayerLobbyConnector> connector;
    float timeWithOpponent = 1.6f, timeBeforeWarmup = 5; // seconds
    FIELDS(PoolMultiplayerLobbyLayer, UILayer, roomLabel, recordLabel, prizeLabel, playerName, playerLevel,
           playerCoins, playerCue, feeLabel, opponentName, timeLabel, playerAvatar, opponentAvatar,
           playerFlag, opponentFlag, bckButton, warmup, boards, playInterface, warmupLabel, warmupTimeLabel,
           connector, timeWithOpponent, timeBeforeWarmup, opponentPlace, coins, pot, roomCups, opponentCoins,
           opponentCue, opponentPurse)

    void FindMatch(RoomInfo& room,
                   const CareerPoolAIPlayer* opponent = nullptr);       // whoever comes, or this one
    static void ShowTable(const RoomInfo& room, bool isRacked = false); // behind the menus

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnBack(); }
    void OnBack() { Leave(false); }

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void OnApplicationPause(bool isPaused) override;
    void OnApplicationQuit() override;
    void Leave(bool isApplicationPause);
    void ShowRecord();
    static void AskForPlace();
    void Search();
    void StartTraining();
    void StopTraining();
    Routine DoFadeBoards(float alpha);
    Routine MeetGuest();
    Routine Begin(std::shared_ptr<PoolGameParams> params, std::string name, std::string picture, int flag);
    void ShowFee(int fee);
    void ShowOpponent(const PoolGameParams& params);
    void PutCoinsIntoPot(int fee, int prize, const MultiplayerProfileData* opponent);

    RoomInfo* info = nullptr;
    const CareerPoolAIPlayer* chosenOpponent = nullptr;
    float lobbyTimer = 0;   // seconds since the search began
    bool hasNetwork = true; // in this second
    bool hasOpponent = false;
    int stake = 0; // with this opponent
    Ref<PracticeSnookerGameType> practice;
    RoutineHandle fading;
    std::shared_ptr<void> withoutSync;
};
