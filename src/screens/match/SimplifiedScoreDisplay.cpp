/*
 * Works out from the table and the scores how a frame of snooker can still be decided, and shows
 * it. SetScores is the way in: it draws the bars, then a row of needed balls for each seat, then
 * the header for the player at the table. The rows and the header rest on GetBallSettingsForScore,
 * which plays on in thought, red and black in turn and then the colours, until the lead is enough.
 */
#include "screens/match/SimplifiedScoreDisplay.h"

#include "foundation/localisation/L10NString.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "rules/snooker/NominatedColor.h"
#include "rules/snooker/SnookerGameType.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SimplifiedScoreDisplay)

using Type = PoolBallType;

SimplifiedScoreDisplay::BallSettings
SimplifiedScoreDisplay::GetBallSettingsForScore(const SnookerGameType& game, int score1, int score2,
                                                int totalScore) {
    int reds = 0, colors = 0;
    // Both ends start the wrong way round, so that the first coloured ball sets them. With no
    // colour left they stay crossed, but then the branch that reads them is not entered.
    Type lowest = Type::BlackBall, highest = Type::YellowBall;
    for (const Ref<PoolBall>& ball : game.match->balls) {
        if (!ball->inGame || !IsSnookerBallType(ball->myType)) continue;
        if (ball->myType == Type::RedBall) {
            reds++;
            continue;
        }
        colors++;
        lowest = std::min(lowest, ball->myType);
        highest = std::max(highest, ball->myType);
    }
    const NominatedColor on = GetNominatedColor(*game.currentHit);
    // If any colour may be played, the stroke counts as one more red, with a black to follow.
    if (on.canUseAnyColor) reds++;

    BallSettings balls;
    int taken = 0;
    // Adds a ball to the entry of its type or opens a new one, so the list is in order of first
    // use.
    const auto take = [&](Type type) {
        const auto known = std::ranges::find(balls, type, &SnookerBallDisplay::BallSetting::ballType);
        if (known == balls.end())
            balls.push_back({type, 1});
        else
            known->count++;
        taken += GetScoreForBallType(type);
    };
    // A pot counts twice, as it adds to score1 and takes from what score2 can still get. At 40 to
    // 30 with 43 left and two reds, red, black, red, black take 16 points: 56 against 57, not
    // enough. The yellow makes it 58 against 55. An equal score is enough.
    const auto isSafe = [&] { return score1 + taken >= score2 + totalScore - taken; };
    // A colour is due now, before the next red. It is counted as black, and colors stays the same
    // because the ball comes back to the table.
    if (on.canUseAnyColorExceptRed) take(Type::BlackBall);
    for (int next = static_cast<int>(lowest); !isSafe() && (reds > 0 || colors > 0);) {
        if (reds > 0) {
            reds--;
            take(Type::RedBall);
            // Asked again between the two, so that no black is listed when the red alone decides.
            if (!isSafe()) take(Type::BlackBall);
        } else {
            colors--;
            const Type type = static_cast<Type>(std::min(next++, static_cast<int>(highest)));
            // Goes around take on purpose of the list: a black potted in this last sequence gets
            // an entry of its own, apart from the blacks that followed reds.
            balls.push_back({type, 1});
            taken += GetScoreForBallType(type);
        }
    }
    return balls;
}

void SimplifiedScoreDisplay::SetScores(PoolGameType& anyGame) {
    const auto* game = dynamic_cast<SnookerGameType*>(&anyGame);
    if (!game) return;
    const PoolGameParams& params = *game->match->starter->gameParams;
    // The allowance adds 4 points for each permitted snooker, so maxSnookers of 3 gives 12. It
    // raises the aim of the seats' rows only; the centre row and the header count with what is
    // really left.
    const int score0 = game->GetScoreForPlayer(0), score1 = game->GetScoreForPlayer(1),
              left = game->TotalScoreOnTable(*game->currentHit),
              allowance = game->BallInGameCount() >= 2 ? 4 * params.maxSnookers : 0;
    ShowBars(score0, score1, left);
    for (size_t i = 0; i < displays.size(); i++) {
        const auto& row = displays[i].ballContainer;
        if (!row) continue;
        // Each seat is seen from its own side, so the scores change places for the second one.
        BallSettings balls = GetBallSettingsForScore(*game, i == 0 ? score0 : score1,
                                                     i == 0 ? score1 : score0, left + allowance);
        row->Show(balls);
    }

    const int player = game->activePlayerTag(), own = game->GetScoreForPlayer(player),
              other = game->GetScoreForPlayer(1 - player);
    SetActivePlayer(player);
    BallSettings needed = GetBallSettingsForScore(*game, own, other, left);
    int pots = 0;
    for (const auto& ball : needed)
        pots += ball.count;
    if (shouldShowCenterContainer && centerContainer) centerContainer->Show(needed);
    ShowHeader(own - other, left, pots);
    UITools::ChangeText(label, player == 0 ? params.player1Name : params.player2Name);
    UITools::SetFill(fillSprite, 1);
    UITools::SetActive(bigLabel, false);
}

// How far each has come on the way to a sure win; whoever is behind is red.
void SimplifiedScoreDisplay::ShowBars(int score0, int score1, int left) const {
    const int scores[] = {score0, score1};
    // Half of what is left beyond the lead, rounded up, is what the leader still needs. At 40 to
    // 30 with 43 left that is 17, so whole is 57 from either side, and the bars stand at 40/57 and
    // 30/57.
    const int half = static_cast<int>(std::ceil(static_cast<float>(left - std::abs(score1 - score0)) * 0.5f));
    const int whole =
        std::max(std::max(0, score1 - score0) + half + score0, std::max(0, score0 - score1) + half + score1);
    for (size_t i = 0; i < displays.size(); i++) {
        const int own = scores[i], other = scores[1 - i];
        // Level scores leave both bars green.
        UITools::SetColor(displays[i].fillSprite, own < other ? Color{1, 0, 0, 1} : Color{0, 1, 0, 1});
        UITools::SetFill(displays[i].fillSprite,
                         whole > 0 ? static_cast<float>(own - std::min(0, other)) / static_cast<float>(whole)
                                   : 0);
        UITools::ClearText(displays[i].label);
    }
}

// In two lines, as there is room between the boards.
void SimplifiedScoreDisplay::ShowHeader(int lead, int left, int pots) const {
    const auto title = [](const char* key) { return L10N(key).ToTitle().ToString(); };
    std::string text = "[FFFFFF]" + std::to_string(std::abs(lead)) + "[-] " +
                       title(lead >= 0 ? "ahead" : "behind") + "\n[FFFFFF]" + std::to_string(left) + "[-] " +
                       title("remaining");
    // The cases below replace the two lines; from three pots on, the lead and the rest stay.
    if (pots <= 0) text = title("opponent needs snookers");
    if (pots == 1) text = "[FFFF00]" + title("win shot") + "[-]";
    if (pots == 2) text = Loc::Format(L10N("[FFFF00]{0}[-] pots to win").ToTitle(), pots).ToString();
    UITools::ChangeText(topHeaderLabel, text);
}

void SimplifiedScoreDisplay::SetFill(float fill) { UITools::SetFill(fillSprite, fill); }

void SimplifiedScoreDisplay::SetActivePlayer(int player) const {
    for (size_t i = 0; i < displays.size(); i++)
        UITools::SetAlpha(displays[i].container, static_cast<int>(i) == player ? 1 : 0.5f);
}
