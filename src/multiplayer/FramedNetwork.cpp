#include "multiplayer/FramedNetwork.h"

#include "base/Log.h"

#include <algorithm>

void FramedNetwork::BeginWrite(int messageType) {
    written.bytes.clear();
    written.Int(0); // the length, once it is known
    written.Int(ownVersion);
    written.Int(messageType);
}

void FramedNetwork::EndWrite() {
    ByteWriter length;
    length.Int(static_cast<int32_t>(written.bytes.size()));
    std::ranges::copy(length.bytes, written.bytes.begin());
}

void FramedNetwork::Receive(Bytes frame) {
    if (frame.size() >= roomForFrames) return Log::Warning("A message that is too long was dropped");
    if (waiting + frame.size() >= roomForFrames) ClearBuffers();
    waiting += frame.size();
    frames.push_back(std::move(frame));
    onMessageReceived(*this);
}

void FramedNetwork::ClearBuffers() {
    frames.clear();
    waiting = 0;
}

bool FramedNetwork::PollMessage(KoruNetworkDeserializer& deserializer) {
    if (frames.empty()) return false;
    const Bytes frame = std::move(frames.front());
    frames.pop_front();
    waiting -= frame.size();
    const ByteReader outer = open; // whoever reads one message may poll the next
    open = ByteReader(frame);
    try {
        if (GetInt() != static_cast<int>(frame.size())) throw Damaged();
        curMessageProtocolVersion = GetInt();
        deserializer.Deserialize(GetInt(), *this);
    } catch (const Damaged&) {
        Log::Warning("A damaged message was dropped");
    }
    open = outer;
    return HasData();
}

int FramedNetwork::GetCount(int bytesEach) {
    const int count = open.Count(static_cast<size_t>(bytesEach));
    if (open.IsDamaged()) throw Damaged();
    return count;
}
