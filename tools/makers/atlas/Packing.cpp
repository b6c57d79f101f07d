/*
 * Packs rectangles by remembering, for each strip four pixels wide, how far down it is filled.
 */
#include "atlas/Packing.h"

#include <algorithm>
#include <climits>
#include <numeric>

int Pack(std::vector<Place>& places, int width) {
    constexpr int step = 4;
    std::vector<size_t> order(places.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return places[i].height; });

    std::vector<int> taken(width / step); // how far down each column is full
    for (const size_t i : order) {
        Place& place = places[i];
        // Rounded up to whole strips: a width of 10 takes 3. No rectangle may be wider than the
        // picture.
        const int columns = (place.width + step - 1) / step;
        place.y = INT_MAX;
        for (auto first = taken.begin(); first + columns <= taken.end(); ++first) {
            const int y = *std::max_element(first, first + columns);
            // Among equally high places the leftmost one stays.
            if (y >= place.y) continue;
            place.y = y;
            place.x = static_cast<int>(first - taken.begin()) * step;
        }
        std::fill_n(taken.begin() + place.x / step, columns, place.y + place.height);
    }
    return std::ranges::max(taken);
}
