#pragma once

#include "multiplayer/KoruNetwork.h"
#include "multiplayer/realtime/ByteStream.h"

#include <deque>

// Messages as frames of bytes: the length of the whole, the version of the sender and the kind of message,
// then its fields as they were added. Who derives from it carries the frames.
class FramedNetwork : public KoruNetwork {
public:
    static constexpr size_t roomForFrames = 1024; // for all that nobody has read yet, one byte short

    void BeginWrite(int messageType) override;
    using KoruNetwork::BeginWrite;
    void AddInt(int value) override { written.Int(value); }
    void AddFloat(float value) override { written.Float(value); }
    void AddString(std::string_view text) override { written.Text(text); }
    void AddBool(bool value) override { written.Bool(value); }
    void AddBytes(std::span<const uint8_t> bytes) override { written.Block(bytes); }
    void EndWrite() override;
    bool isMessageTooLong() const override { return written.bytes.size() >= roomForFrames; }

    bool PollMessage(KoruNetworkDeserializer& deserializer) override;
    bool HasData() const override { return !frames.empty(); }
    void ClearBuffers() override;
    int GetInt() override { return Checked(&ByteReader::Int); }
    float GetFloat() override { return Checked(&ByteReader::Float); }
    std::string GetString() override { return Checked(&ByteReader::Text); }
    bool GetBool() override { return Checked(&ByteReader::Bool); }
    std::vector<uint8_t> GetBytes() override { return Checked(&ByteReader::Block); }
    int GetCount(int bytesEach) override;

protected:
    explicit FramedNetwork(int version) : ownVersion(version) {}

    const Bytes& Frame() const { return written.bytes; } // to be sent
    // One came. When there is no room left, it takes the place of all that waits.
    void Receive(Bytes frame);

private:
    struct Damaged {}; // leaves the deserializer

    template<class T> T Checked(T (ByteReader::*get)()) {
        T value = (open.*get)();
        if (open.IsDamaged()) throw Damaged();
        return value;
    }

    const int ownVersion;
    ByteWriter written;
    std::deque<Bytes> frames;
    size_t waiting = 0; // bytes
    ByteReader open{{}};
};
