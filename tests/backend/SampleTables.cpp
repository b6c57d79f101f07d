/*
 * Builds simple tables to clear and fills an empty store with a few of them, as if players had
 * made them. BallsToClear lays out the balls and goals, for these samples as well as for the
 * events. AddSamples stores each table in two parts, a description with its leaderboard and the
 * table file that the description links to.
 */
#include "backend/SampleTables.h"

#include "backend/TestBackend.h"
#include "records/models/career/UserChallengeDetails.h"

using namespace ProtoModels;

namespace {

constexpr int cueBall = 3, firstPoolBall = 12; // as records number the kinds of balls

// Only x and z are set, the two directions along the cloth.
std::shared_ptr<Snooker::Challenge::BallSetting> Ball(int type, float x, float z) {
    const auto ball = std::make_shared<Snooker::Challenge::BallSetting>();
    ball->type = type;
    ball->position = std::make_shared<Snooker::InternalVector3>();
    ball->position->x = x;
    ball->position->z = z;
    return ball;
}

std::shared_ptr<Snooker::StageChallengeSetup> Goal(const std::string& name, int type, int coins) {
    const auto goal = std::make_shared<Snooker::StageChallengeSetup>();
    goal->name = name;
    goal->type = type;
    goal->coinsWon = coins;
    goal->needWinCount = 1;
    return goal;
}

} // namespace

Snooker::Challenge BallsToClear(const std::string& name, int balls, int arena) {
    Snooker::Challenge challenge;
    challenge.name = challenge.challengeName = name;
    challenge.numCueBalls = 3;
    challenge.challengeType = 2; // pot all balls
    challenge.rulesName = 4;     // any ball, in any order
    challenge.creationVersion = 1;
    challenge.rewindCost = 1;
    challenge.arenaIndex = arena;
    challenge.cueBall = Ball(cueBall, -0.6f, 0);
    // Balls go 0.25 apart in x and change sides in z, so they don't touch: the first lies at -0.3
    // / -0.3, the second at -0.05 / 0.35. Each gets the next type, so seven balls use 12 to 18.
    for (int i = 0; i < balls; i++)
        challenge.balls.Add(
            Ball(firstPoolBall + i, 0.25f * static_cast<float>(i) - 0.3f, i % 2 ? 0.35f : -0.3f));
    challenge.challenges.Add(Goal("clear", 1, 50));
    challenge.challenges.Add(Goal("stars", 3, 100));
    return challenge;
}

void TestBackend::AddSamples() {
    struct Sample {
        const char *title, *maker, *country;
        int balls, table, arena, likes, players, difficulty;
    };
    constexpr Sample samples[] = {
        {"Harbour lights", "Maren", "norway", 4, 0, 2, 41, 230, 2},
        {"The night tram leaves without you", "Tomasz", "poland", 7, 0, 5, 128, 1904, 4},
        {"Soup", "Aoife", "ireland", 3, 0, 1, 3, 12, 1},
        {"One more, then home", "Kenji", "japan", 6, 1, 7, 77, 640, 5}};
    // The server already exists when this runs, so the store is shared with whatever else holds
    // this mutex.
    const std::lock_guard lock(mutex);
    // A file from an earlier run keeps its tables; adding them again would double them.
    if (!store.All("challenge").empty()) return;
    for (const Sample& sample : samples) {
        const std::string id = std::to_string(store.NextNumber("challenge"));
        UserChallengeDetails::UserChallengeBody body;
        body.challenge_id = std::stoll(id);
        body.title = sample.title;
        body.creator = 1;
        body.creator_name = sample.maker;
        body.creator_country = sample.country;
        body.created_date = now() - 86400 * body.challenge_id;
        body.version = "1";
        body.likes = sample.likes;
        body.download_count = sample.players;
        body.difficulty_ratings_count = sample.likes / 2;
        // A total, not an average: 41 likes give 20 ratings, 20 * 2 = 40, and 40 / 20 is the
        // difficulty 2 again.
        body.difficulty_rating_long = body.difficulty_ratings_count * sample.difficulty;
        body.max_challenge_score = sample.balls;
        body.max_leaderboard_entries = 50;
        body.challengefile_url = Address() + "files/challenge/" + id;
        auto challenge = BallsToClear(sample.title, sample.balls, sample.arena);
        challenge.tableConfigIndex = sample.table;
        // The key has to match the end of challengefile_url, "challenge/" and the id, or the link
        // would lead nowhere.
        store.Put("file", "challenge/" + id, ProtoIO::SerializeToByte64(challenge));
        // No more entries than balls, so the lowest score is still 1: three balls give 3, 2 and 1.
        // The limit of 4 is also the number of samples, whose makers fill the places. Their ids 1
        // to 4 are those AddRegulars gives the same names.
        for (int place = 0; place < std::min(sample.balls, 4); place++) {
            auto& entry = body.leaderboards.AddNew();
            entry.player_id = std::to_string(place + 1);
            entry.playerinfo = std::make_shared<UserChallengeDetails::PlayerInfo>();
            entry.playerinfo->player_name = samples[place].maker;
            entry.playerinfo->player_flag = samples[place].country;
            entry.playerinfo->score1 = sample.balls - place;
            entry.playerinfo->score2 = 31 + 9.5f * static_cast<float>(place);
        }
        store.Write("challenge", id, body);
    }
}
