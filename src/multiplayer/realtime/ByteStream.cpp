#include "multiplayer/realtime/ByteStream.h"

#include <bit>
#include <cmath>

void ByteWriter::Number(uint64_t value, int size) {
    for (int i = 0; i < size; i++)
        bytes.push_back(static_cast<uint8_t>(value >> 8 * i));
}

void ByteWriter::Float(float value) { Number(std::bit_cast<uint32_t>(value), 4); }

void ByteWriter::Text(std::string_view text) {
    size_t length = text.size();
    for (; length >= 0x80; length >>= 7)
        bytes.push_back(static_cast<uint8_t>(length | 0x80));
    bytes.push_back(static_cast<uint8_t>(length));
    bytes.insert(bytes.end(), text.begin(), text.end());
}

void ByteWriter::Block(std::span<const uint8_t> block) {
    Int(static_cast<int32_t>(block.size()));
    bytes.insert(bytes.end(), block.begin(), block.end());
}

std::span<const uint8_t> ByteReader::Take(size_t size) {
    if (size > rest.size()) {
        damaged = true;
        rest = {};
        return {};
    }
    const auto taken = rest.first(size);
    rest = rest.subspan(size);
    return taken;
}

uint64_t ByteReader::Number(int size) {
    uint64_t value = 0;
    int shift = 0;
    for (const uint8_t byte : Take(static_cast<size_t>(size))) {
        value |= uint64_t{byte} << shift;
        shift += 8;
    }
    return value;
}

float ByteReader::Float() {
    const float value = std::bit_cast<float>(static_cast<uint32_t>(Number(4)));
    if (std::isfinite(value)) return value;
    damaged = true;
    return 0;
}

std::string ByteReader::Text() {
    size_t length = 0;
    for (int shift = 0;; shift += 7) {
        const uint64_t byte = Number(1);
        length |= static_cast<size_t>(byte & 0x7F) << shift;
        if (byte < 0x80) break;
        if (shift == 28) damaged = true, rest = {}; // longer than any text
    }
    const auto text = Take(length);
    return {text.begin(), text.end()};
}

Bytes ByteReader::Block() {
    const auto block = Take(static_cast<size_t>(Count(1)));
    return {block.begin(), block.end()};
}

int ByteReader::Count(size_t bytesEach) {
    const int32_t count = Int();
    if (count >= 0 && static_cast<size_t>(count) <= rest.size() / bytesEach) return count;
    damaged = true;
    rest = {};
    return 0;
}
