#pragma once

#include "base/Files.h"

#include <cstring>
#include <string_view>

// The byte level of Protocol Buffers: numbers of variable length, fixed values and lengths.

enum class WireType : uint32_t {
    Varint = 0,
    Fixed64 = 1,
    Length = 2,
    GroupStart = 3,
    GroupEnd = 4,
    Fixed32 = 5
};

class WireWriter {
public:
    size_t Position() const { return used; }

    void Header(uint32_t number, WireType type) { Varint(number << 3 | static_cast<uint32_t>(type)); }
    void Varint(uint64_t value) {
        MakeRoom(10);
        while (value >= 0x80) {
            buffer[used++] = static_cast<uint8_t>(value | 0x80);
            value >>= 7;
        }
        buffer[used++] = static_cast<uint8_t>(value);
    }
    void Fixed(float value) { Raw(&value, sizeof value); }
    void Fixed(double value) { Raw(&value, sizeof value); }
    void Text(std::string_view text) {
        Varint(text.size());
        Raw(text.data(), text.size());
    }
    void Raw(const void* bytes, size_t size) {
        MakeRoom(size);
        if (size > 0) std::memcpy(buffer.data() + used, bytes, size);
        used += size;
    }

    // What is written between the two gets its length in front.
    size_t Begin();
    void End(size_t begin);

    Bytes Take();

private:
    void MakeRoom(size_t size) {
        if (used + size > buffer.size()) buffer.resize((used + size) * 2 + 256);
    }

    Bytes buffer;
    size_t used = 0;
};

// Every read throws a RecordError when the input ends too early or is no such thing.
class WireReader {
public:
    explicit WireReader(std::span<const uint8_t> bytes) : at(bytes.data()), end(at + bytes.size()) {}
    static bool IsRecord(std::span<const uint8_t> bytes); // of whatever kind

    // False at the end of the input.
    bool Next() {
        if (AtEnd()) return false;
        fieldStart = at;
        const uint64_t next = Varint();
        if (next < 8 || next > UINT32_MAX) FailAtHeader();
        header = static_cast<uint32_t>(next);
        return true;
    }
    uint32_t Number() const { return header >> 3; }
    WireType Type() const { return static_cast<WireType>(header & 7); }
    void Expect(WireType type) const {
        if (Type() != type) FailAtType();
    }
    // The whole field that Next met, header and all. Skips it.
    std::span<const uint8_t> Skip();

    bool AtEnd() const { return at == end; }
    uint64_t Varint() {
        if (at != end && at[0] < 0x80) return *at++;
        if (end - at >= 2 && at[1] < 0x80) {
            at += 2;
            return (at[-2] & 0x7Fu) | static_cast<uint64_t>(at[-1]) << 7;
        }
        return LongVarint();
    }
    template<class Number> Number Fixed() {
        Number value;
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }
    // Bytes with their length in front.
    std::span<const uint8_t> Block() { return Take(Varint()); }

private:
    std::span<const uint8_t> Take(uint64_t size) {
        if (size > static_cast<uint64_t>(end - at)) FailAtEnd();
        const std::span<const uint8_t> taken(at, static_cast<size_t>(size));
        at += size;
        return taken;
    }
    [[noreturn]] static void FailAtEnd();
    [[noreturn]] static void FailAtHeader();
    [[noreturn]] void FailAtType() const;
    uint64_t LongVarint();
    void SkipValue(int depth);

    const uint8_t* at;
    const uint8_t* end;
    const uint8_t* fieldStart = nullptr;
    uint32_t header = 0;
};
