#include "records/Wire.h"

#include "records/ProtoSerializer.h"

#include <bit>

static_assert(std::endian::native == std::endian::little, "fixed values are stored little-endian");

// Most records are shorter than 128 bytes and their length takes the one byte that is kept free for it.
size_t WireWriter::Begin() {
    MakeRoom(1);
    return ++used;
}

void WireWriter::End(size_t begin) {
    const size_t size = used - begin;
    size_t more = 0;
    for (size_t rest = size >> 7; rest > 0; rest >>= 7)
        more++;
    if (more > 0) {
        MakeRoom(more);
        std::memmove(buffer.data() + begin + more, buffer.data() + begin, size);
    }
    used = begin - 1;
    Varint(size);
    used += size;
}

Bytes WireWriter::Take() {
    buffer.resize(used);
    used = 0;
    return std::move(buffer);
}

bool WireReader::IsRecord(std::span<const uint8_t> bytes) {
    try {
        for (WireReader wire(bytes); wire.Next();)
            wire.Skip();
        return true;
    } catch (const RecordError&) {
        return false;
    }
}

void WireReader::FailAtHeader() { throw RecordError("a field without a valid number"); }

void WireReader::FailAtType() const {
    throw RecordError("field " + std::to_string(Number()) + " is of another kind");
}

uint64_t WireReader::LongVarint() {
    uint64_t value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
        if (AtEnd()) throw RecordError("the record ends in the middle of a number");
        const uint8_t byte = *at++;
        value |= static_cast<uint64_t>(byte & 0x7F) << shift;
        if (byte < 0x80) return value;
    }
    throw RecordError("a number of more than ten bytes");
}

void WireReader::FailAtEnd() { throw RecordError("a value reaches beyond its record"); }

std::span<const uint8_t> WireReader::Skip() {
    const uint8_t* start = fieldStart;
    SkipValue(0);
    return {start, at};
}

void WireReader::SkipValue(int depth) {
    switch (Type()) {
    case WireType::Varint:
        Varint();
        return;
    case WireType::Fixed64:
        Take(8);
        return;
    case WireType::Fixed32:
        Take(4);
        return;
    case WireType::Length:
        Block();
        return;
    case WireType::GroupStart: {
        const uint32_t group = Number();
        while (depth < 50 && Next()) {
            if (Type() != WireType::GroupEnd)
                SkipValue(depth + 1);
            else if (Number() == group)
                return;
            else
                break;
        }
        break;
    }
    case WireType::GroupEnd:
        break;
    }
    throw RecordError("a field of an unknown kind");
}
