/*
 * Hands the recorded events of a shot to the screen, the sounds and the game type as the playback
 * clock passes them. SetTimeForPlayback is the way in: it gathers the events between two times in
 * `events`, moves the balls to the new time and plays each event. A frame with a pot goes on to
 * the player's pots, the trick shots and the sponsor's task, which read the same `events`.
 * Verdicts on the shot as a whole come from `outcome`, so a foul that playback has yet to reach
 * already counts.
 */
#include "base/Log.h"
#include "base/Random.h"
#include "boxes/Sponsorships.h"
#include "engine/text/Format.h"
#include "match/actions/DramaticHitSymulationAction.h"
#include "match/recording/TableSituationPreviewCreator.h"
#include "play/GameRecord.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/OverPocketDisplay.h"
#include "play/display/PoolScoreBoard.h"
#include "play/display/SnookerSounds.h"
#include "play/shots/ShotClassificationParametersDB.h"
#include "table/PoolBall.h"

#include <algorithm>
#include <iterator>

// What a player sees and hears of a shot: each event comes when playback passes it, once.

using Sound = MatchDisplay::SnookerSounds::HitObject;

// The share of balls still in play when the shot began, with one ball left out of the divisor: 11
// of 22 give 11/21, about 0.52. A full table comes out slightly above one. Taking at least 2
// before the subtraction keeps the divisor at one or more, even for an empty list.
static float PartInPlay(const HitInfo& hit) {
    const std::vector<BallState>& balls = hit.stateAtStart.state;
    const auto inPlay = std::ranges::count_if(balls, &BallState::isInGame);
    return static_cast<float>(inPlay) / static_cast<float>(std::max<size_t>(2, balls.size()) - 1);
}

void DramaticHitSymulationAction::SetTimeForPlayback(float previous, float now) {
    // This looks at the whole shot up to now, not just at this frame, so an escape seconds ago
    // still lifts the sound of a later pot.
    const bool isAfterEscape = std::ranges::any_of(
        currentHit->events, [=](const auto& event) { return event->isEscape && event->time < now; });
    events = currentHit->GetEventsBetweenTime(previous, now);
    // Listeners hear of every frame, also one without events, and before the balls are moved to
    // the new time.
    onCollisionEvents(events, outcome);
    previewCreator->SetVisualStateForTime(now);
    for (const CollisionEvent* event : events)
        PlayEvent(*event, isAfterEscape);
    const bool isAnyPot = std::ranges::any_of(
        events, [](const CollisionEvent* event) { return event->type == CollisionEvent::Type::BallPotted; });
    if (!isAnyPot) return;
    UpdatePlayerPots();
    CheckForTrickshots();
}

void DramaticHitSymulationAction::PlayEvent(const CollisionEvent& event, bool isAfterEscape) {
    // The recording noted these balls when it simulated the touch. The change waits until playback
    // gets there.
    for (const Ref<PoolBall>& ball : event.frozenRemoved)
        ball->ChangeType(ball->myType, true);
    const bool isPot = event.type == CollisionEvent::Type::BallPotted;
    if (isPot && !event.isFoul) gameType->OnLegalBallPot(*event.pot);
    if (isPot) ShowPotOnBoard(event);
    MatchDisplay::SnookerSounds& sounds = *match->ui->sounds;
    sounds.OnCollision(event.collision);
    director.OnCollision(event.collision);
    effects.OnEvent(event);

    // The order below decides which judging sound is heard, one at most. A foul comes first, even
    // for a ball that was not on. A ball that was not on is otherwise silent, and an escape goes
    // before a pot.
    if (!canUseSounds) return;
    if (event.isFoul) return sounds.PlaySoundType(Sound::Bad, 1);
    if (!IsBallOkToPot(event.ball1.Get())) return;
    if (event.isEscape && canPlayEscapeSounds) return sounds.PlaySoundType(Sound::Bad, 1);
    if (!isPot) return;
    if (const PoolGameParams& params = *match->starter->gameParams;
        params.matchRules == PoolGameParams::GameRules::Challenge && GameRecord::Of(params).isSnooker())
        return sounds.OnBallPottedSound(event, *currentHit, PartInPlay(*currentHit));
    const float chance = Chance::Looks().Range(0.0f, 0.5f);
    // With a start intensity of 0.5 and a chance of 0.2, a pot sounds at 0.7, or at 0.95 after an
    // escape.
    sounds.PlaySoundType(Sound::Good, startSoundIntensity + chance + (isAfterEscape ? 0.25f : 0));
}

void DramaticHitSymulationAction::ShowPotOnBoard(const CollisionEvent& event) {
    onTheTable.clear();
    std::ranges::copy_if(match->balls, std::back_inserter(onTheTable),
                         [](const Ref<PoolBall>& ball) { return ball->inGame; });
    match->ui->poolScoreBoard->UpdatePottedBallsDisplay(onTheTable, *event.ball1, event.pot);
}

bool DramaticHitSymulationAction::IsBallOkToPot(const PoolBall* ball) const {
    if (!ball) return false;
    // Under this rule the kind of ball decides alone, and the list of available balls is not
    // asked.
    if (GameRecord::Of(*match->starter->gameParams).on == GameRecord::On::Lowest)
        return IsPoolType(ball->myType);
    return std::ranges::any_of(availableBalls, [=](const Ref<PoolBall>& each) { return each == ball; });
}

void DramaticHitSymulationAction::UpdatePlayerPots() {
    // One foul anywhere in the shot keeps all its pots off the player's list.
    if (outcome.isFoul || !currentHit->playerThatHit) return;
    PoolPlayerBase& striker = *currentHit->playerThatHit;
    for (const CollisionEvent* event : events) {
        if (event->type != CollisionEvent::Type::BallPotted) continue;
        striker.pottedBalls.push_back(event->ball1);
        Log::Info(Text::Format("Player +{0}potted {1}({2})", striker.isHumanPlayer() ? "Human" : "Other",
                               EnumText(event->ball1->myType), striker.pottedBalls.size()));
    }
}

// The classifiers judge the whole shot, and each kind they find is paired with each pot of this
// frame: two pots and three kinds make six results. The game type gets the list after a foul too,
// and also when it is empty. The sponsor's count comes first.
void DramaticHitSymulationAction::CheckForTrickshots() {
    ShotClassifierParameters parameters{ShotClassificationParametersDB::instance()->defaultParams, outcome,
                                        currentHit, previewCreator,
                                        match->starter->selectedTableConfig.get()};
    if (outcome.isFoul) Log::Info("TRICKSHOT:is foul at presim");
    std::vector<ShotClassifierResult> kinds;
    for (const auto& classifier : ShotClassifierFactory::allClassifiers())
        if (const ShotClassifierResult result = classifier->IsClassified(parameters); result.isClassified)
            kinds.push_back(result);
    std::vector<TrickShotResult> results;
    for (const CollisionEvent* event : events)
        if (event->type == CollisionEvent::Type::BallPotted)
            for (const ShotClassifierResult& kind : kinds)
                results.push_back({event, kind});
    CountForSponsor(results);
    gameType->OnTrickshot(results);
}

// The sponsor of the player's cue may have asked for such pots.
void DramaticHitSymulationAction::CountForSponsor(const std::vector<TrickShotResult>& results) {
    const std::shared_ptr<SponsorshipTask>& task = match->starter->gameParams->currentTask;
    const PoolPlayerBase* striker = currentHit->playerThatHit.Get();
    if (!task || task->isCompleted() || outcome.isFoul || !striker || !striker->isHumanPlayer()) return;
    if (task->type() == SponsorshipTask::Type::Win) return ShowWinForSponsor(*task);
    if (task->type() != SponsorshipTask::Type::Trickshot) return;
    for (const TrickShotResult& result : results) {
        // Completion is asked anew in each round, because the call below can finish the task. If
        // one trick shot is lacking and two results come, the second is passed over.
        if (result.res.type != ClassifierType::Trickshot || task->isCompleted()) continue;
        task->OnTrickshot();
        MatchDisplay::OverPocketDisplay& display = DisplayOver(*result.evnt);
        const std::string name = task->shortDescription().ToString();
        if (task->isCompleted())
            display.ShowTaskCompleted(name);
        else
            display.ShowTaskProgressed(name, task->countAchieved(), task->count());
    }
}

// It is paid when the match ends.
void DramaticHitSymulationAction::ShowWinForSponsor(const SponsorshipTask& task) {
    if (!outcome.IsWonBy(currentHit->playerThatHit->playerTag)) return;
    const CollisionEvent* last = nullptr; // the pot that wins
    // The loop leaves the final pot of the list in `last`, or null when there was none, and then
    // nothing is shown.
    for (const CollisionEvent* pot : outcome.hitInfo->GetEventsOfType(CollisionEvent::Type::BallPotted, true))
        last = pot;
    for (const CollisionEvent* event : events)
        if (last && event->type == CollisionEvent::Type::BallPotted && event->ball1 == last->ball1)
            DisplayOver(*event).ShowTaskCompleted(task.shortDescription().ToString());
}

// The display is already showing when it is returned, so the caller only has to add the text.
MatchDisplay::OverPocketDisplay& DramaticHitSymulationAction::DisplayOver(const CollisionEvent& pot) {
    const Vector3 pocket = pot.pot->currentTransform.position;
    MatchDisplay::OverPocketDisplay& display = match->ui->overPocketDisplay->GetDisplayForPocket(pocket);
    display.Show(pocket, match->ui->perspectiveCamera.Get());
    return display;
}
