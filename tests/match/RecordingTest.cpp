#include "base/Base64.h"
#include "base/Random.h"
#include "engine/render/Camera.h"
#include "match/TestFrame.h"
#include "match/recording/RecordedAim.h"
#include "match/recording/RecordedShots.h"
#include "play/ActionManager.h"
#include "play/PoolMatchUI.h"
#include "play/display/RewindRequest.h"
#include "rules/framework/MatchBalls.h"

#include <gtest/gtest.h>

#include <cstring>

namespace {

using KoruMatchRec::RecMatch;
using KoruMatchRec::RecPlayerTurn;

// Eight balls near one corner, struck hard: several drop.
std::vector<LaidBall> CloseToCorner() {
    using Type = PoolBallType;
    std::vector<LaidBall> balls{{Type::CueBall, {0, 0, 0}}};
    for (int i = 0; i < 8; i++)
        balls.push_back(
            {static_cast<Type>(static_cast<int>(Type::PoolBall1) + i),
             {0.75f + 0.061f * static_cast<float>(i % 3), 0, 0.3f + 0.061f * static_cast<float>(i / 3)}});
    return balls;
}

// To the last bit.
bool IsSame(const std::vector<KoruPhysics::Transform>& one,
            const std::vector<KoruPhysics::Transform>& other) {
    return one.size() == other.size() &&
           std::memcmp(one.data(), other.data(), one.size() * sizeof one[0]) == 0;
}

// One strike, written down.
struct RecordedFrame {
    TestFrame frame;
    std::shared_ptr<RecMatch> recorder = std::make_shared<RecMatch>();

    explicit RecordedFrame(std::vector<LaidBall> rack = CloseToCorner(), Vector3 velocity = {7, 0, 3},
                           Vector3 spin = {0, 40, -60}) {
        TestGameType::rack = std::move(rack);
        auto params = std::make_shared<PoolGameParams>();
        params->matchRules = PoolGameParams::GameRules::Sandbox;
        params->matchRecorder = recorder;
        frame.starter.StartGame(params);
        HitBallParams hit;
        hit.newVelocity = velocity;
        hit.newAngularVelocity = spin;
        frame.Active().Strike(hit);
        EXPECT_TRUE(frame.PlayShot(60));
    }
};

Vector3 Of(const ProtoModels::Snooker::InternalVector3& vector) { return {vector.x, vector.y, vector.z}; }

TEST(Recording, HoldsAllThatTheShotNeedsToEndTheSameElsewhere) {
    EXPECT_EQ(RecMatch{}.ToBase64(), "CgAdCtcjPUgB"); // as others write an empty one
    std::string written;
    std::vector<KoruPhysics::Transform> atRest;
    {
        RecordedFrame played;
        written = played.recorder->ToBase64();
        atRest = played.frame.Board();
    }
    const auto read = RecMatch::FromBase64(written);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->ToBase64(), written);
    const RecPlayerTurn& turn = *read->record->playerBreaks[0]->playerTurns[0];

    TestFrame other;
    std::vector<LaidBall> rack;
    for (const auto& ball : read->record->tableConfig->ballsOnTable) {
        const auto& place =
            *turn.startState->ballStates[static_cast<size_t>(ball->index)]->transform->position;
        rack.push_back({static_cast<PoolBallType>(ball->ballType), Of(place)});
    }
    other.Start(PoolGameParams::GameRules::Sandbox, rack);
    HitBallParams again;
    again.newVelocity = Of(*turn.hitBallParams->cueMotion->velocity);
    again.newAngularVelocity = Of(*turn.hitBallParams->cueMotion->angularVelocity);
    other.Active().Strike(again);
    ASSERT_TRUE(other.PlayShot(30));
    EXPECT_TRUE(IsSame(other.Board(), atRest));
}

// On its way to a server, say, when the player begins again.
TEST(Recording, OfTheMatchBeforeStaysAsItWas) {
    RecordedFrame played;
    const RecMatch sent = *played.recorder;
    const std::string before = sent.ToBase64();
    played.frame.starter.RestartGame();
    EXPECT_EQ(sent.ToBase64(), before);
    const auto turn = played.recorder->GetLastTurn();
    EXPECT_FALSE(turn && turn->hitBallParams);
}

// Whoever closes the lid, or puts the game aside, doesn't aim meanwhile.
TEST(Recording, CountsAsAimWhatWasSeenOfIt) {
    RecordedFrame played;
    PoolMatch& match = *played.frame.starter.match;
    played.recorder->OnPlayerStartTurn(*match.GetPlayer(0), match, {});
    played.frame.Frames(60 * 3);
    played.frame.time.Sleep(8 * 3600);
    played.frame.Frames(60 * 2);
    played.frame.app.SetPaused(true);
    played.frame.time.Advance(3600);
    played.frame.app.SetPaused(false);
    played.frame.Frame();
    played.recorder->OnPlayerHitBall(match, {});
    EXPECT_NEAR(KoruMatchRec::ShotsOf(*played.recorder->record).back().aimSeconds, 5, 0.1);
}

TEST(Recording, KnowsTheBallsThatCameWithANewRack) {
    RecordedFrame played;
    PoolMatch& match = *played.frame.starter.match;
    const size_t before = match.balls.size();
    MatchBalls::Add(match, PoolBallType::PoolBall15, {});
    played.recorder->OnPlayerStartTurn(*match.GetPlayer(0), match, {});
    const auto read = RecMatch::FromBase64(played.recorder->ToBase64());
    ASSERT_TRUE(read);
    const RecPlayerTurn& first = *read->record->playerBreaks[0]->playerTurns[0];
    ASSERT_EQ(first.startState->ballStates.size(), before + 1);
    EXPECT_FALSE(first.startState->ballStates[before]->isInGame);
}

TEST(Recording, FromElsewhereIsPlayableOrRefused) {
    const Bytes whole = *FromBase64(RecordedFrame().recorder->ToBase64());
    Random random(7);
    int refused = 0;
    for (int i = 0; i < 4000; i++) {
        Bytes damaged = whole;
        for (int hits = 0; hits < 3; hits++)
            damaged[static_cast<size_t>(random.Range(0, static_cast<int>(whole.size())))] =
                static_cast<uint8_t>(random.Range(0, 256));
        refused += !RecMatch::FromBase64(ToBase64(damaged));
    }
    EXPECT_GT(refused, 1000);
    EXPECT_FALSE(RecMatch::FromBase64(""));
    EXPECT_FALSE(RecMatch::FromBase64(RecMatch{}.ToBase64())); // nothing to show
}

TEST(Recording, ListsWhatIsWorthWatching) {
    RecMatch::Record record;
    const auto add = [](KoruMatchRec::RecPlayerBreak& visit, float start, std::optional<float> hit,
                        int potted) {
        RecPlayerTurn& turn = visit.playerTurns.AddNew();
        turn.startTurnTime = start;
        turn.endTurnReason = static_cast<int32_t>(TurnFinishReason::ShotComplete);
        turn.ballCount = potted;
        if (!hit) return;
        turn.hitBallParams = std::make_shared<RecMatch::Record::HitBallParams>();
        turn.hitBallParams->hitBallTime = *hit;
    };
    KoruMatchRec::RecPlayerBreak& own = record.playerBreaks.AddNew();
    add(own, 0, 3, 0);
    add(own, 10, {}, 0); // timed out
    add(own, 20, 24, 0);
    add(own, 30, 35, 1);
    add(own, 40, 42, 0);
    add(own, 50, 57, 0);
    const auto alone = KoruMatchRec::ShotsOf(record);
    ASSERT_EQ(alone.size(), 2u); // the pot, and what came after the last one
    EXPECT_EQ(alone[0].aimSeconds, 3 + 4 + 5);
    EXPECT_EQ(alone[1].aimSeconds, 2);

    record.playerBreaks.AddNew().activePlayer = 1;
    add(*record.playerBreaks.back(), 60, 61, 0);
    const auto both = KoruMatchRec::ShotsOf(record);
    ASSERT_EQ(both.size(), 6u);
    EXPECT_EQ(both.back().seat, 1);
}

// The aim between two samples.
TEST(Recording, AimGoesOverEvenlyUnlessItStoodStill) {
    RecordList<RecMatch::Record::ChangeAimAction> aims;
    for (int i = 0; i < 6; i++)
        aims.AddNew() = {.timeOfAction = static_cast<float>(i),
                         .didNotChange = i == 2,
                         .aimAngle = static_cast<float>(10 * i)};
    struct Case {
        float time, angle;
    };
    for (const Case& c :
         {Case{-1, 0}, {0, 0}, {0.5f, 5}, {1.25f, 12.5f}, {2.9f, 20}, {3.5f, 35}, {4.5f, 40}, {9, 50}})
        EXPECT_FLOAT_EQ(GetParams(KoruMatchRec::FindAction(aims, c.time)), c.angle) << c.time;
    aims.Elements().clear();
    EXPECT_EQ(GetParams(KoruMatchRec::FindAction(aims, 1)), 0);
}

// The list's view of the whole table must not hold on to a camera that goes to the pocket.
TEST(Recording, ShowsPotsWhereTheyDrop) {
    constexpr Vector3 way{1.85f, 0, 0.73f}; // from the ball to the far corner
    RecordedFrame played({{PoolBallType::CueBall, Vector3{-0.6f, 0, -0.12f} - 0.2f * way},
                          {PoolBallType::PoolBall3, {-0.6f, 0, -0.12f}}},
                         1.6f * way, {});
    played.frame.starter.StartGame(RecMatch::ReplayParams(played.recorder));
    PoolMatch& match = played.frame.Match();
    const auto& queue = *match.gameType->Get<ActionManager>();
    for (int frame = 0; frame < 60 * 60; frame++) {
        played.frame.Frame();
        const HitInfo::Events& pots =
            match.gameType->currentHit->GetEventsOfType(CollisionEvent::Type::BallPotted, true);
        if (pots.empty() || queue.cuedActions().empty()) continue;
        const auto& shot = dynamic_cast<DramaticHitSymulationAction&>(*queue.cuedActions().front());
        if (shot.symTime < pots.front()->time) continue;
        const Vector3 at =
            match.ui->perspectiveCamera->WorldToViewport(pots.front()->pot->currentTransform.position);
        EXPECT_TRUE(at.z > 0 && std::abs(at.x - 0.5f) < 0.4f && std::abs(at.y - 0.5f) < 0.4f)
            << at.x << ", " << at.y;
        return;
    }
    FAIL() << "nothing was potted";
}

class OfferSeen : public Component, public MatchDisplay::RewindRequest {
public:
    FIELDS(OfferSeen, Component)
    Completion<MatchDisplay::RewindAnswer> answer;
    void Show(const MatchDisplay::RewindOffer&, Completion<MatchDisplay::RewindAnswer> onAnswer) override {
        answer = std::move(onAnswer);
    }
    void Hide() override { answer.Clear(); }
};

TEST(Rewind, ShowsTheShotAgainAndLeavesTheTableAsItWas) {
    using MatchDisplay::RewindAnswer;
    TestFrame frame;
    frame.Start(PoolGameParams::GameRules::Sandbox, CloseToCorner());
    HitBallParams hit;
    hit.newVelocity = {7, 0, 3};
    frame.Active().Strike(hit);
    ASSERT_TRUE(frame.PlayShot(60));
    frame.Frames(3);
    const auto board = frame.Board();
    auto& widget = frame.GetScene().Make("Offer").Add<OfferSeen>();
    frame.Match().ui->rewindRequest.Set(&widget);
    ActionManager& queue = *frame.Game<SandboxGameType>().actions;

    for (const RewindAnswer given : {RewindAnswer::Decline, RewindAnswer::TakeBack}) {
        std::optional<RewindAnswer> told;
        frame.Match().OfferRewind(queue, {}, {[&](RewindAnswer answer) { told = answer; }});
        frame.Frames(90);
        EXPECT_FALSE(IsSame(frame.Board(), board)); // balls are shown rolling
        EXPECT_FALSE(told);
        widget.answer(given);
        frame.Frames(61); // no rewind takes longer than a second
        EXPECT_EQ(told, given);
        EXPECT_TRUE(IsSame(frame.Board(), board));
        EXPECT_FALSE(frame.Match().dontUpdateBodies);
    }
    frame.Match().OfferRewind(queue, {}, {[](RewindAnswer) { FAIL(); }});
    frame.Frames(90);
    queue.StopAllActions(); // the match is left
    EXPECT_FALSE(widget.answer);
    EXPECT_TRUE(IsSame(frame.Board(), board));
}

} // namespace

DESCRIBED(OfferSeen)
