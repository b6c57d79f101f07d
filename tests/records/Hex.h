/*
 * Turns records into spaced hex text and back, so that tests can compare the exact bytes a record
 * writes.
 */
#pragma once

#include "records/ProtoIO.h"

#include <cstdio>
#include <sstream>

inline std::string ToHex(std::span<const uint8_t> bytes) {
    std::string text;
    for (const uint8_t byte : bytes) {
        // Room for a space, two digits and the closing zero.
        char digits[4];
        std::snprintf(digits, sizeof digits, text.empty() ? "%02x" : " %02x", byte);
        text += digits;
    }
    return text;
}

// Bytes are parted by white space; std::stoi throws on a word that does not begin as a hex number.
inline Bytes FromHex(const std::string& text) {
    Bytes bytes;
    std::istringstream stream(text);
    for (std::string byte; stream >> byte;)
        bytes.push_back(static_cast<uint8_t>(std::stoi(byte, nullptr, 16)));
    return bytes;
}

// Gives "refused" when the record cannot be serialized, so a test can expect that like any other
// text.
template<class T> std::string Written(const T& record) {
    const auto bytes = ProtoIO::SerializeToByteArray(&record);
    return bytes ? ToHex(*bytes) : "refused";
}

// What a record that was read from these bytes writes again.
template<class T> std::string Rewritten(const std::string& hex) {
    const auto record = ProtoIO::LoadFromByteStream<T>(FromHex(hex));
    return record ? Written(*record) : "refused";
}
