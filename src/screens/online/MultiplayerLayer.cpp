/*
 * Brings two players together by a match number and opens their game. The one who creates asks the
 * connector for a number and shows it, the other types it in; both go through MeetFriend and, if
 * it succeeds, StartMatch. ShowOnly switches between the three panels and sets the status, while
 * OnFrame keeps the text up to date during the search. Going back from a panel stops the search
 * and returns to the first choice.
 */
#include "screens/online/MultiplayerLayer.h"

#include "display/PoolGameScreen.h"
#include "engine/core/Operations.h"
#include "engine/platform/Device.h"
#include "engine/widgets/TextField.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "multiplayer/MultiplayerRooms.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(MultiplayerLayer)
DESCRIBED(FriendMatchEntry)

void FriendMatchEntry::ListOperations(OperationList& list) {
    list.Add("OpenFriendMatch", &FriendMatchEntry::OpenFriendMatch);
}
void FriendMatchEntry::OnEnabled() {
    // Without a realtime URL there is no server to meet on, so the whole entry is switched off.
    if (ConfigBase::instance()->GetRealtimeUrl().empty()) Owner().SetActive(false);
}

void MultiplayerLayer::ListOperations(OperationList& list) {
    list.Add("OnCreateRoom", &MultiplayerLayer::OnCreateRoom);
    list.Add("OnJoinRoomSelect", &MultiplayerLayer::OnJoinRoomSelect);
    list.Add("OnJoinRoomSubmit", &MultiplayerLayer::OnJoinRoomSubmit);
    list.Add("OnBack", &MultiplayerLayer::OnBack);
}

void MultiplayerLayer::Open() { NavigationManager::Open<MultiplayerLayer>(); }

void MultiplayerLayer::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    Device::Current().KeepScreenAwake(true);
    Choose();
    if (!KoruSupportMenu::instance()->isNetworkConnected())
        BrisaDialog::instance()->ShowOk(L10N("no internet connection").ToTitle(),
                                        L10N("Internet connection is needed for multiplayer!") + " " +
                                            L10N("Please check your internet connection and try again!"),
                                        L10N("ok").ToTitle(), [](bool) {
                                            // Two layers have to go: the dialog and this screen
                                            // beneath it.
                                            NavigationManager::instance()->Pop();
                                            NavigationManager::instance()->Pop();
                                        });
}

void MultiplayerLayer::OnDisabled() {
    if (connector) connector->Stop();
}

void MultiplayerLayer::OnFrame(float seconds) {
    UILayer::OnFrame(seconds);
    // Outside a search the text that ShowOnly has set stays as it is.
    if (!connector || !connector->IsSearching()) return;
    const KoruNetworkRelay& network = KoruNetworkRelay::Current();
    // ShowOnly clears isCreating, so this switch happens once for each number and not in every
    // frame.
    if (isCreating && network.IsInRoom()) ShowOnly(createGameScreen, L10N("match created").ToUpper());
    // The warning goes only into the label and leaves status alone, so the former text comes back
    // when the service does.
    Loc::ChangeText(text,
                    network.client.IsServiceMissing() ? L10N("no server connection").ToUpper() : status);
}

void MultiplayerLayer::ShowOnly(const Ref<SceneObject>& part, const L10NString& newStatus) {
    // A null part matches none of the three, which hides them all. That is the look while a room
    // is being created or joined.
    for (const auto& each : {createOrJoinGameScreen, joinGameScreen, createGameScreen})
        UITools::SetActive(each, part && each == part);
    // Each change of panel ends the wait for a created room. Whoever wants to wait must therefore
    // set the flag after ShowOnly, as onPid does.
    isCreating = false;
    status = newStatus;
    Loc::ChangeText(text, status);
}

void MultiplayerLayer::Choose() { ShowOnly(createOrJoinGameScreen, L10N("play with friends").ToUpper()); }

void MultiplayerLayer::OnBack() {
    // Only the first choice leaves the screen. From a panel, or while all are hidden, back means
    // giving up the attempt and choosing again.
    if (UITools::IsActiveSelf(createOrJoinGameScreen)) return NavigationManager::instance()->Pop();
    if (connector) connector->Stop();
    KoruNetworkRelay::Current().StopServer();
    Choose();
}

// ---- One makes the match ----

MultiplayerLobbyConnector::InitArguments MultiplayerLayer::Arguments() {
    // What both sides have in common. OnCreateRoom adds onPid to it, and OnJoinRoomSubmit puts its
    // own onFail in place of this one.
    return {.onSuccess = [this](const auto& found) { StartMatch(found); },
            .onFail =
                [this] {
                    Choose();
                    BrisaDialog::instance()->Tell(L10N("no server connection").ToTitle(),
                                                  L10N("Couldn't connect to the server"));
                },
            .roomInfo =
                MultiplayerRooms::instance()->FindRoomByType(MultiplayerRoomType::Training)->Shared()};
}

void MultiplayerLayer::OnCreateRoom() {
    ShowOnly(nullptr, L10N("creating room...").ToSentence());
    auto arguments = Arguments();
    arguments.onPid = [this](const std::string& pid) {
        // The number is written while its panel is still hidden. OnFrame shows the panel once the
        // relay is in a room, so the player cannot pass on a number too early.
        UITools::ChangeText(gameName, pid);
        isCreating = true; // until there is a room under this number
    };
    // The empty number tells the creator from the one who joins, who passes the typed one.
    connector->MeetFriend(std::move(arguments), {});
}

// ---- ... and the other comes ----

void MultiplayerLayer::OnJoinRoomSelect() { ShowOnly(joinGameScreen, L10N("join match").ToUpper()); }

std::string MultiplayerLayer::CleanNumber(std::string_view typed) {
    std::string number(typed);
    // Blanks and line breaks go wherever they stand, as pasted text may bring them: " 12 34"
    // becomes "1234". Other characters stay and are refused later.
    std::erase_if(number, [](char c) { return c == '\n' || c == '\r' || c == ' ' || c == '\t'; });
    return number;
}

void MultiplayerLayer::OnJoinRoomSubmit() {
    const std::string number = CleanNumber(joinGameName->Value());
    const bool isNumber = std::ranges::all_of(number, [](char c) { return c >= '0' && c <= '9'; });
    // all_of is true for an empty string, so emptiness needs its own test. The number stays text
    // and is never converted, which keeps leading zeros.
    if (number.empty() || !isNumber) {
        joinGameName->SetValue("");
        return BrisaDialog::instance()->Tell(
            L10N("invalid match number").ToSentence(),
            L10N(number.empty() ? "Match Number should not be empty! Please enter a Match Number."
                                : "Match Number should contain only numbers!"));
    }
    ShowOnly(nullptr, Loc::Format("joining match {0}...", number).ToUpper());
    auto arguments = Arguments();
    // A failed attempt leads back to the number panel and not to the first choice, so that the
    // player can correct a typing mistake.
    arguments.onFail = [this] {
        OnJoinRoomSelect();
        BrisaDialog::instance()->Tell(
            L10N("Can't connect to the match"),
            L10N("Can't connect to the match number, please check Match Number and try again"));
    };
    connector->MeetFriend(std::move(arguments), number);
}

void MultiplayerLayer::StartMatch(const MultiplayerLobbyConnector::ConnectedParams& found) {
    // LeadOnFromRoom reads this flag after the match and then leads to neither rooms nor
    // trainings.
    found.gameParams->multiplayerParams.isPlayVSFriend = true;
    found.gameParams->canPlayerChangeFPS = true;
    // This screen leaves the stack before the game opens, so the game does not lie on top of it.
    NavigationManager::instance()->Pop(false, false);
    PoolGameScreen::Open(found.gameParams);
}
