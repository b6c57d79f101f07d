/*
 * Builds the id from the top four bits of 32 draws; the fixed version digit uses up a draw too.
 */
#include "base/Guid.h"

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
