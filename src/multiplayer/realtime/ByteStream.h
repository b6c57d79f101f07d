#pragma once

#include "base/Bytes.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

// Values in a row, as devices exchange them: little-endian numbers, texts behind their length.
class ByteWriter {
public:
    Bytes bytes;

    void Int(int32_t value) { Number(static_cast<uint32_t>(value), 4); }
    void Long(int64_t value) { Number(static_cast<uint64_t>(value), 8); }
    void Float(float value);
    void Bool(bool value) { bytes.push_back(value); }
    void Text(std::string_view text); // UTF-8 behind a length of 7 bits a byte
    void Block(std::span<const uint8_t> block);

private:
    void Number(uint64_t value, int size);
};

// Reads them back. Whatever the bytes say, nothing beyond their end is touched: from there on all values are
// 0 and the reader says that it is damaged.
class ByteReader {
public:
    explicit ByteReader(std::span<const uint8_t> bytes) : rest(bytes) {}

    uint8_t Byte() { return static_cast<uint8_t>(Number(1)); }
    int32_t Int() { return static_cast<int32_t>(Number(4)); }
    int64_t Long() { return static_cast<int64_t>(Number(8)); }
    float Float(); // one that is no number is damage
    bool Bool() { return Number(1) != 0; }
    std::string Text();
    Bytes Block();
    // How many entries follow, each of at least so many bytes.
    int Count(size_t bytesEach);

    bool IsDamaged() const { return damaged; }
    size_t Left() const { return rest.size(); }

private:
    std::span<const uint8_t> Take(size_t size);
    uint64_t Number(int size);

    std::span<const uint8_t> rest;
    bool damaged = false;
};
