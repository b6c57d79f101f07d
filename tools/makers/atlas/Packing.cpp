#include "atlas/Packing.h"

#include <algorithm>
#include <numeric>

int Pack(std::vector<Place>& places, int width) {
    std::vector<size_t> order(places.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return places[i].height; });

    int x = 0, y = 0, rowHeight = 0;
    for (const size_t i : order) {
        Place& place = places[i];
        if (x + place.width > width) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        place.x = x;
        place.y = y;
        x += place.width;
        rowHeight = std::max(rowHeight, place.height);
    }
    return y + rowHeight;
}
