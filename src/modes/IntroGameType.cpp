#include "modes/IntroGameType.h"

#include "engine/core/Scene.h"
#include "play/ActionManager.h"
#include "play/IStage.h"
#include "play/PoolChallenges.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "rules/framework/MatchBalls.h"
#include "rules/framework/MatchStart.h"
#include "table/PoolBall.h"

#include <algorithm>

DESCRIBED(IntroGameType)

void IntroGameType::Init(PoolMatch& poolMatch, std::shared_ptr<Challenge> toShow) {
    PoolGameType::Init(poolMatch, toShow);
    challenge = std::move(toShow);
    actionManager = &Owner().Add<ActionManager>();
    currentHit->Init(*this);
}

void IntroGameType::SetUpGame(int) {
    match->CreatePlayer1(); // whose cue is seen
    MatchBalls::LayChallenge(*match, *challenge);
    match->ui->HideAllItems();
    match->ui->SetPlayerUIActive(false);
    match->ui->ShowStaticCamera();
    MatchStart::FillPauseMenu(*match);
    trainer.Set(GetScene().Find<MatchDisplay::TrainerPanel>());
}

void IntroGameType::PlayGame() {
    ShowWords();
    match->ReplayShots(*actionManager, RecordedStrikes());
}

void IntroGameType::ShowWords() {
    const auto& stage = match->starter->gameParams->stageInterface;
    const std::function<void()> play = [self = Ref<IntroGameType>(this)] {
        if (self && !self->match->gameDone) self->StopAnimationAndSetLastState();
    };
    const std::string said = challenge->L10NIntroExplanation().ToString();
    trainer->Show({.title = stage ? stage->GetL10NStageName().ToString() : "",
                   .text = said.empty() && stage ? stage->L10NTagline().ToString() : said,
                   .onTap = play,
                   .onSkip = play});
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
        strike.hitParams = {.cueBallPosition = match->cueBall->body().currentTransform.position,
                            .newVelocity = state.velocity,
                            .newAngularVelocity = state.angleVelocity,
                            .useIntegrateSym = true,
                            .symDeltaTime = 0.5f,
                            .integrateDeltaTime = 1.0f / 60,
                            .normPower = state.power,
                            .spin = {state.spin.x, state.spin.y, 0}};
    }
    return strikes;
}

void IntroGameType::OnFrame(float seconds) {
    constexpr float enough = 20;
    if ((secondsShown += seconds) > enough && !match->gameDone) StopAnimationAndSetLastState();
}

void IntroGameType::StopAnimationAndSetLastState() {
    trainer->Hide();
    actionManager->StopAllActions();
    const std::shared_ptr<PoolGameParams> params = match->starter->gameParams;
    params->showRecordedStrikes = false;
    match->starter->StartGame(params);
}
