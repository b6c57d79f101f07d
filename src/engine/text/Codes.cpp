#include "engine/text/Codes.h"

#include <openssl/sha.h>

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
