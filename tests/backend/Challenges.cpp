#include "backend/TestBackend.h"

#include "engine/text/Numbers.h"
#include "records/models/career/Challenge.h"
#include "records/models/career/UserChallengeDetails.h"
#include "records/models/server/ServerMessages.h"

#include <algorithm>

using namespace ProtoModels;
using Body = UserChallengeDetails::UserChallengeBody;
using Entry = UserChallengeDetails::userchallengeleaderboard;

namespace {

constexpr size_t placesOnBoard = 50;

// Changes one challenge and says whether it was there.
template<class Change> std::string Note(Store& store, const Question& question, Change change) {
    StatusMessage answer;
    if (const auto body = store.Read<Body>("challenge", question["challengeId"])) {
        change(*body);
        store.Write("challenge", question["challengeId"], *body);
        answer.success = true;
    }
    return Store::ToText(answer);
}

std::string Report(Store& store, const std::string& address, const Question& question) {
    LeaderboardUpdateResponse answer;
    const auto body = store.Read<Body>("challenge", question["challengeId"]);
    if (!body) throw Refusal{"no such challenge"};
    const auto entry = std::make_shared<Entry>();
    entry->player_id = question["playerId"];
    entry->playerinfo = std::make_shared<UserChallengeDetails::PlayerInfo>();
    entry->playerinfo->player_name = question["player_name"];
    entry->playerinfo->player_flag = question["player_flag"];
    entry->playerinfo->imageUrl = question["imageUrl"];
    entry->playerinfo->score1 = question.Number("Score1");
    entry->playerinfo->score2 = Text::ToFloat(question["Score2"]).value_or(0);
    entry->score = static_cast<float>(entry->playerinfo->score1);
    if (!question["replayFile"].empty()) {
        const std::string file = "replay/" + std::to_string(store.NextNumber("replay"));
        store.Put("file", file, question["replayFile"]);
        entry->replayFile = address + "files/" + file; // where it can be had
    }

    const auto isBetter = [](const auto& a, const auto& b) {
        const auto &left = *a->playerinfo, &right = *b->playerinfo;
        return left.score1 != right.score1 ? left.score1 > right.score1 : left.score2 < right.score2;
    };
    auto& board = body->leaderboards.Elements();
    const auto old =
        std::ranges::find_if(board, [&](const auto& other) { return other->player_id == entry->player_id; });
    if (old == board.end())
        board.push_back(entry);
    else if (isBetter(entry, *old))
        *old = entry;
    std::ranges::stable_sort(board, isBetter);
    if (board.size() > placesOnBoard) board.resize(placesOnBoard);
    store.Write("challenge", question["challengeId"], *body);
    answer.leaderboards = body->leaderboards;
    answer.responseCode = 1;
    return Store::ToText(answer);
}

} // namespace

void TestBackend::OnChallenges() {
    const auto list = [this](const Question& question) {
        std::vector<std::shared_ptr<Body>> found;
        const int64_t days = question.Number("time_filter_days");
        for (const auto& [id, body] : store.ReadAll<Body>("challenge"))
            if (body->status == 0 && (days == 0 || body->created_date >= now() - days * 86400))
                found.push_back(body);
        if (question.path == "/getchallengesforplayer")
            std::erase_if(found,
                          [&](const auto& body) { return body->creator != question.Number("playerId"); });
        const std::string order = question["order_by"];
        std::ranges::stable_sort(found, std::greater(), [&](const auto& body) {
            return std::pair(order == "likes"            ? body->likes
                             : order == "download_count" ? body->download_count
                                                         : body->created_date,
                             body->challenge_id);
        });
        UserChallengeList answer;
        const auto limit = static_cast<size_t>(std::clamp<int64_t>(question.Number("limit"), 1, 100));
        const size_t first =
            static_cast<size_t>(std::clamp<int64_t>(question.Number("page"), 0, 1000)) * limit;
        for (size_t i = first; i < std::min(found.size(), first + limit); i++)
            answer.challenges.Add(found[i]);
        return Store::ToText(answer);
    };
    On("getuserchallenge", list);
    On("getchallengesforplayer", list);
    On("getchallengefromid", [this](const Question& question) {
        UserChallengeList answer;
        if (const auto body = store.Read<Body>("challenge", question["challengeId"]))
            answer.challenges.Add(body);
        return Store::ToText(answer);
    });

    On("createuserchallenge", [this](const Question& question) {
        if (!ProtoIO::LoadFromBase64String<Snooker::Challenge>(question["challengefile"]))
            throw Refusal{"no challenge in the form"};
        // The same stage again: its answer was lost, or it has a new name.
        const auto all = store.ReadAll<Body>("challenge");
        const auto known = std::ranges::find_if(all, [&](const auto& each) {
            return !question["stageId"].empty() && each.second->stage_id == question["stageId"] &&
                   each.second->creator == question.Number("creator");
        });
        Body body = known != all.end() ? *known->second : Body{};
        const std::string id =
            known != all.end() ? known->first : std::to_string(store.NextNumber("challenge"));
        body.challenge_id = std::stoll(id);
        body.app = question["app"];
        body.creator = question.Number("creator");
        body.title = question["title"];
        body.stage_id = question["stageId"];
        body.version = question["version"];
        body.max_challenge_score = static_cast<int>(question.Number("max_challenge_score"));
        body.max_leaderboard_entries = placesOnBoard;
        body.creator_name = question["creator_name"];
        body.creator_country = question["creator_country"];
        body.creator_avatar_url = question["creator_avatar_url"];
        if (known == all.end()) body.created_date = now();
        body.challengefile_url = Address() + "files/challenge/" + id;
        store.Put("file", "challenge/" + id, question["challengefile"]);
        if (!question["screenshotfile"].empty()) {
            body.screenshot_url = Address() + "files/screenshot/" + id;
            store.Put("file", "screenshot/" + id, question["screenshotfile"]);
        }
        store.Write("challenge", id, body);
        StatusMessage answer;
        answer.success = true;
        answer.message = id;
        return Store::ToText(answer);
    });
    On("files/", [this](const Question& question) {
        const auto file = store.Get("file", question.path.substr(std::string("/files/").size()));
        if (!file) throw Refusal{"no such file"};
        return *file;
    });

    On("uploadleaderboard", [this](const Question& question) { return Report(store, Address(), question); });
    On("setlikelevel",
       [this](const Question& question) { return Note(store, question, [](Body& body) { body.likes++; }); });
    On("setratinglevel", [this](const Question& question) {
        return Note(store, question, [&](Body& body) {
            body.difficulty_ratings_count++;
            body.difficulty_rating_long += question.Number("rating");
        });
    });
    On("incDownloadCount", [this](const Question& question) {
        return Note(store, question, [](Body& body) { body.download_count++; });
    });
    On("createchallengereport", [this](const Question& question) {
        store.Put("report", question["challengeId"] + "/" + question["reporterId"], question["message"]);
        return std::string("thank you");
    });
}
