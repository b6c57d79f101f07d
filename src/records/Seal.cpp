#include "records/Seal.h"

#include <algorithm>
#include <array>

namespace {

// The highest field number there is, with a fixed value of four bytes.
constexpr std::array<uint8_t, 5> header{0xFD, 0xFF, 0xFF, 0xFF, 0x0F};
constexpr size_t sealSize = header.size() + 4;

// CRC-32: finds every damage to a few neighbouring bytes.
std::array<uint8_t, 4> Check(std::span<const uint8_t> bytes) {
    static constexpr auto table = [] {
        std::array<uint32_t, 256> made{};
        for (uint32_t i = 0; i < made.size(); i++) {
            made[i] = i;
            for (int bit = 0; bit < 8; bit++)
                made[i] = made[i] >> 1 ^ (made[i] & 1 ? 0xEDB88320u : 0);
        }
        return made;
    }();
    uint32_t check = ~0u;
    for (const uint8_t byte : bytes)
        check = table[(check ^ byte) & 0xFF] ^ check >> 8;
    check = ~check;
    return {static_cast<uint8_t>(check), static_cast<uint8_t>(check >> 8), static_cast<uint8_t>(check >> 16),
            static_cast<uint8_t>(check >> 24)};
}

} // namespace

void Seal(Bytes& record) {
    const auto check = Check(record);
    record.insert(record.end(), header.begin(), header.end());
    record.insert(record.end(), check.begin(), check.end());
}

bool HasSeal(std::span<const uint8_t> bytes) {
    return bytes.size() >= sealSize && std::ranges::equal(bytes.last(sealSize).first(header.size()), header);
}

std::optional<std::span<const uint8_t>> OpenSeal(std::span<const uint8_t> bytes) {
    if (!HasSeal(bytes)) return bytes;
    const auto record = bytes.first(bytes.size() - sealSize);
    if (!std::ranges::equal(bytes.last(4), Check(record))) return std::nullopt;
    return record;
}
