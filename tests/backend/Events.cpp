#include "backend/Ladder.h"
#include "backend/TestBackend.h"

#include "engine/text/Numbers.h"
#include "records/models/Challenge.h"
#include "records/models/OnlineEvent.h"
#include "records/models/ServerMessages.h"
#include "records/models/StageDefinition.h"

#include <algorithm>

using namespace ProtoModels;
using Ranked = Ladder::Ranking;

namespace {

constexpr size_t placesInLadder = 20; // of an event; whoever is among them may leave his recording

std::string Scores(const std::string& eventId) { return "event/" + eventId; }

Ladder EventLadder(Store& store, const std::string& eventId) {
    Ladder ladder{"World", {}};
    ladder.AddRegulars(8, 4);
    for (const auto& [pid, player] : store.ReadAll<Ranked>(Scores(eventId)))
        ladder.players.push_back(player);
    ladder.Sort();
    if (ladder.players.size() > placesInLadder) ladder.players.resize(placesInLadder);
    return ladder;
}

std::shared_ptr<Snooker::Challenge::BallSetting> Ball(int type, float x, float z) {
    const auto ball = std::make_shared<Snooker::Challenge::BallSetting>();
    ball->type = type;
    ball->position = std::make_shared<Snooker::InternalVector3>();
    ball->position->x = x;
    ball->position->z = z;
    return ball;
}

// Balls on a pool table, to be cleared.
Snooker::Challenge BallsToClear(const std::string& name, int balls) {
    constexpr int red = 4, cueBall = 3;
    Snooker::Challenge challenge;
    challenge.name = challenge.challengeName = name;
    challenge.numCueBalls = 3;
    challenge.challengeType = 2; // pot all balls
    challenge.rulesName = 4;     // any ball, in any order
    challenge.creationVersion = 1;
    challenge.rewindCost = 1;
    challenge.cueBall = Ball(cueBall, -0.6f, 0);
    for (int i = 0; i < balls; i++)
        challenge.balls.Add(Ball(red, 0.25f * static_cast<float>(i) - 0.3f, i % 2 ? 0.35f : -0.3f));
    return challenge;
}

std::shared_ptr<OnlineEvent> SampleEvent(const std::string& id, const std::string& name, int balls,
                                         int64_t start, int64_t end) {
    const auto event = std::make_shared<OnlineEvent>();
    event->eventId = id;
    event->name = name;
    event->description = "Clear the table. Everybody plays the same balls.";
    event->startTimeTimestamp = start;
    event->endTimeTimestamp = end;
    Snooker::StageDefinition stage;
    stage.name = name;
    stage.creationVersion = 1;
    stage.gameParameters = std::make_shared<Snooker::StageDefinition::GameParameters>();
    stage.gameParameters->usePlayerExtendedPos = true;
    const auto add = [&](const char* item, const std::string& data) {
        auto& point = event->data.AddNew();
        point.name = item;
        point.data_string = data;
    };
    add("challenge", ProtoIO::SerializeToByte64(BallsToClear(name, balls)));
    add("stage", ProtoIO::SerializeToByte64(stage));
    auto& panel = event->panel.AddNew();
    panel.title = name;
    panel.main = "The best twenty leave their shots for all to see.";
    return event;
}

std::string UpdateScore(Store& store, const Question& question, int64_t now) {
    const std::string id = question["Eventid"], pid = question["PlayerId"];
    const auto event = store.Read<OnlineEvent>("online event", id);
    if (!event) throw Refusal{"no such event"};
    UpdateLeadResponse answer;
    const auto entry = [](const Ranked& player) {
        UpdateLeadResponse::LeaderboardUpdate update;
        update.name = "World";
        update.player = std::make_shared<UpdateLeadResponse::LeaderboardUpdate::Ranking>();
        update.player->playerId = player.playerId;
        update.player->name = player.name;
        update.player->score1 = player.score;
        update.player->score2 = player.score2;
        update.player->leaderboardIndex = player.leaderboardIndex;
        return std::make_shared<UpdateLeadResponse::LeaderboardUpdate>(update);
    };
    if (now > event->endTimeTimestamp) {
        answer.responseCode = 4;
        return Store::ToText(answer);
    }
    const int64_t points = question.Number("Score1");
    const double seconds = Text::ToDouble(question["Score2"]).value_or(0);
    const auto old = store.Read<Ranked>(Scores(id), pid);
    if (old) {
        const int64_t before = std::atoll(old->score->c_str());
        if (before > points || (before == points && std::atof(old->score2->c_str()) <= seconds)) {
            answer.responseCode = 3;
            return Store::ToText(answer);
        }
    }
    Ranked player;
    player.playerId = pid;
    player.name = question["player_name"];
    player.country = question["player_flag"];
    player.stars = question["player_rank"];
    player.imageUrl = question["imageUrl"];
    player.score = std::to_string(points);
    player.score2 = Text::Number(seconds);
    store.Write(Scores(id), pid, player);

    const Ladder ladder = EventLadder(store, id);
    if (const auto placed = ladder.Find(pid)) {
        answer.responseCode = 1;
        answer.shouldUploadReplay = true;
        const auto update = entry(*placed);
        const auto prize = ladder.PrizeOf(placed->leaderboardIndex);
        update->winnings = std::make_shared<UpdateLeadResponse::LeaderboardUpdate::Prize>();
        update->winnings->name = prize->name;
        update->winnings->prize_coins = prize->prize_coins;
        answer.updatedLeaderboards.Add(update);
    } else {
        answer.responseCode = 2;
        answer.lastPlaces.Add(entry(*ladder.players.back()));
    }
    return Store::ToText(answer);
}

} // namespace

void TestBackend::OnEvents() {
    On("getonlineevents", [this](const Question& question) {
        constexpr int64_t day = 86400;
        if (store.All("online event").empty())
            for (const auto& event : {SampleEvent("1", "Five in a row", 5, now() - day, now() + 2 * day),
                                      SampleEvent("2", "Two reds", 2, now() - 5 * day, now() - day),
                                      SampleEvent("3", "The long table", 7, now() + day, now() + 4 * day)})
                store.Write("online event", *event->eventId, *event);
        OnlineEventsList answer;
        answer.serverTimeTimestamp = now();
        for (const auto& [id, event] : store.ReadAll<OnlineEvent>("online event"))
            if (!question["includeOld"].empty() || event->endTimeTimestamp >= now())
                answer.eventsList.Add(event);
        return Store::ToText(answer);
    });
    On("geteventslead", [this](const Question& question) {
        EventLeads answer;
        answer.eventId = question["Eventid"];
        answer.segmentedLeaderboards.Add(
            EventLadder(store, question["Eventid"]).InRanges(question["PlayerId"]));
        return Store::ToText(answer);
    });
    On("updatechallengescore",
       [this](const Question& question) { return UpdateScore(store, question, now()); });
    On("savedata", [this](const Question& question) {
        const std::string id = question["eventId"], pid = question["playerId"], dataId = question["DataId"];
        StatusMessage answer;
        if (const auto player = store.Read<Ranked>(Scores(id), pid)) {
            player->replayId = dataId;
            store.Write(Scores(id), pid, *player);
            store.Put("replay", "event_id_" + id + "/" + dataId, question.body);
            answer.success = true;
        }
        return Store::ToText(answer);
    });
    On("event_replays/", [this](const Question& question) {
        const size_t at = question.path.find("event_id_");
        const auto replay =
            at == std::string::npos ? std::nullopt : store.Get("replay", question.path.substr(at));
        if (!replay) throw Refusal{"no such replay"};
        return *replay;
    });
    On("likereplay", [this](const Question& question) {
        StatusMessage answer;
        if (const auto player = store.Read<Ranked>(Scores(question["eventId"]), question["playerId"])) {
            player->replayLikes = std::to_string(std::atoi(player->replayLikes.value_or("").c_str()) + 1);
            store.Write(Scores(question["eventId"]), question["playerId"], *player);
            answer.success = true;
        }
        return Store::ToText(answer);
    });
}
