/*
 * Checks which sound the table plays, when, and how loud it is. Some tests read the list of
 * started clips, others mix the sounds into samples and measure them in decibels, so both the
 * choice and the result are covered. Table sounds go from a pair of objects and a speed to a
 * config and from there to a clip, while news such as fouls is gathered and comes out with the
 * next frame. The list of heard clips grows until it is cleared, so tests clear it before they
 * count.
 */
#include "base/Vector3Ex.h"
#include "cues/PoolCueConfig.h"
#include "engine/render/Camera.h"
#include "play/TestMatch.h"
#include "sounds/Wave.h"
#include "table/sound/SnookerSounds.h"
#include "ui/tools/UISounds.h"

#include <gmock/gmock.h>
#include <set>

using HitObject = SnookerSounds::HitObject;

// As the ear takes it, in decibels.
double LoudnessOf(const std::vector<float>& stereo) {
    // The samples alternate left and right, so the length must be even. The two sides are averaged
    // into one: 0.2 and 0.4 count as 0.3.
    Wave wave;
    for (size_t i = 0; i < stereo.size(); i += 2)
        wave.samples.push_back((stereo[i] + stereo[i + 1]) / 2);
    return wave.Loudness();
}

struct SoundsTest : testing::Test {
    TestTable table;
    SnookerSounds& sounds = *table.scene.GetBelow<SnookerSounds>();

    void SetUp() override { table.Frame(); }

    // Gives the clip names in the order they started, each followed by a space, and empties the
    // list, so the next call tells only what is new.
    std::string Heard() {
        std::string clips;
        for (const StartedSound& sound : table.heard)
            (clips += sound.clip) += ' ';
        table.heard.clear();
        return clips;
    }
};

TEST_F(SoundsTest, SpeedAndPairChooseTheSound) {
    const auto config = [](HitObject a, HitObject b, FloatRange speeds, bool isRelative = false) {
        SnookerSounds::SoundConfig c;
        c.hitObject1 = a, c.hitObject2 = b, c.vRange = speeds, c.isRelativeToCueStrength = isRelative;
        return c;
    };
    const float fastest = PoolCueConfig::instance()->MaxSpeed();
    // The first two ranges overlap and the third lies apart. 3.5 fits both and the earlier wins;
    // 10 fits none and takes the nearest, as 12 is 2 away and 5 is 5 away. Cue ranges are shares
    // of the fastest shot, so 0.4 * fastest falls into 0 to 0.5. The configs name the pool ball
    // second and the calls name it first, so the order within a pair must not matter.
    sounds.soundConfigs = {config(HitObject::Cushion, HitObject::PoolBall, {2, 4}),
                           config(HitObject::Cushion, HitObject::PoolBall, {3, 5}),
                           config(HitObject::Cushion, HitObject::PoolBall, {12, 20}),
                           config(HitObject::Cue, HitObject::PoolBall, {0, 0.5f}, true),
                           config(HitObject::Cue, HitObject::PoolBall, {0.5f, 1}, true)};
    struct Case {
        float speed;
        HitObject other;
        int chosen; // -1: none
    };
    for (const Case& c : {Case{3.5f, HitObject::Cushion, 0},
                          {4.5f, HitObject::Cushion, 1},
                          {10, HitObject::Cushion, 2},
                          {0, HitObject::Cushion, 0},
                          {0.4f * fastest, HitObject::Cue, 3},
                          {0.6f * fastest, HitObject::Cue, 4},
                          {1, HitObject::Pocket, -1}}) {
        const auto* chosen = sounds.GetSoundConfig(c.speed, HitObject::PoolBall, c.other);
        EXPECT_EQ(chosen, c.chosen < 0 ? nullptr : &sounds.soundConfigs[c.chosen]) << c.speed;
    }
}

// Plays a shot in frames, as the player hears it from behind the cue ball. With LISTEN=FOLDER in the
// environment it also leaves a WAV file there.
struct HeardShot {
    // Filled by the audio while frames run, as left and right in turn at 48000 a second; the peak
    // and the loudness are taken from it afterwards.
    std::vector<float> samples;
    std::string clips;
    float peak = 0;

    HeardShot(TestTable& table, const std::string& name, PoolBall& white, Vector3 velocity) {
        SceneObject& ears = table.GetScene().Make("Ears");
        ears.transform.SetPose({-1.9f, 8.5f, 0}, Quaternion::Euler(20, 90, 0));
        ears.Add<Camera>();
        SnookerSounds& sounds = *table.scene.GetBelow<SnookerSounds>();
        table.Frame();
        // Whatever sounded before the shot is dropped, and recording begins only now, so clips and
        // samples tell of the same span.
        table.heard.clear();
        table.audio.recording = &samples;
        KoruPhysics::PhysicsWorld& world = table.world.world;
        world.onCollision.Add<&SnookerSounds::OnCollision>(sounds);
        table.Strike(white, velocity);
        // Strike only sets the ball in motion, so the cue's own sound has to be asked for. It
        // comes after the strike, when the ball already has its speed.
        sounds.CueHitBall(white);
        // At least 120 frames, or 2 seconds, so that sounds can ring out after the balls rest, and
        // at most 1200, or 20 seconds, should they not come to rest.
        for (int frame = 0; frame < 1200 && (table.IsMoving() || frame < 120); frame++) {
            // One physics step to each frame keeps a collision's sound in the frame in which it
            // happens.
            world.Step(1.0f / 60, 1.0f / 60, 0);
            table.Frame();
        }
        // The table outlives this shot. The break test plays five on the same one, and a
        // subscription left behind would still be there for the next.
        world.onCollision.Remove<&SnookerSounds::OnCollision>(sounds);
        for (const float sample : samples)
            peak = std::max(peak, std::abs(sample));
        for (const StartedSound& sound : table.heard)
            (clips += sound.clip) += ' ';
        if (const char* folder = std::getenv("LISTEN"))
            Files::WriteAtomically(Files::Path(folder) / (name + ".wav"),
                                   Sound(name, 48000, 2, samples).Encode());
    }
};

TEST_F(SoundsTest, AShotIsHeardAsItHappens) {
    using testing::ContainsRegex;
    const Vector3 from{0.5f, 0, 0};
    const Vector3 pocket = table.table().GetClosestPocket({2, 0, 1})->GetOpeningPos(0.0286f);
    const Vector3 way = Vector3Ex::OnGround(pocket - from).Normalized();
    PoolBall& white = table.Lay(PoolBallType::CueBall, from);
    // On the line from the cue ball to the pocket's opening, which makes the pot dead straight.
    table.Lay(PoolBallType::PoolBall1, from + way * 0.4f);
    const HeardShot pot(table, "pot", white, way * 1.4f);
    // The single dots stand for whichever variant was drawn. Other sounds may come between the
    // first contact and the pocket, but the return has to follow the pocket.
    EXPECT_THAT(pot.clips, ContainsRegex("^cue-medium-. ball-soft-. .*pocket-.*return-. "));
    EXPECT_NEAR(LoudnessOf(pot.samples), -25, 3);
}

// The softest only nudges the pack, and many balls touch at once.
TEST_F(SoundsTest, TheHarderTheBreakTheLouderButNeverTooLoud) {
    PoolBall& white = table.Lay(PoolBallType::CueBall, {});
    const float radius = white.radius();
    // Five rows make fifteen balls, with types counted up from PoolBall1. Row 2 lies 3.46 radii
    // behind the foot spot with its balls at about -2, 0 and 2 radii across; the factor 1.001
    // leaves a hair's breadth between neighbours, so that they do not overlap.
    for (int row = 0, type = 0; row < 5; row++)
        for (int i = 0; i <= row; i++, type++)
            table.Lay(static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + type),
                      table.config().footSpot() +
                          Vector3{row * radius * 1.7321f, 0, (2 * i - row) * radius * 1.001f});
    // Taken before the first shot, to rebuild the same pack for each speed. The list includes the
    // cue ball, which is then moved to its own place.
    std::vector<Vector3> places;
    for (const auto& ball : table.balls)
        places.push_back(ball->GetTransform().Position());
    double softer = -32;
    for (const float speed : {0.9f, 1.5f, 2.5f, 4.0f, 8.5f}) {
        for (size_t i = 0; i < table.balls.size(); i++)
            table.PutBack(*table.balls[i], places[i]);
        table.PutBack(white, {-0.7f, 0, 0.02f});
        const HeardShot shot(table, "break-" + std::to_string(speed), white, {speed, 0, 0});
        // The leading space means that the break sound may not be the first clip, since the cue is
        // heard before it. Of the five speeds only 0.9 must go without it.
        EXPECT_EQ(shot.clips.find(" break-") != std::string::npos, speed > 1) << speed; // the whole pack
        // Samples at 1 or beyond would be cut off in the output.
        EXPECT_LT(shot.peak, 1);
        const double loudness = LoudnessOf(shot.samples);
        // Each speed must be more than a decibel louder than the one before; the first only has to
        // beat -31.
        EXPECT_GT(loudness, softer + 1) << speed;
        softer = loudness;
    }
}

TEST_F(SoundsTest, NoTwoHitsInARowAreAlike) {
    std::string last;
    for (int i = 0; i < 20; i++) {
        // The same pair and speed give the same config, so the difference must come from the
        // choice of clip within it.
        sounds.PlaySound({}, sounds.GetSoundConfig(2, HitObject::PoolBall, HitObject::PoolBall), 2);
        ASSERT_EQ(table.heard.size(), 1);
        EXPECT_NE(table.heard[0].clip, last);
        last = table.heard[0].clip;
        table.heard.clear();
    }
}

// The opponent's foul and the turn that it gives are both news; the same turn told twice is one.
TEST_F(SoundsTest, NewsOfOneMomentIsHeardInTurnAndOnce) {
    // Five pieces of news become three sounds: the greater applause replaces the lesser, and the
    // repeated turn is told once. Nothing is expected before the frame, which is when the news is
    // sorted out.
    for (const HitObject news :
         {HitObject::Foul, HitObject::Good, HitObject::ChangeTurn, HitObject::Great, HitObject::ChangeTurn})
        sounds.PlaySoundType(news, 1);
    table.Frame();
    ASSERT_EQ(table.heard.size(), 3);
    EXPECT_EQ(table.heard[0].clip, "foul");
    EXPECT_TRUE(table.heard[1].clip.starts_with("applause-great"));
    EXPECT_EQ(table.heard[1].delay, 0);
    EXPECT_EQ(table.heard[2].clip, "turn");
    EXPECT_GT(table.heard[2].delay, 0.3f); // when the foul has been understood
}

TEST_F(SoundsTest, EachOfTheLastSecondsTicksOnce) {
    constexpr float turn = 7;
    // The calls pass the time left after and before a sixtieth of a second, so a tick belongs to
    // the step that crosses a whole second. The loop runs one second past the end to show that the
    // timeout is not repeated; the sixth second is silent.
    for (float spent = 0; spent < turn + 1; spent += 1.0f / 60) {
        sounds.TellTimeRemaining(turn - (spent + 1.0f / 60), turn - spent);
        table.Frame();
    }
    EXPECT_EQ(Heard(), "clock-5 clock-4 clock-3 clock-2 clock-1 timeout ");
}

// All that there is, as the game plays it, measured as the ear hears it. A phone lies on the table and a
// player must hear the softest touch of a ball, yet nothing may be louder than what he came for.
TEST_F(SoundsTest, NothingIsLouderThanAPotNorSofterThanATick) {
    const auto measured = [&](const auto& play) {
        // Four seconds of two channels are 384000 samples, while Mix counts in pairs, hence the
        // half. Mixing directly, without frames, measures just what play started and what may
        // still be sounding.
        std::vector<float> both(2 * 4 * 48000);
        play();
        table.audio.mixer.Mix(both.data(), static_cast<int>(both.size() / 2));
        return LoudnessOf(both);
    };
    const auto at = [&](HitObject a, HitObject b, float speed) {
        return measured([&] { sounds.PlaySound({}, sounds.GetSoundConfig(speed, a, b), speed); });
    };
    const auto inScreens = [&](const std::string& name) {
        table.Frame(); // the same twice in one moment is heard once
        return measured([&] { UISounds::Play(name); });
    };
    // The yardsticks for everything below: an ordinary pot, a hard one, and the tick of the
    // screens as the lower bound.
    const double pot = at(HitObject::PoolBall, HitObject::Pocket, 2),
                 hardPot = at(HitObject::PoolBall, HitObject::Pocket, 9), tick = inScreens("tick");

    std::set<std::string> ofTheTable;
    for (const SnookerSounds::SoundConfig& config : sounds.soundConfigs) {
        for (const auto& clip : config.clips)
            ofTheTable.insert(clip->name);
        // A config may have no clips, and the name below is taken from the first.
        if (config.clips.empty()) continue;
        // Loudness may change with speed, so both ends of the range are measured.
        for (const float speed : {config.vRange.min, config.vRange.max}) {
            const double loudness = measured([&] { sounds.PlaySound({}, &config, speed); });
            const std::string name = config.clips[0]->name + " at " + std::to_string(speed);
            EXPECT_GT(loudness, tick - 1.5) << name;
            // Touches may come up to a decibel above a hard pot; other table sounds must stay 4
            // below an ordinary one.
            EXPECT_LT(loudness, config.IsTouch() ? hardPot + 1 : pot - 4) << name;
        }
    }
    for (const auto& file : std::filesystem::directory_iterator(Application::AssetPath("sounds"))) {
        const std::string name = file.path().stem();
        // Already measured above, with their configs and speeds. The rest are played as they are.
        if (ofTheTable.contains(name)) continue;
        const auto sound = Sound::Load(name);
        // Two channels mark a background sound here, which must stay 20 decibels below the pot
        // instead of 4.
        const bool isAir = sound->channels == 2;
        const double loudness = measured([&] { table.audio.mixer.Play(sound, {}); });
        EXPECT_LT(loudness, pot - (isAir ? 20 : 4)) << name;
    }
}

// Straight and short nobody claps; the longer and thinner the pot, the warmer they do.
TEST_F(SoundsTest, GuestsKnowAGoodPot) {
    // The match is put together by hand around the balls already laid, with just the parts set
    // that are assigned here.
    TestMatch& match = table.GetScene().Make("Match").Add<TestMatch>();
    PoolGameType& game = table.GetScene().Make("Game").Add<PoolGameType>();
    match.starter = &table.starter;
    match.world = &table.world.world;
    game.match = &match;
    PoolBall& white = table.Lay(PoolBallType::CueBall, {});
    PoolBall& ball = table.Lay(PoolBallType::PoolBall1, {1, 0, 0});
    match.balls = table.balls;
    match.cueBall = &white;

    KoruPhysics::PhysicsBody pocket; // the corner at +x+z
    pocket.currentTransform.position = table.table().GetClosestPocket({2, 0, 1})->GetTransform().Position();
    struct Case {
        Vector3 ball;
        float cut;  // degrees between the ball's way and the cue ball's
        float away; // of the cue ball, in metres
        const char* heard;
    };
    // The expected text is compared with the first 14 letters only, which is as long as both
    // applause names here; the variant behind them is ignored. At equal distance, 30 degrees stay
    // silent and 40 earn polite applause.
    for (const Case& c : {Case{{1, 0, 0.3f}, 0, 0.3f, ""},
                          {{0.2f, 0, 0}, 30, 0.6f, ""},
                          {{0.2f, 0, 0}, 40, 0.6f, "applause-polit"},
                          {{-0.6f, 0, -0.3f}, 60, 0.5f, "applause-great"}}) {
        const Vector3 way = Vector3Ex::OnGround(pocket.currentTransform.position - c.ball).Normalized();
        // The cue ball's way is the object ball's way turned by the cut, and it starts c.away back
        // along it. At a cut of 0 both ways are one line.
        const Vector3 strike = Quaternion::Euler(0, c.cut, 0) * way;
        table.PutBack(white, c.ball - strike * c.away);
        HitInfo hit;
        hit.game = &game;
        // Recorded after the cue ball is in place, as the start of the shot. The object ball stays
        // where it was laid; its place at the touch enters through transformAtCollision. The touch
        // has to be told before the pot, since the sound judges the pot by the hit.
        hit.stateAtStart.RecordStatesFromMatch(match);
        KoruPhysics::Collision touch;
        touch.body1.body = &white.body();
        touch.body2.body = &ball.body();
        touch.body2.transformAtCollision.position = c.ball;
        touch.body1.motionBeforeCollision.velocity = strike * 2;
        hit.BallHitBall(white, ball, touch);
        table.heard.clear();
        sounds.OnBallPottedSound(hit.BallPotted(ball, pocket), hit, 0);
        table.Frame();
        EXPECT_EQ(Heard().substr(0, 14), c.heard) << c.cut;
    }
}
