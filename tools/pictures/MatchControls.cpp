// The controls of a match in use, and what it says between turns.

#include "ai/PoolAIPlayers.h"
#include "aiming/PoolPlayerControllerSwipeOnTablePosition.h"
#include "aiming/UICueStrength.h"
#include "display/OlderMenus.h"
#include "display/chat/MultiplayerMessagesList.h"
#include "display/intro/OpponentAnimation.h"
#include "display/messages/MultiplayerSpeechBubble.h"
#include "economy/PlayerInventory.h"
#include "engine/core/Routines.h"
#include "engine/core/Scene.h"
#include "engine/data/SceneTemplate.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Widget.h"
#include "multiplayer/ChatPacksConfig.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "play/MatchDisplay.h"
#include "play/PoolGameParams.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "profile/ChatPhrases.h"

namespace {

// The thumb on the cue of the power control, which is pulled halfway down.
Routine Pull(PoolMatch& match, float part) {
    const InterfaceRoot& root = *InterfaceRoot::Current();
    const Widget& control = *match.ui->cueStrength->Get<Widget>();
    const Vector3 top = control.WorldCenter() + Vector3{0, 100, 0};
    const auto touch = [&](InputEvent::Kind kind, Vector3 place) {
        const Vector3 pixel = root.GetCamera().WorldToScreen(place);
        Input::Current().Feed({.kind = kind, .position = {pixel.x, pixel.y}});
    };
    touch(InputEvent::Kind::FingerDown, top);
    co_await NextFrame{};
    touch(InputEvent::Kind::FingerMove, top - Vector3{0, 253 * part, 0});
}

void ShowPower(PoolMatch& match) {
    match.GetPlayer(0)->PlaceCueBall({-1.2f, 0, 0.2f}); // the cue has to rise over the cushion
    RoutineHandle handle;
    Routines::Current().Start(handle, Pull(match, 0.4f), nullptr);
    match.ui->replayShotButton->Show();
    match.ui->replayShotButton->UpdateFill(0.6f);
    match.ui->bigTimeLabel->SetTimeRemaining(2.9f, 3.1f);
}

void ShowAtCushion(PoolMatch& match) { match.GetPlayer(0)->PlaceCueBall({-1.2f, 0, 0.2f}); }

void ShowOffer(PoolMatch& match) { match.ui->noMoreMovesDialog->Show({5, {25, CurrencyType::coins}, {}}); }

void ShowRewind(PoolMatch& match) {
    match.ui->rewindRequest->Show(
        {.price = {1, CurrencyType::korudollars}, .reason = "Scratch!", .isPlain = true},
        {[](MatchDisplay::RewindAnswer) {}});
}

void ShowTakeBack(PoolMatch& match) {
    match.ui->replayShotMini->Show({.price = {1, CurrencyType::korudollars}, .hasArrow = true},
                                   {[](bool) {}});
}

void ShowTakeBackFree(PoolMatch& match) {
    match.ui->replayShotMini->Show({.freeLeft = 2, .isCentre = true}, {[](bool) {}});
}

void ShowReward(PoolMatch& match) {
    match.ui->animate->ShowAnimation("cup", 250, {});
    match.ui->fwdClicker->Show({}, {[] {}});
    match.ui->scoreLabelsControl->Show("7", {0.5f, 0.8f, 0}, 0, {});
    match.ui->handController->Show({-200, -100, 0}, {100, 0, 0}, true);
}

// Once its button has found its place.
Routine OpenInAMoment(Ref<MultiplayerMessagesList> messages) {
    co_await Seconds{0.1f};
    messages->Show();
}

void OpenChat(PoolMatch& match) {
    auto& messages = dynamic_cast<MultiplayerMessagesList&>(*match.ui->multiplayerMessages);
    messages.Start(OpenInAMoment(&messages));
}

const RegisteredPicture chat("chat", [](Scene& scene) {
    ShowPicture("pictures/Chat");
    for (MultiplayerSpeechBubble* bubble : scene.FindAll<MultiplayerSpeechBubble>())
        bubble->UpdateBubble(bubble->Owner().name);
});
const RegisteredPicture talk("match-chat", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        match.ui->multiplayerMessages->Init({});
        OpenChat(match);
        match.ui->poolVSScoreBoard->SendMultiplayerMessage("emoji_wink");
        match.ui->poolVSScoreBoard->ReceiveMultiplayerMessage("Good luck!");
    });
});
const RegisteredPicture talkative("match-chat-bought", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        for (const ChatPackInfo& pack : ChatPacksConfig::instance()->packs)
            PlayerInventory::instance()->BuyItem("chat " + pack.name, false);
        match.ui->multiplayerMessages->Init({});
        OpenChat(match);
    });
});
const RegisteredPicture foresight("match-foresight", [](Scene&) {
    ShowMatch(1, [](PoolMatch& match) {
        match.starter->gameParams->stageType = PoolGameParams::StageType::PhysicsTest;
        ShowPower(match);
    });
});
const RegisteredPicture olderOpponent("match-opponent-older", [](Scene&) {
    Scenes::Load("Main");
    OpponentAnimation::Show(*PoolAIPlayers::instance()->GetCareerPoolAIPlayer("Amateur"), "Good luck!", {});
});
const RegisteredPicture low("match-low", [](Scene&) {
    ShowMatch(0, [](PoolMatch& match) {
        match.starter->gameParams->preferLowFirstPersonView = true;
        auto& view = *match.GetScene().Find<PoolPlayerControllerSwipeOnTablePosition>();
        view.SetYOffset(view.restingHeight());
    });
});
const RegisteredPicture olderTalk("match-chat-older", [](Scene&) {
    *OlderMenus::areChosen = true;
    ChatPhrases::addMultiplayerMessage("Good game.");
    ShowMatch(0, [](PoolMatch& match) {
        match.ui->multiplayerMessages->Init({});
        OpenChat(match);
    });
});
const RegisteredPicture atCushion("match-at-cushion", [](Scene&) { ShowMatch(0, ShowAtCushion); });
const RegisteredPicture power("match-power", [](Scene&) { ShowMatch(0, ShowPower); });
const RegisteredPicture offer("match-offer", [](Scene&) { ShowMatch(0, ShowOffer); });
const RegisteredPicture rewind("match-rewind", [](Scene&) { ShowMatch(0, ShowRewind); });
const RegisteredPicture takeBack("match-take-back", [](Scene&) { ShowMatch(0, ShowTakeBack); });
const RegisteredPicture takeBackFree("match-take-back-free", [](Scene&) { ShowMatch(0, ShowTakeBackFree); });
const RegisteredPicture reward("match-reward", [](Scene&) { ShowMatch(2, ShowReward); });

} // namespace
