/*
 * Builds the addresses for listing online events, reading an event's leaderboard, reporting a
 * score, uploading a recording, liking a replay and fetching one. Each GetUrl starts from a path
 * in the shared server constants, adds its parameters and hands the builder to Signed, which
 * returns the finished text. Player id, nonce and score are read at that moment, so they have to
 * be set before. LeaderboardDataRequest differs: its address is worked out once, in the
 * constructor, and is not signed.
 */
#include "foundation/requests/EventRequests.h"

#include "foundation/requests/KoruServerConstants.h"

#include <algorithm>

std::string OnlineEventsRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    UrlBuilder url = server.Url(server.getOnlineEventsPath).addParams("app", server.appName);
    // A flag that is off is left out of the address altogether, not sent as "false".
    if (showUnpublished) url.addParams("showUnpublished", "true");
    if (includeOld) url.addParams("includeOld", "true");
    return server.Signed(url);
}

std::string EventLeadRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.getOnlineEventsLeaderboardsPath)
                             .addParams("app", server.appName)
                             .addParams("res", "proto")
                             .addParams("PlayerId", pid)
                             .addParams("Eventid", eventId));
}

std::string EventScoreUpdateRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.updateOnlineEventsPath)
                             .addParams("app", server.appName)
                             .addParams("res", "proto")
                             .addParams("PlayerId", pid)
                             .addParams("Eventid", eventId)
                             .addParams("Score1", s)
                             .addParams("Score2", s2)
                             .addParams("player_name", name)
                             .addParams("player_rank", rank)
                             .addParams("player_flag", countryFlag)
                             .addParams("imageUrl", imageUrl)
                             .addParams("nonce", nonce));
}

std::string UploadLeadDataRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    // The game goes by `gameName` here, where the other requests say `app`. The builder also gets
    // the Base64 text that CreateQuery posts, so AddData has to come before GetUrl.
    return server.Signed(server.Url(server.uploadLeadDataPath)
                             .addParams("gameName", server.appName)
                             .addParams("eventId", eventId)
                             .addParams("playerId", pid)
                             .addParams("DataId", dataId)
                             .addParams("nonce", nonce)
                             .addData(data));
}

std::string LikeReplayRequest::GetUrl() {
    const KoruServerConstants& server = *KoruServerConstants::instance();
    return server.Signed(server.Url(server.likeReplayPath)
                             .addParams("app", server.appName)
                             .addParams("playerId", playerId)
                             .addParams("eventId", eventId)
                             .addParams("nonce", nonce));
}

LeaderboardDataRequest::LeaderboardDataRequest(const std::string& eventId, const std::string& replayId)
    : ProtoBase64DataRequest([&] {
          const auto withPlus = [](std::string text) {
              std::ranges::replace(text, ' ', '+');
              return text;
          };
          // A full address is kept as it is, except that spaces become "+"; anything else is taken
          // as a name below the event's folder.
          if (replayId.starts_with("http")) return withPlus(replayId);
          const KoruServerConstants& server = *KoruServerConstants::instance();
          // Both choices end with "/", which is why nothing is put between them and
          // "event_replays/".
          const std::string& storage = server.replayStorage.empty() ? server.Address() : server.replayStorage;
          // With storage "S/", app "My Game", event "7" and replay "r1" this gives
          // "S/event_replays/My+Game/event_id_7/r1".
          return storage + "event_replays/" + withPlus(server.appName) + "/event_id_" + eventId + "/" +
                 replayId;
      }()) {}
