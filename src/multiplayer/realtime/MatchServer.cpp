#include "multiplayer/realtime/MatchServer.h"

#include "base/Random.h"
#include "engine/core/GameClock.h"
#include "multiplayer/realtime/RoomEntry.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr float longestSilence = 30; // seconds; who still waits asks again before
constexpr float levelsPerSecond = 0.5f;
constexpr float untilNextTry = 2; // seconds, for the service to come back

float ServerTime() { return GameClock::Current().RealTime(); }

} // namespace

MatchServer::MatchServer(std::unique_ptr<RealtimeService> service, std::string app)
    : service(std::move(service)), app(std::move(app)) {
    this->service->Connect({}, 0);
}

void MatchServer::Step() {
    service->Dispatch();
    if (service->CurrentState() == RealtimeService::State::Disconnected && ServerTime() >= nextTry) {
        isListening = false;
        nextTry = ServerTime() + untilNextTry;
        service->Connect({}, 0);
    }
    if (!IsConnected()) return;
    if (!isListening) service->Listen(MatchServerAddress(app), [this](const Bytes& bytes) { Hear(bytes); });
    isListening = true;
    std::erase_if(waiting,
                  [](const Player& player) { return ServerTime() - player.askedLast > longestSilence; });
    for (size_t i = 0; i < waiting.size(); i++) {
        const auto other = std::find_if(waiting.begin() + static_cast<ptrdiff_t>(i) + 1, waiting.end(),
                                        [&](const Player& player) { return Fit(waiting[i], player); });
        if (other == waiting.end()) continue;
        std::string room = waiting[i].family;
        for (int part = 0; part < 4; part++)
            room += "-" + std::to_string(Chance::Stamps().Next());
        Answer(waiting[i], room);
        Answer(*other, room);
        waiting.erase(other);
        waiting.erase(waiting.begin() + static_cast<ptrdiff_t>(i--));
        pairsMade++;
    }
}

bool MatchServer::Fit(const Player& a, const Player& b) const {
    const float waited = ServerTime() - std::min(a.askedFirst, b.askedFirst);
    return a.family == b.family &&
           static_cast<float>(std::abs(a.skill - b.skill)) <= 1 + waited * levelsPerSecond;
}

void MatchServer::Hear(const Bytes& question) {
    ByteReader bytes(question);
    Player player;
    player.address = bytes.Text();
    player.publicKey = bytes.Block();
    player.family = bytes.Text();
    player.skill = std::clamp(bytes.Int(), 0, 10'000);
    player.askedFirst = player.askedLast = ServerTime();
    if (bytes.IsDamaged() || !IsPlayerAddress(player.address) || player.family.size() > 128) return;
    const auto known = std::ranges::find(waiting, player.address, &Player::address);
    if (known == waiting.end()) return waiting.push_back(std::move(player));
    player.askedFirst = known->askedFirst;
    *known = std::move(player);
}

void MatchServer::Answer(const Player& player, const std::string& roomName) {
    ByteWriter text, answer;
    text.Text(roomName);
    answer.bytes.assign(8, 0xFF); // no player's key begins so
    answer.Block(keys.PublicKey());
    answer.Block(keys.Seal(player.publicKey, PlayerKeys::Lane::Reliable, text.bytes));
    service->Send(player.address, std::move(answer.bytes), false);
}
