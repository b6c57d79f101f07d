#include "rules/eightball/ActionEightBallGameType.h"

#include "base/Log.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/switches/KoruTest.h"
#include "multiplayer/RoomInfo.h"
#include "play/CommentatorDB.h"
#include "play/EndOfTurnResult.h"
#include "play/GameDoneParams.h"
#include "play/GameRecord.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShotClassificationParametersDB.h"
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
#include <iterator>

using Conotation = MatchDisplay::GameMessages::Conotation;
using enum ContinueFromPointOption;

// -- The verdict

void ActionEightBallGameType::CountShot(const Verdict& verdict) {
    match->ui->inGamePottedBallsDisplay->Hide();
    // In free pyramid every ball counts, whoever is to have it.
    const int seat = verdict.isFoul ? OtherSeat() : activePlayerTag();
    match->GetPlayer(seat)->freePyramidPoints +=
        static_cast<int>(ShotFacts::Potted(*currentHit, true).size());
    gameScore.AddShot(GameScore::PlayerShot::Create(*currentHit, verdict.isFoul));
}

void ActionEightBallGameType::ShowVerdict(const Verdict& verdict) {
    if (verdict.ballInHand && !verdict.end) ShowFoul(*verdict.ballInHand);
    if (verdict.isGroupGiven) match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
}

// Whoever fouled: a person wants to know why the ball is given away, and why it is given to them.
void ActionEightBallGameType::ShowFoul(const FoulRule& foul) const {
    const std::string reason = L10NDescription(*foul.ruleConfig).ToString();
    auto& message = *match->ui->foulMessage;
    message.SetFoulLabel(L10N("Ball in Hand").ToString());
    message.SetDescriptionLabel(reason.empty() ? L10N(foul.GetDescription()).ToString() : reason);
    message.Play();
}

void ActionEightBallGameType::GoOn(PoolPlayerBase& striker, const Verdict& verdict) {
    if (verdict.end)
        return TellWhyItIsOver(striker, verdict.isFoul, [this, last = Ref(&striker), end = *verdict.end] {
            ContinueAfterLastShot(*last, end);
        });
    if (striker.isHumanPlayer() && IsTrickshot()) numOfTrickshots++;
    isShotRegretted = KoruTest::repeatsInSinglePlayer() && striker.playerTag == 0 &&
                      ShouldShowReplayAnimation(verdict.isFoul);
    GoOnAfterReplay(striker, verdict);
}

// Not everybody knows that a foul with the last ball decides the frame.
void ActionEightBallGameType::TellWhyItIsOver(const PoolPlayerBase& striker, bool isFoul,
                                              std::function<void()> goOn) {
    const std::string foul = isFoul ? Judge::FoulName(*currentHit) : "";
    const PoolGameParams& params = *match->starter->gameParams;
    const std::string& name = striker.playerTag == 0 ? params.player1Name : params.player2Name;
    if (!foul.empty())
        decidedBy = name + ": " + foul;
    else if (const char* words = GameRecord::Of(params).decidedBy; *words)
        decidedBy = Loc::Format(words, name).ToString();
    if (foul.empty()) return goOn();
    const auto whileHere = [self = Ref<ActionEightBallGameType>(this), goOn = std::move(goOn)] {
        if (self && !self->match->gameDone) goOn();
    };
    match->ui->gameMessages->Show(foul, "", "", striker.isHumanPlayer() ? Conotation::Bad : Conotation::Good,
                                  1.5f, {whileHere}, {});
}

bool ActionEightBallGameType::IsTrickshot() const {
    ShotClassifierParameters shot{ShotClassificationParametersDB::instance()->defaultParams};
    shot.currentHit = currentHit;
    shot.previewCreator = match->shotRecording;
    shot.tableConfig = match->starter->selectedTableConfig.get();
    return std::ranges::any_of(ShotClassifierFactory::allClassifiers(), [&](const auto& classifier) {
        const ShotClassifierResult result = classifier->IsClassified(shot);
        return result.isClassified &&
               (result.type == ClassifierType::CannonShot || result.type == ClassifierType::BankShot ||
                result.type == ClassifierType::OffBankShot);
    });
}

// -- The next turn

void ActionEightBallGameType::Announce(const NextTurn& next) {
    const StartTurnParams& turn = currentHit->startTurnParams;
    Show(MessageFor(turn, next.option), turn);
}

ActionEightBallGameType::Message ActionEightBallGameType::MessageFor(const StartTurnParams& turn,
                                                                     ContinueFromPointOption option) const {
    const HitInfo& hit = *currentHit;
    const bool isHuman = turn.player->isHumanPlayer();
    Message message{.conotation = isHuman ? Conotation::Good : Conotation::Bad};
    if (option == ContinueTurn && hit.didNominateBallTypeInThisTurn)
        message = {.title = GroupsTitle(*turn.player)};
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
        if (!self || self->match->gameDone) return;
        self->TellWhoseTurn(turn);
        self->BeginTurn(turn);
        self->ShowReplay();
    };
    if (message.title.empty()) return begin();
    match->ui->gameMessages->Show(message.title, message.subtitle, "", message.conotation, message.seconds,
                                  {begin}, {});
}

// Whoever goes on knows it, unless the break has left the choice of balls.
void ActionEightBallGameType::TellWhoseTurn(const StartTurnParams& turn) const {
    const GameScore::PlayerShot* last = gameScore.lastShot();
    if (!last || !turn.player->isHumanPlayer()) return; // the match has just told who breaks
    const bool isTableOpen = GameRecord::Of(*match->starter->gameParams).on == GameRecord::On::OwnGroup &&
                             last->startTurnParams.isFirstBreak && !currentHit->isNominatedBallTypeDefined();
    const bool goesOn = currentHit->continueFromPointOption == ContinueTurn;
    if ((goesOn && !isTableOpen) || turn.canMoveCueBall) return; // the foul is told there
    const std::string title = StrHelper::GetTurnLabel(*match, activePlayerTag());
    match->ui->appearingText->Show(isTableOpen ? Loc::Format("{0}: any ball", title).ToString() : title, 2);
}

void ActionEightBallGameType::ShowActivePlayer() const {
    PoolBalls onTheTable; // a ball may have come back, by the rules or because its shot was taken back
    std::ranges::copy_if(match->balls, std::back_inserter(onTheTable),
                         [](const Ref<PoolBall>& ball) { return ball->inGame; });
    match->ui->poolScoreBoard->UpdatePottedBallsDisplay(onTheTable, *match->cueBall, nullptr);
    match->ui->poolScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->poolVSScoreBoard->SetActivePlayer(activePlayerTag());
    match->ui->seats->SetActivePlayer(activePlayerTag());
    const GameRecord& game = GameRecord::Of(*match->starter->gameParams);
    for (const int seat : {0, 1})
        if (game.isAnyBallStruck) match->ui->poolScoreBoard->SetScore(seat, GetScoreForPlayer(seat));
    if (game.on != GameRecord::On::Lowest) return;
    PoolBallType lowest = game.decidingBall;
    for (const Ref<PoolBall>& ball : match->balls)
        if (ball->inGame && IsPoolType(ball->myType)) lowest = std::min(lowest, ball->myType);
    match->ui->poolScoreBoard->SetBallOn(lowest);
}

// -- The end

void ActionEightBallGameType::OnGameWon(bool isPlayerWinner) {
    StopEverything();
    completedMatch = true;
    TurnGameType::OnGameWon(isPlayerWinner);
}

void ActionEightBallGameType::ShowResult(bool isPlayerWinner) {
    CountInRoom(isPlayerWinner); // first, for the player may go on from the result at once
    if (!match->starter->gameParams->showMutliplayerWinScreen)
        return TurnGameType::ShowResult(isPlayerWinner);
    GameDoneParams result;
    result.returnToRoomSelection = true;
    match->ShowGameDoneAnim(isPlayerWinner, result);
}

void ActionEightBallGameType::CountInRoom(bool isWon) const {
    const PoolGameParams& params = *match->starter->gameParams;
    if (!params.room) return;
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    const auto& played = settings.GetOrCreateDataBackendForRoom(static_cast<int>(params.room->room));
    settings.model.Change(played, [&](auto& room) {
        if (isWon) room.wonGames++;
        room.wonGamesInRow = isWon ? room.wonGamesInRow + 1 : 0;
        if (!params.multiplayerParams.isPlayVSFriend) room.timesPlayed++;
    });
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
