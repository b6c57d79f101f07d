#include "modes/IntroGameType.h"

#include "career/PlayerCareerStages.h"
#include "engine/core/GameClock.h"
#include "engine/core/Scene.h"
#include "foundation/core/KoruFormat.h"
#include "play/GameRecord.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/FwdClicker.h"
#include "play/display/SnookerSounds.h"
#include "play/stages/IStage.h"
#include "play/stages/PoolChallenges.h"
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
    return Loc::Format(GameRecord::Of(challenge.rulesName).isSnooker()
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
    Start(DoPlayGame());
}

// Hanna, unless the challenge has a trainer or an opponent of its own.
MatchDisplay::TrainerWords IntroGameType::Speaker() const {
    const CareerOpponentPlayer* player =
        PlayerCareerStages::instance()->GetPlayer(challenge->playingAgainstPlayer);
    if (!player) return {};
    return {.speaker = challenge->useCoachDialog
                           ? player->fullName
                           : Loc::Format("You against {0}", player->fullName).ToString(),
            .portrait = player->avatarName};
}

// What it is about, and after the strikes what it takes.
MatchDisplay::TrainerWords IntroGameType::WordsBefore() const {
    const auto& stage = match->starter->gameParams->stageInterface;
    MatchDisplay::TrainerWords words = Speaker();
    words.title = stage ? stage->GetL10NStageName().ToString() : "";
    words.text = !challenge->introDescription.empty() ? L10N(challenge->introDescription).ToString()
                 : stage                              ? stage->L10NTagline().ToString()
                                                      : "";
    return words;
}

MatchDisplay::TrainerWords IntroGameType::WordsAfter() const {
    MatchDisplay::TrainerWords words = Speaker();
    const std::string explanation = challenge->L10NIntroExplanation().ToString();
    words.text =
        explanation + (explanation.empty() ? "" : "\n") + ObjectiveOf(*challenge).ToSentence().ToString();
    return words;
}

// Until the player has read it.
Routine IntroGameType::Tell(MatchDisplay::TrainerWords words) {
    isRead = false;
    const auto self = Ref<IntroGameType>(this);
    words.onTap = [self] {
        if (self) self->isRead = true;
    };
    words.onSkip = [self] {
        if (self && !self->match->gameDone) self->BeginChallenge();
    };
    trainer->Show(words);
    while (!isRead)
        co_await NextFrame{};
    trainer->Hide();
}

Routine IntroGameType::DoPlayGame() {
    if (!challenge->skipFirstPart) co_await Tell(WordsBefore());
    if (!challenge->tableStates.empty()) co_await ShowStrikes();
    if (!challenge->skipSecondPart) co_await Tell(WordsAfter());
    BeginChallenge();
}

// Nothing stands over the table but who plays there. A tap ends it with the last position.
Routine IntroGameType::ShowStrikes() {
    constexpr float timeToSee = 1.5f;
    const std::string speaker = challenge->useCoachDialog ? Speaker().speaker : "";
    trainer->Show(
        {.title = Loc::Format("Watch {0}", speaker.empty() ? "Hanna" : KoruFormat::FirstName(speaker))
                      .ToString()});
    isSkipped = false;
    match->ui->fwdClicker->Show({[self = Ref<IntroGameType>(this)] {
                                    if (self) self->isSkipped = true;
                                }},
                                {});
    const std::vector<EndOfTurnResult> strikes = RecordedStrikes();
    for (const EndOfTurnResult& strike : strikes) {
        if (isSkipped) break;
        co_await ShowStrike(strike);
        for (float time = 0; time < timeToSee && !isSkipped; time += GameClock::Current().Delta())
            co_await NextFrame{};
    }
    if (isSkipped) strikes.back().stateAtStart.SetState(*match);
    match->ui->fwdClicker->Hide();
    trainer->Hide();
}

Routine IntroGameType::ShowStrike(const EndOfTurnResult& strike) {
    strike.stateAtStart.SetState(*match);
    stroke.Begin(*match, 0, strike.hitParams);
    float time = 0;
    const auto showStroke = [&] { stroke.ShowAt(time += GameClock::Current().Delta()); };
    for (; time < stroke.secondsTillHit() && !isSkipped; co_await NextFrame{})
        showStroke();
    match->StartTurn(*match->GetPlayer(0), false, false, {});
    match->ui->sounds->CueHitBall(*match->cueBall);
    currentHit->turnNumber++;
    shotCamera.OnStart(*this);
    do {
        co_await NextFrame{};
        showStroke();
        shotCamera.Update();
    } while (match->IsAnyBallMoving() && !isSkipped);
    shotCamera.End();
    stroke.End();
}

void IntroGameType::OnPlayerHitBall(PoolPlayerBase&, const HitBallParams& hitParams) {
    match->ApplyForceToCue(hitParams);
}

void IntroGameType::OnCollision(KoruPhysics::Collision& collision) {
    match->ui->sounds->OnCollision(collision);
    shotCamera.OnCollision(collision);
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

void IntroGameType::BeginChallenge() {
    trainer->Hide();
    match->ui->fwdClicker->Hide();
    stroke.End();
    const std::shared_ptr<PoolGameParams> params = match->starter->gameParams;
    params->showRecordedStrikes = false;
    match->starter->StartGame(params);
}
