#pragma once

#include "foundation/localisation/L10NString.h"
#include "multiplayer/MultiplayerLobbyConnector.h"
#include "ui/navigation/UILayer.h"

#include <string>

class Label;
class TextField;

// Two friends meet in a match of their own: one gets a number and tells it, the other types it in.
class MultiplayerLayer : public UILayer {
public:
    Ref<Label> text, gameName;
    Ref<TextField> joinGameName;
    Ref<SceneObject> createOrJoinGameScreen, joinGameScreen, createGameScreen;
    Ref<MultiplayerLobbyConnector> connector;
    FIELDS(MultiplayerLayer, UILayer, text, gameName, joinGameName, createOrJoinGameScreen, joinGameScreen,
           createGameScreen, connector)

    static void Open();

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnBack(); }
    void OnCreateRoom();
    void OnJoinRoomSelect();
    void OnJoinRoomSubmit();
    void OnBack(); // a step

    static std::string CleanNumber(std::string_view typed);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame(float seconds) override;
    void ShowOnly(const Ref<SceneObject>& part, const L10NString& status);
    void Choose();
    MultiplayerLobbyConnector::InitArguments Arguments();
    void StartMatch(const MultiplayerLobbyConnector::ConnectedParams& found);

    L10NString status; // while the service answers
    bool isCreating = false;
};

// The way there and to the phrases for the chat. It hides where nobody can be met.
class FriendMatchEntry : public Component {
public:
    FIELDS(FriendMatchEntry, Component)
    void ListOperations(OperationList& list) override;
    void OpenFriendMatch() { MultiplayerLayer::Open(); }

private:
    void OnEnabled() override;
};
