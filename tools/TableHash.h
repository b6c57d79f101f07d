#pragma once

#include <bit>
#include <cstdint>

// Tells two tables apart by the last bit of any ball.
struct TableHash {
    uint64_t value = 14695981039346656037ull;

    void Add(uint32_t word) { value = (value ^ word) * 1099511628211ull; }
    template<class... Floats> void AddBits(Floats... values) { (Add(std::bit_cast<uint32_t>(values)), ...); }
};
