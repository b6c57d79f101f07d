/*
 * Answers the game's requests about online events: the list of events, their ladders, new scores,
 * and the recordings and likes that belong to a score. Scores are stored as Ranked records per
 * event and player, while the ladder itself is not stored: EventLadder builds it anew from the
 * regulars and those records whenever it is needed. A score therefore has to be written before the
 * ladder is built, or the answer would miss it. Recordings and likes hang on a stored score, so a
 * player must have sent one first.
 */
#include "backend/Ladder.h"
#include "backend/SampleTables.h"
#include "backend/TestBackend.h"

#include "engine/text/Numbers.h"
#include "records/models/career/StageDefinition.h"
#include "records/models/server/OnlineEvent.h"
#include "records/models/server/ServerMessages.h"

#include <algorithm>

using namespace ProtoModels;
using Ranked = Ladder::Ranking;

namespace {

constexpr size_t placesInLadder = 20; // of an event; whoever is among them may leave his recording

// The kind under which the scores of one event are stored, with the player's id as key.
// UpdateScore, savedata and likereplay must agree on it, or a recording would find no score to
// belong to.
std::string Scores(const std::string& eventId) { return "event/" + eventId; }

// Eight regulars, the best with 4 points, share the ladder with the stored players, so it is not
// empty even for an event nobody has played.
Ladder EventLadder(Store& store, const std::string& eventId) {
    Ladder ladder{"World", {}};
    ladder.AddRegulars(8, 4);
    for (const auto& [pid, player] : store.ReadAll<Ranked>(Scores(eventId)))
        ladder.players.push_back(player);
    // Sort has to come before the cut: it brings the best to the front and numbers the places, so
    // those who remain keep the indices 0 to 19. A player who is cut off is no longer found by
    // Find, which is how UpdateScore notices that he missed the ladder.
    ladder.Sort();
    if (ladder.players.size() > placesInLadder) ladder.players.resize(placesInLadder);
    return ladder;
}

std::shared_ptr<OnlineEvent> SampleEvent(const std::string& id, const std::string& name, int balls, int arena,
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
    stage.gameParameters->arenaIndex = arena;
    // The table and the stage travel as serialized text inside named data points of the event, not
    // as fields of their own.
    const auto add = [&](const char* item, const std::string& data) {
        auto& point = event->data.AddNew();
        point.name = item;
        point.data_string = data;
    };
    add("challenge", ProtoIO::SerializeToByte64(BallsToClear(name, balls, arena)));
    add("stage", ProtoIO::SerializeToByte64(stage));
    for (const auto& [title, words] :
         {std::pair("Everybody watches", "The best twenty leave their shots for all to see."),
          std::pair("As often as you like", "Only your best try counts.")}) {
        auto& panel = event->panel.AddNew();
        panel.title = title;
        panel.main = words;
    }
    auto& button = event->panel.AddNew();
    button.title = "Made by players";
    button.main = "Hundreds of tables are waiting.";
    auto& link = button.buttonList.AddNew();
    link.text = "Have a look";
    link.url = "internal://userChallenges";
    // The numbers fit the first regular in EventLadder: Maren has 4 / 1 = 4 points and a time of
    // 40 + 0 * 7 = 40.
    auto& message = event->messages.AddNew();
    message.title = "New leader:";
    message.promoted_player_name = "Maren";
    message.message = "Four balls in forty seconds.";
    return event;
}

// Keeps a player's best try and tells him where it stands. The response code is 4 when the event
// is over, 3 when the stored try is at least as good, 1 when the new one is on the ladder and 2
// when it is stored but falls below the last place. An unknown event is refused before anything is
// read or written.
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
    // The last second still counts, as it does in the list of getonlineevents.
    if (now > event->endTimeTimestamp) {
        answer.responseCode = 4;
        return Store::ToText(answer);
    }
    const int64_t points = question.Number("Score1");
    const double seconds = Text::ToDouble(question["Score2"]).value_or(0);
    const auto old = store.Read<Ranked>(Scores(id), pid);
    if (old) {
        const int64_t before = std::atoll(old->score->c_str());
        // More points win, and with equal points the shorter time. With 3 points in 45 seconds
        // stored, 3 points in 50 seconds are turned away, and so is an exact repeat; 3 points in
        // 44 seconds replace the old try.
        if (before > points || (before == points && std::atof(old->score2->c_str()) <= seconds)) {
            answer.responseCode = 3;
            return Store::ToText(answer);
        }
    }
    // A fresh record instead of a changed old one: the replayId and likes of the earlier try
    // belong to other shots and must not pass to this score.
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
        // The prize depends on the number of players as well as the place. With eight regulars and
        // one player, index 3 is still "Top 10%", since End gives that range at least one place.
        const auto prize = ladder.PrizeOf(placed->leaderboardIndex);
        update->winnings = std::make_shared<UpdateLeadResponse::LeaderboardUpdate::Prize>();
        update->winnings->name = prize->name;
        update->winnings->prize_coins = prize->prize_coins;
        answer.updatedLeaderboards.Add(update);
    } else {
        answer.responseCode = 2;
        // He is shown the last one on the ladder, whom he has to beat. back() needs a ladder that
        // isn't empty, which the regulars ensure.
        answer.lastPlaces.Add(entry(*ladder.players.back()));
    }
    return Store::ToText(answer);
}

} // namespace

void TestBackend::OnEvents() {
    On("getonlineevents", [this](const Question& question) {
        constexpr int64_t day = 86400;
        // Samples are written when no event is stored yet, with times counted from that moment:
        // one is running, one ended a day ago and one begins tomorrow. Later requests find them
        // and leave their times alone.
        if (store.All("online event").empty())
            for (const auto& event : {SampleEvent("1", "Five in a row", 5, 2, now() - day, now() + 2 * day),
                                      SampleEvent("2", "Two of them", 2, 0, now() - 5 * day, now() - day),
                                      SampleEvent("3", "Velvet cup", 7, 4, now() + day, now() + 4 * day)})
                store.Write("online event", *event->eventId, *event);
        OnlineEventsList answer;
        answer.serverTimeTimestamp = now();
        // The filter looks at the end alone, so an event that has not begun is listed too. One
        // that is over appears if includeOld has some value.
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
        // Without a stored score there is nothing to attach the recording to, and neither the
        // record nor the replay is written.
        if (const auto player = store.Read<Ranked>(Scores(id), pid)) {
            player->replayId = dataId;
            store.Write(Scores(id), pid, *player);
            store.Put("replay", "event_id_" + id + "/" + dataId, question.body);
            answer.success = true;
        }
        return Store::ToText(answer);
    });
    On("event_replays/", [this](const Question& question) {
        // The key is cut from the path and must match what savedata wrote: a path ending in
        // "event_id_1/abc" gives the key "event_id_1/abc".
        const size_t at = question.path.find("event_id_");
        const auto replay =
            at == std::string::npos ? std::nullopt : store.Get("replay", question.path.substr(at));
        if (!replay) throw Refusal{"no such replay"};
        return *replay;
    });
    On("likereplay", [this](const Question& question) {
        StatusMessage answer;
        if (const auto player = store.Read<Ranked>(Scores(question["eventId"]), question["playerId"])) {
            // Likes are kept as text; a record without any counts as 0, so the first like makes it
            // "1".
            player->replayLikes = std::to_string(std::atoi(player->replayLikes.value_or("").c_str()) + 1);
            store.Write(Scores(question["eventId"]), question["playerId"], *player);
            answer.success = true;
        }
        return Store::ToText(answer);
    });
}
