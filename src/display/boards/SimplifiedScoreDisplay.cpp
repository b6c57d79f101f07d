/*
 * Works out from the balls on the table and both scores how a frame of snooker stands, and shows
 * it. SetScores is the way in: it finds the points left, either from the running SnookerGameType
 * or by filling tableScoreList, and passes them to the bars, the standing and the needed balls.
 * Then it marks the player at the table and shows his name, picture and flag. SetFill moves the
 * clock between those calls, and each SetScores fills it up again.
 */
#include "display/boards/SimplifiedScoreDisplay.h"

#include "display/boards/FrameVerdict.h"
#include "foundation/core/GameConstants.h"
#include "foundation/localisation/L10NString.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "people/AvatarDisplay.h"
#include "play/PoolMatch.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "rules/snooker/NominatedColor.h"
#include "rules/snooker/SnookerGameType.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SimplifiedScoreDisplay)

namespace {

const PoolGameParams& ParamsOf(const PoolGameType& game) { return *game.match->starter->gameParams; }

// Two people at one table are called by their names, but who has chosen none is "you".
FrameVerdict::Names NamesOfTwo(const PoolGameType& game) {
    // With no second player, or one that isn't human, both names stay empty.
    const PoolPlayerBase* other = game.match->GetPlayer(1);
    if (!other || !other->isHumanPlayer()) return {};
    const std::string& own = ParamsOf(game).player1Name;
    return {own == "You" ? "" : own, ParamsOf(game).player2Name};
}

// Positive when the player is ahead: scores of 40 and 55 give -15 for player 0 and 15 for player
// 1. The other seat is 1 - player, so it works for 0 and 1 alone.
int LeadOf(const PoolGameType& game, int player) {
    return game.GetScoreForPlayer(player) - game.GetScoreForPlayer(1 - player);
}

// None when it may be any.
std::optional<PoolBallType> BallOn(const PoolGameType& game) {
    const HitInfo& hit = *game.currentHit;
    if (dynamic_cast<const SnookerGameType*>(&game)) {
        // Here the nomination decides; a choice among all colours but red counts as "any" as well.
        const NominatedColor on = GetNominatedColor(hit);
        return on.canUseAnyColor || on.canUseAnyColorExceptRed ? std::nullopt : on.color;
    }
    // Other games take the ball from the start of the turn. A free ball, or a type that is no
    // snooker ball, gives none.
    const PoolBallType on = hit.startTurnParams.ballOnType;
    return hit.isFreeBall || !IsSnookerBallType(on) ? std::nullopt : std::optional(on);
}

std::string SpriteOf(std::optional<PoolBallType> ballOn) {
    if (!ballOn) return "snooker-any";
    constexpr const char* sprites[] = {"snooker-red",  "snooker-yellow", "snooker-green", "snooker-brown",
                                       "snooker-blue", "snooker-pink",   "snooker-black"};
    // A ball's points less one are its index, so the names must stay in order of value: blue,
    // worth 5, finds index 4.
    return sprites[GetScoreForBallType(*ballOn) - 1];
}

} // namespace

// A frame whose turns are kept as records is judged by the list of all that can still be scored.
void SimplifiedScoreDisplay::SetScores(PoolGameType& game) {
    if (const auto* classic = dynamic_cast<SnookerGameType*>(&game)) {
        // The allowance is four points for each of maxSnookers, while at least two balls are in
        // the game. With 3 snookers and 27 points left, the seats' needed balls are counted from
        // 39, but the bars and the verdict still from 27.
        const int left = classic->TotalScoreOnTable(*game.currentHit),
                  allowance = classic->BallInGameCount() >= 2 ? 4 * ParamsOf(game).maxSnookers : 0;
        ShowBars(game, left);
        ShowNeededBalls(game, left + allowance);
        const int player = game.activePlayerTag();
        // Counted again without the allowance, for the verdict and the centre, so these balls can
        // differ from those at the seat.
        NeededBalls::BallSettings needed = NeededBalls::GetBallSettingsForScore(
            game, game.GetScoreForPlayer(player), game.GetScoreForPlayer(1 - player), left);
        ShowStanding(game, left,
                     FrameVerdict::ForLead(LeadOf(game, player), left, needed, player, NamesOfTwo(game)));
        if (shouldShowCenterContainer && centerContainer) centerContainer->Show(needed);
    } else {
        // Empty settings replace whatever balls the containers showed before.
        NeededBalls::BallSettings none;
        for (const Display& display : displays)
            if (display.ballContainer) display.ballContainer->Show(none);
        if (centerContainer) centerContainer->Show(none);
        const HitInfo& hit = *game.currentHit;
        // This fills tableScoreList, so it has to come before the total is read and before the
        // verdict gets the list.
        tableScoreList.GetMaxPointsLeftOnTableListed(game.match->balls, hit.startTurnParams.ballOnType,
                                                     hit.isFreeBall);
        const int left = tableScoreList.TotalLeftOnTable();
        ShowBars(game, left);
        const FrameVerdict frame{.left = tableScoreList,
                                 .redsScore =
                                     GetMaxPointsLeftOnTable(game.match->balls, PoolBallType::RedBall, false),
                                 .scores = {game.GetScoreForPlayer(0), game.GetScoreForPlayer(1)},
                                 .player = game.activePlayerTag(),
                                 .snookersToWin = ParamsOf(game).snookersRequiredToWin,
                                 .names = NamesOfTwo(game)};
        ShowStanding(game, left, frame.Text());
    }
    SetActivePlayer(game.activePlayerTag());
    ShowPlayer(game);
}

// Of the player at the table alone: there may be eight kinds, and they take the width of both boards.
void SimplifiedScoreDisplay::ShowNeededBalls(const PoolGameType& game, int left) const {
    for (size_t i = 0; i < displays.size(); i++) {
        const int seat = static_cast<int>(i);
        // The other seat gets the empty settings, which take away its balls from the turn before.
        NeededBalls::BallSettings balls;
        if (seat == game.activePlayerTag())
            balls = NeededBalls::GetBallSettingsForScore(game, game.GetScoreForPlayer(seat),
                                                         game.GetScoreForPlayer(1 - seat), left);
        if (displays[i].ballContainer) displays[i].ballContainer->Show(balls);
    }
}

// How far each has come on the way to a sure win.
void SimplifiedScoreDisplay::ShowBars(const PoolGameType& game, int left) const {
    // There are two scores and 1 - i is the other seat, so displays must not hold more than two.
    const int scores[] = {game.GetScoreForPlayer(0), game.GetScoreForPlayer(1)};
    const int lead = scores[0] - scores[1];
    // Half of what is left beyond the lead, rounded up. With 40 to 20 and 35 left it is half of
    // 15, so 8.
    const int half = static_cast<int>(std::ceil(static_cast<float>(left - std::abs(lead)) * 0.5f));
    // Both arguments come to the higher score plus half: 48 in the example. The leader then has
    // 48, and the other can reach 47 at most with the remaining 27. The bars stand at 40/48 and
    // 20/48.
    const int whole = std::max(std::max(0, -lead) + half + scores[0], std::max(0, lead) + half + scores[1]);
    for (size_t i = 0; i < displays.size(); i++) {
        const int own = scores[i], other = scores[1 - i];
        const float way = static_cast<float>(own - std::min(0, other)) / static_cast<float>(whole);
        UITools::ChangeStyle(Ref<Widget>(displays[i].fillSprite), own < other ? "Warning" : "Gain");
        // With nothing scored and nothing left, whole is 0 and the quotient means nothing, so the
        // bar is emptied instead.
        UITools::SetFill(displays[i].fillSprite, whole > 0 ? way : 0);
    }
}

// Once it is worth half of what is left, the lead stands with the players, between them what is left, or how
// the frame will be decided.
void SimplifiedScoreDisplay::ShowStanding(const PoolGameType& game, int left,
                                          const std::string& verdict) const {
    // The colour tags make the number white and leave the word in the label's own colour.
    const auto count = [](int number, const char* what) {
        return "[FFFFFF]" + std::to_string(number) + "[-] " + L10N(what).ToTitle().ToString();
    };
    for (size_t i = 0; i < displays.size(); i++) {
        const int lead = LeadOf(game, static_cast<int>(i));
        // At level scores just the player at the table has a text, "0 ahead"; the other label is
        // emptied.
        const bool tells = lead != 0 || static_cast<int>(i) == game.activePlayerTag();
        UITools::ChangeText(displays[i].label,
                            tells ? count(std::abs(lead), lead >= 0 ? "ahead" : "behind") : "");
    }
    // With 27 left, a lead of 14 is enough, since 28 reaches 27, but one of 13 is not. The lead
    // has the same size from either seat, so seat 0 stands for both.
    const bool matters = left > 0 && 2 * std::abs(LeadOf(game, 0)) >= left;
    for (const Display& display : displays)
        UITools::SetActive(display.container, matters);
    // A verdict takes the place of the points left and of the ball on; without one, its own label
    // is emptied.
    UITools::ChangeText(topHeaderLabel, verdict.empty() ? count(left, "left") : "");
    UITools::ChangeText(verdictLabel, verdict);
    UITools::SetActive(ballOn, verdict.empty());
    UITools::ChangeSprite(ballOn, SpriteOf(BallOn(game)));
}

void SimplifiedScoreDisplay::ShowPlayer(const PoolGameType& game) const {
    const PoolGameParams& params = ParamsOf(game);
    const bool isOwn = game.activePlayerTag() == 0,
               isOnline = params.matchType == PoolGameParams::MatchType::Multiplayer;
    UITools::ChangeText(label, isOwn ? params.player1Name : params.player2Name);
    // The clock starts full and stays so until the next SetFill.
    UITools::SetFill(fillSprite, 1);
    // A picture's address is passed on just for the opponent in a multiplayer match.
    if (avatar) avatar->ShowUrl(isOnline && !isOwn ? params.multiplayerParams.opponentImageUrl : "");
    const auto& profile = isOwn ? params.player1Profile : params.player2Profile;
    // The flag of a profile goes before the one in the match's parameters.
    GameConstants::Instance().SetFlag(flagSprite.Get(), profile ? profile->playerFlag()
                                                        : isOwn ? params.player1Flag
                                                                : params.player2Flag);
}

void SimplifiedScoreDisplay::SetFill(float fill) { UITools::SetFill(fillSprite, fill); }

void SimplifiedScoreDisplay::SetActivePlayer(int player) const {
    for (size_t i = 0; i < displays.size(); i++)
        UITools::SetAlpha(displays[i].container, static_cast<int>(i) == player ? 1 : 0.5f);
}
