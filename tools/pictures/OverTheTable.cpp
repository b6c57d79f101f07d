// What a match shows over its table, at moments that are rare in play.

#include "ai/PoolAIPlayers.h"
#include "engine/render/Camera.h"
#include "pictures/MatchMoment.h"
#include "pictures/Pictures.h"
#include "play/MatchDisplay.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/shots/CollisionEvent.h"
#include "play/shots/SimResult.h"
#include "players/OverPocketNominationManager.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"

#include <cmath>

namespace {

BallTable& Table(PoolMatch& match) { return *match.starter->selectedTableConfig->table; }

void CallPocket(PoolMatch& match) {
    // A copy of the active player's turn, so the changes below reach the match only through the
    // call that starts it again.
    StartTurnParams turn = match.GetActivePlayer()->turnParams;
    // A turn after the break, in which a pocket has to be named.
    turn.isFirstBreak = false;
    turn.isNominationOfPocketNeeded = true;
    match.OnStateChangedStartTurn(turn);
}

void ChoosePocket(PoolMatch& match) {
    // The choice must be open before a pocket can be chosen in it.
    CallPocket(match);
    OverPocketNominationManager& pockets = *match.ui->overPocketNominationManager;
    // Tells the manager of the choice as an event, for the pocket with index 1.
    pockets.NotifyPocketNominationEvent(*pockets.NominationForIndex(1));
}

void ShowPots(PoolMatch& match) {
    HitInfo& hit = *match.gameType->currentHit;
    const PocketDefinition& pocket = *Table(match).pockets[2].definition;
    // Static, so that it outlives this call if the hit holds on to it.
    static KoruPhysics::PhysicsBody body;
    // The body stands at pocket 2, so the three balls are reported as fallen there.
    body.currentTransform.position = pocket.GetTransform().Position();
    for (const size_t ball : {3, 10, 0})
        hit.BallPotted(*match.balls[ball], body);
    match.ui->inGamePottedBallsDisplay->Show(hit, -1);
    auto& display = *match.ui->overPocketDisplay;
    // The display stands over pocket 1, not the one the balls fell into. Show comes before the two
    // labels, which follow one after the other.
    display.Show(Table(match).pockets[1].definition->GetTransform().Position(),
                 match.ui->perspectiveCamera.Get());
    display.ShowLabel("bank shot");
    display.ShowLabel("pot 3 balls: 2/3");
}

void ShowRamp(PoolMatch& match) {
    auto& ramp = *match.ui->ballRampUI;
    ramp.Init(*match.starter);
    ramp.Show();
    // Made at full size at once. The list of pointers below depends on it, since a vector that
    // grew could move its elements and leave the pointers behind.
    std::vector<CollisionEvent> pots(5);
    std::vector<CollisionEvent*> events;
    for (size_t i = 0; i < pots.size(); i++) {
        pots[i].type = CollisionEvent::Type::BallPotted;
        // Every third ball from 1: 1, 4, 7, 10 and 13. The match must have at least fourteen
        // balls.
        pots[i].ball1 = match.balls[i * 3 + 1];
        events.push_back(&pots[i]);
    }
    // The ramp gets five pots in a single call, as if they had fallen together. The events live
    // only until this function returns.
    ramp.OnCollision(events, {});
}

void ShowOpponent(PoolMatch& match) {
    auto& card = *match.ui->floatingPlayerDisplay;
    // Points into the list that PoolAIPlayers keeps, so the card shows the player without a copy.
    // The list needs at least two.
    card.ShowCareerPlayer(&PoolAIPlayers::instance()->careerPoolPlayers[1]);
    card.Show(nullptr, nullptr, match.ui->perspectiveCamera.Get(), false);
    // Set after Show, so that this place is the one that holds.
    card.SetWorldPosition({0.6f, 7.9f, -0.6f});
    card.ShowMessage(5, "Cannon pot!");
}

// In matches without boards.
void ShowOpponentInCorner(PoolMatch& match) {
    // Both boards go first, which makes the room for the avatar that comes next.
    match.ui->poolScoreBoard->SetActive(false);
    match.ui->poolVSScoreBoard->Hide();
    match.ui->inGameAvatar->Init("portrait-theo");
    match.ui->inGameAvatar->SetActive(true);
    match.ui->inGameAvatar->ShowMessage("I would try the long one.", 5);
    OverPocketNominationManager& pockets = *match.ui->overPocketNominationManager;
    using Manager = OverPocketNominationManager;
    // Sets the state of the choice directly, where CallPocket gets there by starting a turn.
    pockets.SetNominationTableUIActive(Manager::NominationState::IsNominating,
                                       pockets.GetOptions(Manager::PocketNominationType::SinglePocket),
                                       false);
}

void ShowSeats(PoolMatch& match) {
    match.ui->SetPerspectiveCamera({1.9f, 9.2f, 0.3f});
    // From its place the camera looks 3.1 back along x and 1.3 down, so the far side of the table
    // and what lies behind it come into view.
    match.ui->perspectiveCamera->GetTransform().LookAt({-1.2f, 7.9f, 0});
    for (const Ref<PoolPlayerBase>& player : match.players)
        player->Owner().SetActive(false); // they would turn it back
    match.ui->cueBallAnimation->Show(match.cueBall->GetTransform().Position(), {});
}

void ShowNumbers(PoolMatch& match) {
    StartTurnParams turn = match.GetActivePlayer()->turnParams;
    // Neither the break nor a cue ball in hand, so nothing of those turns lies over the numbers.
    turn.isFirstBreak = turn.canMoveCueBall = false;
    // The balls take the height of the cue ball, so they lie on the same cloth.
    const float y = match.cueBall->body().currentTransform.position.y;
    // Starts at 1, so ball 0 stays where it is. Ball 1 goes to x = -0.7 and z = 0.45, ball 5 to x
    // = 0.1 and z = -0.27.
    for (size_t i = 1; i < match.balls.size(); i++) { // here and there
        const auto place = static_cast<float>(i);
        match.balls[i]->body().currentTransform.position = {place * 0.2f - 0.9f, y,
                                                            std::sin(place * 2) * 0.5f};
    }
    // The turn starts once the balls lie in their new places, and the numbers are laid over them
    // after that.
    match.OnStateChangedStartTurn(turn);
    match.ui->ballsNumberOverlay->Show();
}

const RegisteredPicture call("match-called-pocket", [](Scene&) { ShowMatch(0, CallPocket); });
const RegisteredPicture called("match-chosen-pocket", [](Scene&) { ShowMatch(0, ChoosePocket); });
const RegisteredPicture pots("match-pots", [](Scene&) { ShowMatch(0, ShowPots); });
const RegisteredPicture ramp("match-ramp", [](Scene&) { ShowMatch(0, ShowRamp); });
const RegisteredPicture opponent("match-opponent", [](Scene&) { ShowMatch(0, ShowOpponent); });
const RegisteredPicture corner("match-opponent-corner", [](Scene&) { ShowMatch(0, ShowOpponentInCorner); });
const RegisteredPicture seats("match-seats", [](Scene&) { ShowMatch(2, ShowSeats); });
const RegisteredPicture numbers("match-numbers", [](Scene&) { ShowMatch(1, ShowNumbers); });

} // namespace
