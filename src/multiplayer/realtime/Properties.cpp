#include "multiplayer/realtime/Properties.h"

#include <algorithm>

namespace {

enum class PropertyKind : uint8_t { Number, Real, Text, Block };

void WriteProperty(ByteWriter& bytes, const Property& property) {
    bytes.bytes.push_back(static_cast<uint8_t>(property.index()));
    if (const auto* number = std::get_if<int32_t>(&property)) bytes.Int(*number);
    if (const auto* real = std::get_if<float>(&property)) bytes.Float(*real);
    if (const auto* text = std::get_if<std::string>(&property)) bytes.Text(*text);
    if (const auto* block = std::get_if<Bytes>(&property)) bytes.Block(*block);
}

Property ReadProperty(ByteReader& bytes) {
    switch (static_cast<PropertyKind>(bytes.Byte())) {
    case PropertyKind::Real:
        return bytes.Float();
    case PropertyKind::Text:
        return bytes.Text();
    case PropertyKind::Block:
        return bytes.Block();
    default:
        return bytes.Int();
    }
}

// An evening of frames fits in, and the service carries it in one message.
constexpr size_t longestName = 128, longestValue = 64 << 10, mostBytes = 512 << 10, mostValues = 4096;
constexpr int32_t latestStamp = 1'000'000'000; // one more than that is still a number

size_t SizeOf(const std::string& name, const Property& property) {
    const auto* text = std::get_if<std::string>(&property);
    const auto* block = std::get_if<Bytes>(&property);
    return 16 + name.size() + (text ? text->size() : block ? block->size() : 0);
}

} // namespace

SharedProperties::Stamp SharedProperties::Newest() const {
    Stamp newest;
    for (const auto& [name, stamp] : stamps)
        newest = std::max(newest, stamp);
    return newest;
}

void SharedProperties::Set(const Properties& changed, int writer) {
    const Stamp stamp{Newest().time + 1, writer};
    for (const auto& [name, value] : changed) {
        values[name] = value;
        stamps[name] = stamp;
    }
}

bool SharedProperties::Merge(const SharedProperties& others) {
    bool isNew = false;
    for (const auto& [name, stamp] : others.stamps) {
        if (stamps.contains(name) && stamp <= stamps[name]) continue;
        stamps[name] = stamp;
        values[name] = others.values.at(name);
        isNew = true;
    }
    return isNew;
}

size_t SharedProperties::Size() const {
    size_t size = 0;
    for (const auto& [name, value] : values)
        size += SizeOf(name, value);
    return size;
}

void SharedProperties::KeepWhatFits(const SharedProperties& known) {
    size_t bytes = known.Size(), count = known.values.size();
    for (auto value = values.begin(); value != values.end();) {
        const auto& [name, property] = *value;
        const Stamp stamp = stamps.at(name);
        const auto old = known.values.find(name);
        const size_t size = SizeOf(name, property),
                     replaced = old == known.values.end() ? 0 : SizeOf(name, old->second);
        const bool isSound = stamp.time >= 0 && stamp.time <= latestStamp && name.size() <= longestName &&
                             size <= longestName + longestValue;
        const bool hasRoom = size <= replaced ||
                             (bytes - replaced + size <= mostBytes && count + (replaced == 0) <= mostValues);
        if (isSound && hasRoom) {
            bytes += size - replaced;
            count += replaced == 0;
            ++value;
        } else {
            stamps.erase(name);
            value = values.erase(value);
        }
    }
}

// Of all stamps: two who wrote at once may have the newest in common and not the rest.
int64_t SharedProperties::Summary() const {
    uint64_t sum = 0;
    for (const auto& [name, stamp] : stamps)
        sum = sum * 1099511628211ull +
              (uint64_t{static_cast<uint32_t>(stamp.time)} << 32 | static_cast<uint32_t>(stamp.writer));
    return static_cast<int64_t>(sum);
}

void SharedProperties::Write(ByteWriter& bytes) const {
    bytes.Int(static_cast<int32_t>(values.size()));
    for (const auto& [name, value] : values) {
        const Stamp stamp = stamps.at(name);
        bytes.Text(name);
        bytes.Int(stamp.time);
        bytes.Int(stamp.writer);
        WriteProperty(bytes, value);
    }
}

SharedProperties SharedProperties::Read(ByteReader& bytes) {
    SharedProperties read;
    for (int left = bytes.Count(11); left > 0 && !bytes.IsDamaged(); left--) {
        const std::string name = bytes.Text();
        const int32_t time = bytes.Int(), writer = bytes.Int();
        read.stamps[name] = {time, writer};
        read.values[name] = ReadProperty(bytes);
    }
    return read;
}
