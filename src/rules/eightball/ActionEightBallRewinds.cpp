#include "base/Log.h"
#include "cameras/GameCamera.h"
#include "engine/render/Camera.h"
#include "engine/text/Format.h"
#include "foundation/switches/KoruAB.h"
#include "foundation/switches/KoruTest.h"
#include "play/ComputerSeat.h"
#include "play/MatchDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/ShotClassifier.h"
#include "play/stages/PoolChallenges.h"
#include "play/turns/EndOfTurnResult.h"
#include "profile/KoruPlayerSettings.h"
#include "rules/eightball/ActionEightBallGameType.h"
#include "rules/framework/Judge.h"
#include "rules/framework/MatchStart.h"
#include "table/PoolBall.h"

// Shots that are taken back, and those that are shown again.

using enum ContinueFromPointOption;

// -- A lost frame

// Against the computer, a lost frame may go on from before the shot that lost it.
void ActionEightBallGameType::ContinueAfterLastShot(const PoolPlayerBase& striker,
                                                    ContinueFromPointOption option) {
    using HitObject = MatchDisplay::SnookerSounds::HitObject;
    const bool isOwn = striker.playerTag == 0 && striker.isHumanPlayer();
    const PoolPlayerBase* other = match->GetOtherPlayer(striker.playerTag);
    if (isOwn && KoruTest::useCrowdSounds())
        match->ui->sounds->PlaySoundType(option == Win ? HitObject::Good : HitObject::Bad, 1);
    if (option == Win || !isOwn || (other && other->isHumanPlayer()) ||
        match->starter->gameParams->dissableRewinds)
        return match->OnContinueFromPoint(option);

    match->ui->pauseMenuSimple->HideWithoutAnimation();
    const PoolGameParams& params = *match->starter->gameParams;
    MatchDisplay::RewindOffer offer{.price = RewindPrice(), .reason = Judge::FoulName(*currentHit)};
    if (params.stageInterface && params.internalChallenge &&
        params.internalChallenge->numRewinds > gameScore.numberOfRewinds())
        offer.price.cost = 0; // the stage has some of its own
    match->OfferRewind(*actionManager, offer,
                       {[self = Ref<ActionEightBallGameType>(this), option,
                         cost = offer.price.cost](MatchDisplay::RewindAnswer answer) {
                           if (!self || self->match->gameDone) return;
                           if (answer != MatchDisplay::RewindAnswer::TakeBack)
                               return self->match->OnContinueFromPoint(option);
                           self->CountRewind(*self->gameScore.lastShot(), cost);
                           self->SetStateToShot(*self->gameScore.lastShot());
                       }});
}

// -- A shot in the game

// What the person may regret, seen when the balls have come to rest.
bool ActionEightBallGameType::ShouldShowReplayAnimation(bool passes) const {
    const auto is = [this, passes](ClassifierType kind) {
        return ShotClassifierFactory::IsShotOfKind(*currentHit->game, kind, !passes, nullptr);
    };
    if (!passes) return is(ClassifierType::NoPottableBalls) || is(ClassifierType::SelfSnookered);
    PoolBalls available;
    currentHit->game->FillAvailableBalls(available);
    const bool isAtEight = available.size() == 1 && available.front()->myType == PoolBallType::PoolBall8;
    return isAtEight || is(ClassifierType::PocketRattle) || is(ClassifierType::MissedEasyShot) ||
           is(ClassifierType::ScratchUnintended);
}

void ActionEightBallGameType::ShowReplay() {
    const PoolGameParams& params = *match->starter->gameParams;
    const GameScore::PlayerShot* last = gameScore.lastShot();
    if (params.dissableRewinds || !KoruTest::repeatsInSinglePlayer() || !last) return;
    const PoolPlayerBase* other = match->GetOtherPlayer(0);
    if (last->playerIndex != 0 || last->startTurnParams.isFirstBreak || !other || other->isHumanPlayer())
        return;
    const bool isOwnTurn = activePlayerTag() == 0;
    GameScore::PlayerShot* shot = gameScore.GetLastShotForPlayer(0);
    if (isOwnTurn && shot->isReplayed) shot = gameScore.GetShotBeforeThisShotForPlayer(0, shot);
    if (!shot) return;

    const int again = gameScore.NumberOfConsecutiveRewindsForPlayerForLastShot(0);
    Log::Info(Text::Format("CONSE: {0}", again));
    MatchDisplay::ReplayShotMini::Offer offer{.price = RewindPrice(), .freeLeft = GetReplaysLeft()};
    offer.seconds = isOwnTurn ? 10 : dynamic_cast<const ComputerSeat*>(other) ? 5 : 2;
    offer.isCentre = !isOwnTurn;
    if (!params.dissableRewindArrow && isShotRegretted) {
        offer.seconds += isOwnTurn ? 6 : 1;
        offer.hasArrow = again < 2;
    }
    if (!isOwnTurn && !KoruPlayerSettings::instance()->Model().isFirstReplayUsed) { // in a player's life
        offer.price.cost = 0;
        offer.hasArrow = offer.isAlwaysOn = true;
    }
    const int index = gameScore.IndexOfShot(shot);
    match->ui->replayShotMini->Show(
        offer, {[self = Ref<ActionEightBallGameType>(this), index, cost = offer.price.cost,
                 isGift = offer.isAlwaysOn](bool isAccepted) {
            if (!isAccepted || !self || self->match->gameDone) return;
            if (isGift)
                KoruPlayerSettings::instance()->model.Change(
                    [](auto& player) { player.isFirstReplayUsed = true; });
            self->ApplyTheRewind(*self->gameScore.playerShots[static_cast<size_t>(index)], cost);
        }});
}

void ActionEightBallGameType::ApplyTheRewind(GameScore::PlayerShot& lastShot, int cost) {
    CountRewind(lastShot, cost);
    SetGrayscale(true);
    match->RewindLastShot(*actionManager, {[self = Ref<ActionEightBallGameType>(this), shot = &lastShot] {
        if (self) self->SetGrayscale(false);
        if (self && !self->match->gameDone) self->SetStateToShot(*shot);
    }});
}

// What is taken back may lose its colours meanwhile.
void ActionEightBallGameType::SetGrayscale(bool isActive) const {
    Camera* camera = match->ui->perspectiveCamera.Get();
    GameCamera* game = camera ? camera->Get<GameCamera>() : nullptr;
    const bool isWanted = isActive && KoruAB::GetBool("useGrayscaleForRewind", false);
    if (game) game->SetGrayscaleIntensiti(isWanted ? KoruAB::GetFloat("maxGraycaseIntensity", 0.8f) : 0);
}

void ActionEightBallGameType::CountRewind(GameScore::PlayerShot& shot, int cost) {
    gameScore.timesReplayed++;
    gameScore.cashSpent += cost;
    shot.isReplayed = true;
    gameScore.SetLastShotToReplayed(0);
}

SingleCurrencyPrice ActionEightBallGameType::RewindPrice() const {
    const PoolGameParams& params = *match->starter->gameParams;
    if (GetReplaysLeft() > 0) return {0, CurrencyType::korudollars};
    return params.overrideRewindPrice && params.rewindPrice
               ? *params.rewindPrice
               : SingleCurrencyPrice{1, CurrencyType::korudollars};
}

// With the groups, points, goals and visit that there were.
void ActionEightBallGameType::SetStateToShot(const GameScore::PlayerShot& shot) {
    match->StopTurn();
    shot.stateAtStart.SetState(*match);
    for (const Ref<PoolPlayerBase>& player : match->players)
        std::erase_if(player->pottedBalls, [](const Ref<PoolBall>& ball) { return ball->inGame; });
    currentHit->playerIndexThatHasStripes = shot.hitInfo->playerIndexThatHasStripes;
    playerBreak() = shot.hitInfo->playerBreak.Clone();
    TakeBackGoals();
    TellGroups();
    auto& board = *match->ui->poolScoreBoard;
    if (currentHit->isNominatedBallTypeDefined())
        board.SetBallsType(currentHit->playerIndexThatHasStripes);
    else
        board.Set8BallPottedBallsDisplayActive(true); // nobody has a group any more
    const int counted = shot.isFoul ? shot.playerIndex + 1 : shot.playerIndex;
    match->GetPlayer(counted % 2)->freePyramidPoints -= static_cast<int>(shot.potted.size());

    MatchStart::SetupCurrentHit(*currentHit, *match);
    SetActivePlayerTag(shot.playerIndex);
    StartTurnParams turn = shot.startTurnParams;
    turn.adjustStartAim = true;
    turn.aimDirection = shot.hitParams.newVelocity;
    BeginTurn(turn);
}

// -- Behind the result

void ActionEightBallGameType::ReplayWholeGame() {
    Log::Info("REPLAY WHOLE GAME");
    std::vector<EndOfTurnResult> shots;
    for (const auto& shot : gameScore.playerShots)
        if (!shot->isReplayed)
            shots.push_back({shot->playerIndex, shot->hitParams, shot->stateAtStart.Clone()});
    match->ReplayShots(*actionManager, std::move(shots));
}
