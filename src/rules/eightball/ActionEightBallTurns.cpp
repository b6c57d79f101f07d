#include "rules/eightball/ActionEightBallGameType.h"

#include "base/Log.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/RoomInfo.h"
#include "play/GameDoneParams.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShotClassifier.h"
#include "profile/KoruPlayerSettings.h"
#include "rules/framework/Judge.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/NextTurn.h"
#include "rules/framework/RulesConfig.h"
#include "rules/framework/ShotFacts.h"
#include "rules/framework/StrHelper.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"

#include <algorithm>

using Conotation = MatchDisplay::GameMessages::Conotation;
using enum ContinueFromPointOption;

// -- The verdict

// The order counts: each step reads what the ones before it have left.
void ActionEightBallGameType::OnShotComplete() {
    if (match->gameDone) return; // the player left while balls were rolling
    match->ui->inGamePottedBallsDisplay->Hide();
    PoolPlayerBase& player = *match->GetPlayer(activePlayerTag());
    const Judge::Fouls fouls = Judge::AskFoulRules(*this);
    CountPyramidPoints(fouls.isFoul);
    gameScore.AddShot(GameScore::PlayerShot::Create(*currentHit, fouls.isFoul));
    const auto end = Judge::AskWinRules(*this, player, fouls.isFoul);
    if (fouls.ballInHand && !end) ShowFoul(*fouls.ballInHand);
    if (Judge::AskNominationRules(*this, player, fouls.isFoul))
        match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
    KeepMissedPosition(fouls.isFoul);
    OrderTable(fouls.isFoul);
    FinishTurn(fouls.isFoul, TurnFinishReason::ShotComplete);

    if (end) return TellWhyItIsOver(player, fouls.isFoul, *end);
    SetControllingCamera(false);
    match->OnContinueFromPoint(fouls.ballInHand ? StartTurnWithFoul
                               : fouls.isFoul   ? ContinueFromPointOption::StartTurn
                                                : ContinueTurn);
}

void ActionEightBallGameType::OnTimeout() {
    match->ui->HideAllPlayerItems();
    currentHit->inGame = false;
    currentHit->affectedFoulRules.clear();
    for (const Ref<PoolPlayerBase>& player : match->players)
        player->OnTimeout();
    OrderTable(true);
    FinishTurn(true, TurnFinishReason::Timeout);
    ShowActivePlayer();
    match->OnContinueFromPoint(StartTurnWithFoul);
}

// In free pyramid every ball counts, whoever is to have it.
void ActionEightBallGameType::CountPyramidPoints(bool isFoul) {
    const int seat = isFoul ? activePlayerTag() + 1 : activePlayerTag();
    match->GetPlayer(seat % 2)->freePyramidPoints +=
        static_cast<int>(ShotFacts::Potted(*currentHit, true).size());
}

// Whoever fouled: a person wants to know why the ball is given away, and why it is given to them.
void ActionEightBallGameType::ShowFoul(const FoulRule& foul) const {
    const std::string reason = L10NDescription(*foul.ruleConfig).ToString();
    auto& message = *match->ui->foulMessage;
    message.SetFoulLabel(L10N("Ball in Hand").ToString());
    message.SetDescriptionLabel(reason.empty() ? L10N(foul.GetDescription()).ToString() : reason);
    message.Play();
}

void ActionEightBallGameType::KeepMissedPosition(bool isFoul) {
    HitInfo& hit = *currentHit;
    if (!isFoul || hit.isReplayingMiss) {
        hit.stateMissed = {};
        return;
    }
    hit.stateMissed.CopyFrom(hit.stateAtStart);
    hit.breakMissed = hit.playerBreak.Clone();
}

void ActionEightBallGameType::OrderTable(bool isFoul) {
    for (const auto& rule : resolutionRules)
        rule->ApplyRule(*currentHit, isFoul);
    // Whatever the rules say, nobody can play on without the cue ball, unless any ball may be struck.
    if (!match->cueBall->inGame && !match->isRussiaPool()) match->cueBall->MoveInGame(*match, true);
}

void ActionEightBallGameType::FinishTurn(bool passes, TurnFinishReason reason) {
    playerBreak().FinishTurn(*currentHit, false, false, reason);
    if (passes) {
        playerBreak().Clear();
        SetActivePlayerTag((activePlayerTag() + 1) % 2);
    }
    match->StopTurn();
}

// Not everybody knows that a foul with the last ball decides the frame.
void ActionEightBallGameType::TellWhyItIsOver(PoolPlayerBase& player, bool isFoul,
                                              ContinueFromPointOption option) {
    const auto goOn = [self = Ref<ActionEightBallGameType>(this), striker = Ref(&player), option] {
        if (self && !self->match->gameDone) self->ContinueAfterLastShot(*striker, option);
    };
    const std::string foul = isFoul ? Judge::FoulName(*currentHit) : "";
    if (foul.empty()) return goOn();
    match->ui->gameMessages->Show(foul, "", "", player.isHumanPlayer() ? Conotation::Bad : Conotation::Good,
                                  1.5f, {goOn}, {});
}

// Against the computer, a lost frame may go on from before the shot that lost it.
void ActionEightBallGameType::ContinueAfterLastShot(const PoolPlayerBase& player,
                                                    ContinueFromPointOption option) {
    using HitObject = MatchDisplay::SnookerSounds::HitObject;
    const bool isOwn = player.playerTag == 0 && player.isHumanPlayer();
    const PoolPlayerBase* other = match->GetOtherPlayer(player.playerTag);
    if (isOwn && KoruTest::useCrowdSounds())
        match->ui->sounds->PlaySoundType(option == Win ? HitObject::Good : HitObject::Bad, 1);
    if (option == Win || !isOwn || (other && other->isHumanPlayer()))
        return match->OnContinueFromPoint(option);

    match->ui->pauseMenuSimple->HideWithoutAnimation();
    match->ui->rewindRequest->Show(*this,
                                   {[self = Ref<ActionEightBallGameType>(this), option](bool isTakenBack) {
                                       if (!self || self->match->gameDone) return;
                                       if (!isTakenBack) return self->match->OnContinueFromPoint(option);
                                       self->gameScore.timesReplayed++;
                                       self->gameScore.SetLastShotToReplayed(0);
                                       self->SetStateToShot(*self->gameScore.lastShot());
                                   }});
}

// With the groups and points that there were.
void ActionEightBallGameType::SetStateToShot(const GameScore::PlayerShot& shot) {
    match->StopTurn();
    shot.stateAtStart.SetState(*match);
    currentHit->playerIndexThatHasStripes = shot.hitInfo->playerIndexThatHasStripes;
    match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
    const int counted = shot.isFoul ? shot.playerIndex + 1 : shot.playerIndex;
    match->GetPlayer(counted % 2)->freePyramidPoints -= static_cast<int>(shot.potted.size());

    MatchStart::SetupCurrentHit(*currentHit, *match);
    SetActivePlayerTag(shot.playerIndex);
    StartTurnParams turn = shot.startTurnParams;
    turn.adjustStartAim = true;
    turn.aimDirection = shot.hitParams.newVelocity;
    BeginTurn(turn);
}

bool ActionEightBallGameType::IsTrickshot() const {
    ShotClassifierParameters shot;
    shot.currentHit = currentHit;
    shot.tableConfig = match->starter->selectedTableConfig.get();
    return std::ranges::any_of(ShotClassifierFactory::allClassifiers, [&](const auto& classifier) {
        const ShotClassifierResult result = classifier->IsClassified(shot);
        return result.isClassified &&
               (result.type == ClassifierType::CannonShot || result.type == ClassifierType::BankShot ||
                result.type == ClassifierType::OffBankShot);
    });
}

// -- The next turn

void ActionEightBallGameType::ContinueFromShot(ContinueFromPointOption option,
                                               PositionBoundsType positionType) {
    Log::Info("Continue From shat " + std::to_string(static_cast<int>(option)));
    match->StopTurn();
    currentHit->isFoul =
        option == StartTurnWithFoul || option == StartTurnClassicFoul || option == StartTurnClassicFoulMiss;
    if (option == Win || option == Lose) return OnGameWon(option == Win);
    if (const auto next = NextTurn::After(option, positionType, *this)) StartTurn(*next);
}

void ActionEightBallGameType::StartTurn(const NextTurn& next) {
    Log::Info("Start Turn!");
    HitInfo& hit = *currentHit;
    if (hit.playerThatHit && hit.playerThatHit->isHumanPlayer() && IsTrickshot()) numOfTrickshots++;
    next.Open(*this);
    hit.startTurnParams =
        StartTurnParams::StartTurn(match->GetPlayer(activePlayerTag()), next.canMoveCueBall, false,
                                   CueBallRepositionBounds{.boundsType = next.bounds}, match.Get());
    hit.startTurnParams.canPutBallsBack = next.canPutBallsBack;
    Show(MessageFor(hit.startTurnParams, next.option), hit.startTurnParams);
}

ActionEightBallGameType::Message ActionEightBallGameType::MessageFor(const StartTurnParams& turn,
                                                                     ContinueFromPointOption option) const {
    const HitInfo& hit = *currentHit;
    const bool isHuman = turn.player->isHumanPlayer();
    Message message{.conotation = isHuman ? Conotation::Good : Conotation::Bad};
    if (option == ContinueTurn && hit.didNominateBallTypeInThisTurn)
        message.title = GroupsTitle(*turn.player);
    // People see the cue ball in their hand; that the computer gets it they must be told.
    const bool isAfterFoul = option == StartTurnWithFoul || option == StartTurnClassicFoulMiss;
    if (isAfterFoul && turn.canMoveCueBall && !isHuman) {
        const std::string foul = Judge::FoulName(hit);
        message.title = foul.empty() ? StrHelper::Title("foul") : foul;
        message.subtitle = StrHelper::Title("ball in hand");
        message.seconds = 1.5f;
    }
    return message;
}

// When the computer has got its group, the person reads which one is left.
std::string ActionEightBallGameType::GroupsTitle(const PoolPlayerBase& player) const {
    const bool hasStripes = currentHit->PoolBallGroupForPlayer(player) == PoolBallType::Stripes;
    if (player.isHumanPlayer()) return hasStripes ? StrHelper::GetStripes() : StrHelper::GetSolids();
    return hasStripes ? StrHelper::GetPlayerSolids() : StrHelper::GetPlayerStripes();
}

void ActionEightBallGameType::Show(const Message& message, const StartTurnParams& turn) {
    const auto begin = [self = Ref<ActionEightBallGameType>(this), turn] {
        if (self && !self->match->gameDone) self->BeginTurn(turn);
    };
    if (message.title.empty() || KoruTest::repeatsInSinglePlayer()) return begin();
    match->ui->gameMessages->Show(message.title, message.subtitle, "", message.conotation, message.seconds,
                                  {begin}, {});
}

void ActionEightBallGameType::BeginTurn(const StartTurnParams& turn) {
    if (turn.player->isHumanPlayer()) SetControllingCamera(false);
    ShowActivePlayer();
    match->OnStateChangedStartTurn(turn);
    MatchStart::ShowTableToOnlooker(*match);
}

void ActionEightBallGameType::ShowActivePlayer() const {
    match->ui->poolScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->poolVSScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->seats->SetActivePlayer(activePlayerTag());
}

// -- The end

void ActionEightBallGameType::OnGameWon(bool isPlayerWinner) {
    Log::Info(isPlayerWinner ? "WIN!!!" : "LOSE");
    StopEverything();
    completedMatch = true;
    match->gameDone = true;
    const PoolGameParams& params = *match->starter->gameParams;
    if (params.matchEventsDelegate) {
        params.matchEventsDelegate->PoolMatchEnd(
            PoolMatchEndParameters::Create(*match, isPlayerWinner, false, false));
        return;
    }
    CountInRoom(isPlayerWinner); // first, for the player may go on from the result at once
    if (params.showMutliplayerWinScreen) {
        GameDoneParams result;
        result.returnToRoomSelection = true;
        match->ShowGameDoneAnim(isPlayerWinner, result);
    } else {
        match->OnGameFinished(isPlayerWinner);
    }
}

void ActionEightBallGameType::CountInRoom(bool isWon) const {
    const PoolGameParams& params = *match->starter->gameParams;
    if (!params.room) return;
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    auto& room = settings.GetOrCreateDataBackendForRoom(params.room->room);
    if (isWon) room.wonGames++;
    room.wonGamesInRow = isWon ? room.wonGamesInRow + 1 : 0;
    if (!params.multiplayerParams.isPlayVSFriend) room.timesPlayed++;
    settings.Save();
}

void ActionEightBallGameType::StopEverything() {
    match->ResetPlayers();
    match->StopTurn();
    match->starter->pocketManager->RemoveAllBodies();
    match->StopAllBalls();
    PoolMatchUI& ui = *match->ui;
    ui.SetPlayerUIActive(false);
    ui.HideAllItems();
    ui.inGamePottedBallsDisplay->Hide();
    ui.pauseMenuSimple->HideWithoutAnimation();
}
