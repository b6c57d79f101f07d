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
    Pair();
}

void MatchServer::Pair() {
    for (auto player = waiting.begin(); player != waiting.end();) {
        const auto neighbour = player == waiting.begin() ? waiting.end() : std::prev(player);
        if (ServerTime() - player->second.askedLast > longestSilence) {
            player = Forget(player);
        } else if (neighbour != waiting.end() && Fit(*neighbour, *player)) {
            std::string room = player->first.family;
            for (int part = 0; part < 4; part++)
                room += "-" + std::to_string(Chance::Stamps().Next());
            Answer(*neighbour, room);
            Answer(*player, room);
            Forget(neighbour);
            player = Forget(player);
            pairsMade++;
        } else {
            ++player;
        }
    }
}

bool MatchServer::Fit(const Queue::value_type& a, const Queue::value_type& b) {
    const float waited = ServerTime() - std::min(a.second.askedFirst, b.second.askedFirst);
    return a.first.family == b.first.family &&
           static_cast<float>(std::abs(a.first.skill - b.first.skill)) <= 1 + waited * levelsPerSecond;
}

MatchServer::Queue::iterator MatchServer::Forget(Queue::iterator player) {
    places.erase(player->first.address);
    return waiting.erase(player);
}

void MatchServer::Hear(const Bytes& question) {
    constexpr size_t keySize = 32; // longer ones would only fill the memory
    ByteReader bytes(question);
    Place place;
    Player player;
    place.address = bytes.Text();
    player.publicKey = bytes.Block();
    place.family = bytes.Text();
    place.skill = std::clamp(bytes.Int(), 0, 10'000);
    player.askedFirst = player.askedLast = ServerTime();
    if (bytes.IsDamaged() || !IsPlayerAddress(place.address) || place.family.size() > 128 ||
        player.publicKey.size() != keySize)
        return;
    if (const auto known = places.find(place.address); known != places.end()) {
        const auto before = waiting.find(known->second);
        player.askedFirst = before->second.askedFirst;
        Forget(before);
    }
    places[place.address] = place;
    waiting[place] = std::move(player);
}

void MatchServer::Answer(const Queue::value_type& player, const std::string& roomName) {
    if (!keys || pairsMade % 1000 == 0) keys = std::make_unique<PlayerKeys>();
    ByteWriter text, answer;
    text.Text(roomName);
    answer.bytes.assign(8, 0xFF); // no player's key begins so
    answer.Block(keys->PublicKey());
    answer.Block(keys->Seal(player.second.publicKey, PlayerKeys::Lane::Reliable, text.bytes));
    service->Send(player.first.address, std::move(answer.bytes), false);
}
