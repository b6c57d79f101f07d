#include "modes/IntroGameType.h"

#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "play/IStage.h"
#include "play/PoolChallenges.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/FwdClicker.h"
#include "play/display/SnookerSounds.h"
#include "players/PoolChallengeBotPlayer.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(IntroGameType)

namespace {

L10NString ObjectiveOf(const Challenge& challenge) {
    using Type = ChallengeType;
    if (challenge.challengeType == Type::PotAllBalls)
        return L10N("pot all the balls to complete this challenge");
    if (challenge.challengeType == Type::PotAllReds)
        return L10N("pot all the red balls to complete this challenge");
    const int least = challenge.useMinScore ? challenge.minScore : challenge.minLeadScore().points;
    return Loc::Format(challenge.rulesName == RulesName::SnookerRules
                           ? Loc::StrPlural("make a break of {0} point to complete this challenge", least,
                                            "make a break of {0} points to complete this challenge")
                           : Loc::StrPlural("pot {0} ball to complete this challenge", least,
                                            "pot {0} balls to complete this challenge"),
                       least);
}

} // namespace

void IntroGameType::Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> toShow) {
    PoolGameType::Init(poolMatch, toShow);
    challenge = std::move(toShow);
    currentHit->Init(*this);
}

void IntroGameType::SetUpGame(int) {
    match->CreateChallengeBotPlayer();
    MatchBalls::LayChallenge(*match, *challenge);
    match->ui->HideAllItems();
    match->ui->SetPlayerUIActive(false);
    match->ui->ShowPerspectiveCamera();
    match->ui->ShowStaticCamera();
    MatchStart::FillPauseMenu(*match);
    trainer.Set(GetScene().Find<MatchDisplay::TrainerPanel>());
}

void IntroGameType::PlayGame() {
    StopRoutines();
    ShowWords();
    Start(DoPlayGame());
}

void IntroGameType::ShowWords() {
    isRead = false;
    const auto& stage = match->starter->gameParams->stageInterface;
    const std::string said = challenge->L10NIntroExplanation().ToString();
    const auto self = Ref<IntroGameType>(this);
    MatchDisplay::TrainerWords words{.title = stage ? stage->GetL10NStageName().ToString() : "",
                                     .text = said.empty() && stage ? stage->L10NTagline().ToString() : said};
    words.text += (words.text.empty() ? "" : "\n") + ObjectiveOf(*challenge).ToSentence().ToString();
    words.onTap = [self] {
        if (self) self->isRead = true;
    };
    words.onSkip = [self] {
        if (self && !self->match->gameDone) self->StopAnimationAndSetLastState();
    };
    trainer->Show(words);
}

// Nothing stands over the table while balls roll.
Routine IntroGameType::DoPlayGame() {
    constexpr float timeToRead = 5, timeToSee = 1.5f;
    const GameClock& clock = GameClock::Current();
    for (float time = 0; !isRead && time < timeToRead; time += clock.Delta())
        co_await NextFrame{};
    trainer->Hide();
    const auto self = Ref<IntroGameType>(this);
    match->ui->fwdClicker->Show({[self] {
                                    if (self && !self->match->gameDone) self->StopAnimationAndSetLastState();
                                }},
                                {});
    for (const EndOfTurnResult& strike : RecordedStrikes()) {
        strike.stateAtStart.SetState(*match);
        stroke.Begin(*match, 0, strike.hitParams);
        float time = 0;
        const auto showStroke = [&] { stroke.ShowAt(time += clock.Delta()); };
        for (; time < stroke.secondsTillHit(); co_await NextFrame{})
            showStroke();
        match->StartTurn(*match->GetPlayer(0), false, false, {});
        match->ui->sounds->CueHitBall(*match->cueBall);
        currentHit->turnNumber++;
        do {
            co_await NextFrame{};
            showStroke();
        } while (match->IsAnyBallMoving());
        stroke.End();
        co_await Seconds{timeToSee};
    }
    StopAnimationAndSetLastState();
}

void IntroGameType::OnCollision(KoruPhysics::Collision& collision) {
    match->ui->sounds->OnCollision(collision);
    MatchBalls::DropPotted(*match, collision);
}

// Each begins with its own balls; without any, with those that the one before has left at the start.
std::vector<EndOfTurnResult> IntroGameType::RecordedStrikes() {
    std::vector<EndOfTurnResult> strikes;
    for (const TableState& state : challenge->tableStates) {
        if (state.cueBall) MatchBalls::PutInGame(*match, *match->cueBall, state.cueBall->position);
        for (size_t i = 0; i < state.balls.size() && i + 1 < match->balls.size(); i++)
            MatchBalls::PutInGame(*match, *match->balls[i + 1], state.balls[i].position);
        EndOfTurnResult& strike = strikes.emplace_back();
        strike.stateAtStart.RecordStatesFromMatch(*match);
        strike.hitParams = PoolChallengeBotPlayer::StrikeOf(state, *match->cueBall);
    }
    return strikes;
}

void IntroGameType::StopAnimationAndSetLastState() {
    trainer->Hide();
    match->ui->fwdClicker->Hide();
    stroke.End();
    const std::shared_ptr<PoolGameParams> params = match->starter->gameParams;
    params->showRecordedStrikes = false;
    match->starter->StartGame(params);
}
