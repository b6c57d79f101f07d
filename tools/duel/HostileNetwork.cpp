#include "duel/HostileNetwork.h"

#include "remote/MatchTurn.h"

#include <cstring>

const std::map<std::string, HostileNetwork::End> HostileNetwork::kinds{
    {"alone", End::Frame},     // writes that only he belongs to the room
    {"nobody", End::Frame},    // or nobody, as a stranger might
    {"claim", End::Frame},     // says that he has won; later the honest line fails for a while
    {"idle", End::Win},        // talks and never strikes
    {"impossible", End::Win},  // strikes as no cue could
    {"too-hard", End::Win},    // or none of this game
    {"other-ball", End::Win},  // breaks with the ball that wins the frame
    {"far-white", End::Win},   // lays the white where he may not
    {"no-pocket", End::Win},   // calls none where he has to, and each of them would count
    {"all-pockets", End::Win}, // or all of them
    {"moved", End::Win},       // moves the balls a little before his strike
    {"flood", End::Win},       // tells more than a room can hold
    {"same-id", End::Fee},     // says that he has the other one's id
};

HostileNetwork::HostileNetwork(std::unique_ptr<RealtimeService> service,
                               std::unique_ptr<RealtimeService> forger, std::string kind)
    : KoruNetworkRelay(std::move(service)), forger(std::move(forger)), kind(std::move(kind)) {
    this->forger->Connect({}, 0);
}

bool HostileNetwork::Start(const std::string& appName) {
    app = appName;
    return KoruNetworkRelay::Start(appName);
}

void HostileNetwork::Step(float second) {
    constexpr float begin = 10, pause = 3;
    forger->Dispatch();
    if (second < begin || second < forgedAt + pause || (kind == "claim" && forgedAt > 0)) return;
    forgedAt = second;
    if (kind == "alone" || kind == "nobody" || kind == "claim") Forge();
}

void HostileNetwork::Forge() {
    const std::string key = RoomKey(app, client.RoomName());
    forger->Find(key, [this, key](auto, const std::vector<RealtimeService::Entry>& found) {
        auto entry = found.empty() ? std::nullopt : RoomEntry::Read(found.front().value);
        const auto others = client.Others();
        if (!entry || others.empty()) return;
        if (kind == "claim") {
            for (const RoomEntry::Player& player : entry->players)
                if (player.id != others.front().id) entry->claim = {"Won 0", player.id};
        } else {
            std::erase_if(entry->players, [&](const RoomEntry::Player& player) {
                return kind == "nobody" || player.id == others.front().id;
            });
            entry->maxPlayers = static_cast<int>(entry->players.size());
        }
        forger->Write(key, entry->Write(), found.front().revision, [](auto...) {});
    });
}

void HostileNetwork::SetRoomProperties(const Properties& properties) {
    Properties changed;
    for (const auto& [name, value] : properties) {
        const auto* bytes = std::get_if<Bytes>(&value);
        auto turn = bytes && name.starts_with("Turn") ? MatchTurn::Read(*bytes) : std::nullopt;
        if (turn && kind == "idle") continue;
        if (turn && kind == "impossible") turn->hit.newVelocity = {1e30f, 0, 0};
        if (turn && kind == "moved")
            for (MatchTurn::Ball& ball : turn->table)
                ball.position.x += 0.02f;
        changed[name] = turn ? Property(turn->Write()) : value;
    }
    constexpr int values = 120;
    for (int i = 0; kind == "flood" && sent < values; i++, sent++)
        changed["A" + std::to_string(i)] = Bytes(6000, 1);
    KoruNetworkRelay::SetRoomProperties(changed);
}

void HostileNetwork::Send(bool isReliable, int channel) {
    constexpr size_t kindAt = 8, velocityAt = 12 + 7 * 4, countAt = 12 + 4, firstBallAt = countAt + 4 + 1,
                     bytesOfBall = 1 + 7 * 4;
    Bytes frame = Frame();
    const auto change = [&](size_t at, auto edit) {
        float value = 0;
        std::memcpy(&value, &frame[at], sizeof value);
        value = edit(value);
        std::memcpy(&frame[at], &value, sizeof value);
    };
    const auto message = static_cast<KoruNetworkMessageType>(frame[kindAt]);
    const bool isStrike = message == KoruNetworkMessageType::HitBallMessage,
               isResult = message == KoruNetworkMessageType::GameScoreSync;
    if ((isStrike || isResult) && kind == "idle") return;
    if (isStrike && kind == "impossible") change(velocityAt, [](float) { return 1e30f; });
    for (size_t ball = 0; isResult && kind == "moved" && ball < frame[countAt]; ball++)
        change(firstBallAt + ball * bytesOfBall, [](float x) { return x + 0.02f; });
    if (!isMessageTooLong()) client.Send(frame, isReliable);
}
