#include "rules/eightball/ActionEightBallGameType.h"

#include "cues/ChalkDefinitionDB.h"
#include "foundation/core/GameConstants.h"
#include "play/MatchDisplay.h"
#include "play/PoolChallenges.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/ShownShot.h"
#include "rules/eightball/PoolRack.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "rules/framework/StrHelper.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(ActionEightBallGameType)

// -- Before the first turn

void ActionEightBallGameType::SetUpGame(int chosenPlayer) {
    const PoolGameParams& params = *match->starter->gameParams;
    const int startingPlayer = MatchStart::StartingPlayer(params, chosenPlayer);
    SetControllingCamera(true);
    TurnGameType::SetUpGame(startingPlayer);
    for (const Ref<PoolPlayerBase>& player : match->players)
        player->SetCameraForStartMatch(player->playerTag == startingPlayer);
    if (PoolPlayerBase* own = match->GetPlayer(0)) own->aimAngle = startingPlayer == 0 ? 270.0f : 90.0f;
}

void ActionEightBallGameType::LayBalls() {
    if (IsLaidOut()) {
        const Challenge& challenge = *match->starter->gameParams->internalChallenge;
        MatchBalls::LayChallenge(*match, challenge);
        currentHit->SetPlayerForBallType(challenge.nominateBallType, 0);
        return;
    }
    MatchBalls::PlaceCueBall(*match, MatchBalls::SpotOf(*match, PoolBallType::BrownBall));
    PoolRack::CreateBalls(*match);
}

void ActionEightBallGameType::SetUpDisplay() {
    const PoolGameParams& params = *match->starter->gameParams;
    const PoolGameParams::MultiplayerParams& online = params.multiplayerParams;
    PoolMatchUI& ui = *match->ui;
    ui.HideAllItems();
    ui.SetPlayerUIActive(false);
    ui.achievementsMenu->Init(params.stageChallenges);
    ui.ShowPerspectiveCamera();
    ui.snookerScoreBoard->SetActive(false);
    ui.simplifiedScoreDisplay->SetActive(false);
    ui.seats->SetActive(false);

    constexpr int flag = static_cast<int>(GameConstants::Flags::Norway);
    const MatchDisplay::Avatar opponent = MatchStart::OpponentAvatar(params);
    auto& board = *ui.poolScoreBoard;
    board.Init(params.player1Name, params.player2Name, flag, flag, params.player1Profile,
               params.player2Profile);
    board.Set8BallPottedBallsDisplayActive(true);
    board.ShowScore(false);
    board.SetAvatar(0, {});
    board.SetAvatar(1, opponent);
    if (!online.myRank.empty()) board.SetRank(0, online.myRank);
    if (!online.opponentRank.empty()) board.SetRank(1, online.opponentRank);
    const std::string middle = MatchStart::CenterLabel(params);
    board.SetCenterLabel(middle.empty() && params.prize ? params.prize->ToPriceString() : middle);
    board.SetActive(params.VSBoardVisibility);

    // Either both players at the top, or the opponent in the room.
    if (!params.VSBoardVisibility) ui.inGameAvatar->Init(params.player2AvatarSprite);
    ui.inGameAvatar->SetActive(!params.VSBoardVisibility);
    auto& versus = *ui.poolVSScoreBoard;
    versus.Show(params.VSBoardVisibility ? 2 : 0);
    for (const Ref<PoolPlayerBase>& player : match->players) {
        const bool isOwn = player->playerTag == 0;
        versus.SetPlayer(player->playerTag, isOwn ? params.player1Name : params.player2Name,
                         player->GetUsedCueProperties());
        versus.SetPlayerProfile(player->playerTag, isOwn ? params.player1Profile : params.player2Profile,
                                false, "", false, true);
        versus.SetAvatar(player->playerTag, isOwn ? MatchDisplay::Avatar{} : opponent);
    }
}

void ActionEightBallGameType::Break(const StartTurnParams& turn) {
    StartTurnParams first = turn;
    Message message{.title = StrHelper::GetBreakLabel(*match, activePlayerTag()), .seconds = 1};
    if (match->starter->gameParams->skipFirstLabelMassage || IsLaidOut()) message.title.clear();
    if (IsLaidOut()) { // the cue ball lies where it belongs, and nothing is broken
        first.isFirstBreak = first.canMoveCueBall = false;
        first.bounds.reset();
        match->ui->poolScoreBoard->SetBallsType(currentHit->playerIndexThatHasStripes);
        match->ui->poolScoreBoard->UpdatePottedBallsDisplay(match->balls, *match->cueBall, nullptr);
    } else {
        first.adjustStartAim = true;
        first.aimDirection = Axis::right;
    }
    SetControllingCamera(false);
    Show(message, first);
}

bool ActionEightBallGameType::IsLaidOut() const {
    using Stage = PoolGameParams::StageType;
    const Stage stage = match->starter->gameParams->stageType;
    return stage == Stage::AIChallenge || stage == Stage::Tutorial;
}

// The longer the run and the fewer balls are left, the more a pot excites.
void ActionEightBallGameType::ShowShot(const ShownShot& shot) {
    match->ui->overPocketDisplay->Hide();
    match->ui->replayShotMini->Hide();
    match->ui->appearingText->Hide();
    const int run = GameScore::PottedBallsForBreak(gameScore.GetLastBreakForPlayer(shot.player->playerTag));
    PoolBalls left;
    FillAvailableBalls(left, *currentHit, shot.player.Get());
    ShownShot exciting = shot;
    exciting.startSoundIntensity =
        0.07f * static_cast<float>(run) + (run == 0 ? 0.5f : 0) + (left.size() <= 2 ? 0.5f : 0);
    TurnGameType::ShowShot(exciting);
}

// -- What others ask

const ChalkDefinition* ActionEightBallGameType::GetActivePlayerChalk() const {
    const PoolPlayerBase* player = match->GetActivePlayer();
    return player && player->isHumanPlayer() ? ChalkDefinitionDB::selectedChalk() : nullptr;
}

int ActionEightBallGameType::GetReplaysLeft() const {
    return std::max(0, match->starter->gameParams->numOfFreeReplays - gameScore.numberOfRewinds());
}

int ActionEightBallGameType::GetActivePlayerBreakBallsNum() const {
    return GameScore::PottedBallsForBreak(gameScore.GetLastBreakForPlayer(activePlayerTag()));
}

int ActionEightBallGameType::GetOtherPlayerBreakBallsNum(int seat) const {
    return GameScore::PottedBallsForBreak(gameScore.GetLastBreakForPlayer((seat + 1) % 2));
}

int ActionEightBallGameType::MaxScoreForPlayer(int seat) const {
    const RulesName rules = match->starter->gameParams->rulesName;
    const PoolBallType own = currentHit->PoolBallGroupForPlayer(seat);
    const auto counts = [&](const Ref<PoolBall>& ball) {
        const PoolBallType group = GetBallGroupForPoolType(ball->myType);
        if (rules == RulesName::NineBallRules)
            return IsBetween(ball->myType, PoolBallType::PoolBall1, PoolBallType::PoolBall9);
        return rules == RulesName::EightBallPoolRules && (group == own || group == PoolBallType::EightBall);
    };
    return std::max(1, static_cast<int>(std::ranges::count_if(match->balls, counts)));
}

int ActionEightBallGameType::MaxPottedBallsForPlayer(int) const {
    return gameScore.MaxNumberOfPottedBallsForPlayer(0, currentHit->PoolBallGroupForPlayer(0),
                                                     match->starter->gameParams->rulesName);
}
