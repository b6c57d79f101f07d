#include "engine/text/Codes.h"

#include <openssl/sha.h>

std::string NewGuid(Random& stream) {
    std::string guid;
    for (int i = 0; i < 32; i++) {
        uint32_t digit = stream.Next() >> 28;
        if (i == 12) digit = 4;               // the version
        if (i == 16) digit = 8 | (digit & 3); // the variant
        if (i == 8 || i == 12 || i == 16 || i == 20) guid += '-';
        guid += "0123456789abcdef"[digit];
    }
    return guid;
}

std::array<uint8_t, 32> Sha256(std::span<const uint8_t> bytes) {
    std::array<uint8_t, 32> digest;
    SHA256(bytes.data(), bytes.size(), digest.data());
    return digest;
}

std::array<uint8_t, 32> Sha256(std::string_view text) {
    return Sha256({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
}

std::string PercentEncode(std::string_view text) {
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_.~";
    std::string encoded;
    for (const char c : text) {
        if (plain.find(c) != plain.npos) {
            encoded += c;
            continue;
        }
        const auto byte = static_cast<uint8_t>(c);
        encoded += '%';
        encoded += "0123456789ABCDEF"[byte >> 4];
        encoded += "0123456789ABCDEF"[byte & 15];
    }
    return encoded;
}
