#pragma once

#include "base/Quaternion.h"
#include "base/Range.h"
#include "engine/core/Event.h"
#include "multiplayer/realtime/Properties.h"

#include <optional>
#include <span>

class KoruNetwork;

// Kinds of messages between two players. Numbers on the wire: new ones at the end.
enum class KoruNetworkMessageType {
    HandShakeMessage,
    Intro,
    AcceptRematch,
    DeclineRematch,
    MultiplayerMessage, // chat
    HitBallMessage,
    MAimPos,
    GameScoreSync,
    StartTurn,
    StartTurnReceived,
    InitGameSync,
    ReconnectSync,
    OnCueChanged,
    MAimPosLook,
    MPing // to oneself
};
static_assert(static_cast<int>(KoruNetworkMessageType::MPing) == 14);

// Takes a message while it is open: its fields come in the order in which they were added.
class KoruNetworkDeserializer {
public:
    virtual ~KoruNetworkDeserializer() = default;
    virtual void Deserialize(int type, KoruNetwork& network) = 0;
};

// The way to the other player: into a room with him, and messages once there. Whoever has something to say
// calls BeginWrite, adds it field by field, then EndWrite and Send. This base sends nothing and reads zeros.
class KoruNetwork {
public:
    using Properties = ::Properties;

    struct KoruServerSettings { // of a service of one's own
        std::string address;
        int port = 0;
        int connectionProtocol = 0;
    };
    struct KoruRoomOptions {  // milliseconds that they are kept:
        int playerTTL = 0;    // a player who dropped out
        int emptyRoomTTL = 0; // a room that everybody has left
    };
    static constexpr bool reliable = true;

    // The game's connection to the service. A match may be given another one.
    static KoruNetwork* instance();

    virtual ~KoruNetwork() = default;
    Event<KoruNetwork&> onMessageReceived; // a message waits for PollMessage

    // ---- The service. An answer of false means that it was not even tried; all else is heard later. ----
    virtual bool Start(const std::string& appName) { return true; }
    virtual bool StartServerWithSettings(const std::string& appName, const KoruServerSettings& settings) {
        return true;
    }
    virtual void StopServer() {}

    // ---- Rooms ----
    virtual int ConnectedPlayers() const { return 0; } // others in the room
    virtual bool CreateRoom(const std::string& name, const std::string& levelName, int maxPlayers,
                            bool isVisible) {
        return false;
    }
    virtual bool JoinRoom(const std::string& roomName) { return false; }
    virtual bool ReJoinRoom(const std::string& roomName, const KoruRoomOptions& options) {
        return JoinRoom(roomName);
    }
    virtual bool JoinOrCreateRoom(const std::string& roomName, const KoruRoomOptions& options) {
        return false;
    }
    // One of that lobby whose host's skill lies between the two.
    virtual bool JoinRandomRoomWithFilter(const std::string& lobbyName, int above, int below) {
        return false;
    }
    virtual bool CreateRoomForFilter(const std::string& lobbyName, int skill) { return false; }
    virtual void LeaveRoom() {}
    virtual const Properties* roomProperties() const { return nullptr; } // none outside a room
    virtual bool canSetRoomProperties() const { return false; }
    virtual void SetRoomProperties(const Properties& properties) {}
    virtual bool areRoomPropertiesTold() const { return true; } // all that were set here
    // For what only one may have: who comes first gets it, and whoever comes back sees that. While others are
    // here only what is certain can be claimed.
    virtual void Claim(const std::string& what, bool isCertain) {}
    virtual std::optional<bool> isClaimOurs(const std::string& what) const { return {}; } // nobody's yet
    virtual void SetPlayerProperties(const Properties& properties) {}
    virtual const Property* opponentProperty(const std::string& name) const { return nullptr; } // none yet

    // ---- Writing a message ----
    virtual void BeginWrite(int messageType) {}
    virtual void AddInt(int) {}
    virtual void AddFloat(float) {}
    virtual void AddString(std::string_view) {}
    virtual void AddBool(bool) {}
    virtual void AddBytes(std::span<const uint8_t>) {}
    virtual void AddVector3(Vector3 v) {
        AddFloat(v.x);
        AddFloat(v.y);
        AddFloat(v.z);
    }
    virtual void AddQuaternion(Quaternion q) {
        AddFloat(q.x);
        AddFloat(q.y);
        AddFloat(q.z);
        AddFloat(q.w);
    }
    virtual void AddFloatRange(FloatRange range) {
        AddFloat(range.min);
        AddFloat(range.max);
    }
    virtual void EndWrite() {}
    virtual bool isMessageTooLong() const { return false; } // such a one is never sent
    // To the others in the room. What is not reliable may be lost or late; each channel keeps its order.
    virtual void Send(bool isReliable, int channel) {}
    virtual void SendPing(bool isReliable, int channel) { Send(isReliable, channel); } // comes back to us
    void Send(KoruNetworkMessageType type, bool isReliable, int channel) {
        BeginWrite(type);
        EndWrite();
        Send(isReliable, channel);
    }
    void SendPing(KoruNetworkMessageType type, bool isReliable, int channel) {
        BeginWrite(type);
        EndWrite();
        SendPing(isReliable, channel);
    }
    void BeginWrite(KoruNetworkMessageType type) { BeginWrite(static_cast<int>(type)); }

    // ---- Reading one ----
    // Opens the next message for the deserializer and tells whether a further one waits. What is damaged, or
    // holds numbers that are none, goes unread: the deserializer is left at once, by an exception that ends
    // here. So it changes nothing before it has read all.
    virtual bool PollMessage(KoruNetworkDeserializer& deserializer) { return false; }
    virtual bool HasData() const { return false; }
    virtual void ClearBuffers() {}
    int curMessageProtocolVersion = 0; // the sender's, while one is open

    virtual void BeginRead() {}
    virtual int GetInt() { return 0; }
    virtual float GetFloat() { return 0; }
    virtual std::string GetString() { return {}; }
    virtual bool GetBool() { return false; }
    virtual std::vector<uint8_t> GetBytes() { return {}; }
    virtual Vector3 GetVector3() {
        const float x = GetFloat(), y = GetFloat(), z = GetFloat();
        return {x, y, z};
    }
    virtual Quaternion GetQuaternion() {
        const float x = GetFloat(), y = GetFloat(), z = GetFloat(), w = GetFloat();
        return {x, y, z, w};
    }
    virtual FloatRange GetFloatRange() {
        const float min = GetFloat(), max = GetFloat();
        return {min, max};
    }
    // How many entries follow, each of at least so many bytes. More than the message can hold is damage.
    virtual int GetCount(int bytesEach) { return GetInt(); }
    virtual void EndRead() {}
};
