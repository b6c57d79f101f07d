#include "multiplayer/realtime/RoomEntry.h"

#include "engine/text/Codes.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int bandWidth = 200, mostBands = 3; // to ask for many costs more than to read them all

// Any name as one word of a key.
std::string Word(std::string_view name) {
    constexpr std::string_view digits = "0123456789abcdef";
    const auto hash = Sha256(name);
    std::string word;
    for (size_t i = 0; i < 12; i++) {
        word += digits[hash[i] >> 4];
        word += digits[hash[i] & 15];
    }
    return word;
}

int Band(int skill) { return static_cast<int>(std::floor(static_cast<float>(skill) / bandWidth)); }

} // namespace

RoomEntry::Player* RoomEntry::Find(const std::string& id) {
    const auto found = std::ranges::find(players, id, &Player::id);
    return found == players.end() ? nullptr : &*found;
}

Bytes RoomEntry::Write() const {
    ByteWriter bytes;
    bytes.Text(name);
    bytes.Text(listedAs);
    bytes.Int(maxPlayers);
    bytes.Bool(keepsPlayers);
    bytes.Int(lastNumber);
    bytes.Int(static_cast<int>(players.size()));
    for (const Player& player : players) {
        bytes.Int(player.number);
        bytes.Text(player.id);
        bytes.Text(player.address);
        bytes.Block(player.publicKey);
        bytes.Bool(player.isInactive);
    }
    bytes.Text(claim.what);
    bytes.Text(claim.owner);
    return std::move(bytes.bytes);
}

std::optional<RoomEntry> RoomEntry::Read(const Bytes& value) {
    ByteReader bytes(value);
    RoomEntry room;
    room.name = bytes.Text();
    room.listedAs = bytes.Text();
    room.maxPlayers = bytes.Int();
    room.keepsPlayers = bytes.Bool();
    room.lastNumber = bytes.Int();
    for (int left = bytes.Count(11); left > 0; left--) {
        Player& player = room.players.emplace_back();
        player.number = bytes.Int();
        player.id = bytes.Text();
        player.address = bytes.Text();
        player.publicKey = bytes.Block();
        player.isInactive = bytes.Bool();
        if (!IsPlayerAddress(player.address)) return std::nullopt;
    }
    room.claim.what = bytes.Text();
    room.claim.owner = bytes.Text();
    return bytes.IsDamaged() ? std::nullopt : std::optional(std::move(room));
}

std::string LobbyEntry::Key(const std::string& lobby) const {
    return "open." + Word(lobby) + "." + std::to_string(Band(skill)) + "." + Word(roomName);
}

std::vector<std::string> LobbyEntry::KeysBetween(const std::string& lobby, int above, int below) {
    const std::string all = "open." + Word(lobby) + ".";
    if (Band(below) - Band(above) >= mostBands) return {all + ">"};
    std::vector<std::string> keys;
    for (int band = Band(above); band <= Band(below); band++)
        keys.push_back(all + std::to_string(band) + ".>");
    return keys;
}

Bytes LobbyEntry::Write() const {
    ByteWriter bytes;
    bytes.Text(roomName);
    bytes.Int(skill);
    return std::move(bytes.bytes);
}

std::optional<LobbyEntry> LobbyEntry::Read(const Bytes& value) {
    ByteReader bytes(value);
    LobbyEntry entry;
    entry.roomName = bytes.Text();
    entry.skill = bytes.Int();
    return bytes.IsDamaged() ? std::nullopt : std::optional(std::move(entry));
}

std::string RoomKey(const std::string& app, const std::string& roomName) {
    return "room." + Word(app + "/" + roomName);
}

std::string MatchServerAddress(const std::string& app) { return "match." + Word(app); }

bool IsPlayerAddress(std::string_view address) {
    constexpr std::string_view beginning = "player.";
    const auto isLetter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9'); };
    return address.starts_with(beginning) && address.size() > beginning.size() && address.size() <= 64 &&
           std::ranges::all_of(address.substr(beginning.size()), isLetter);
}
