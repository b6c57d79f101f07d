/*
 * Lays out a sequence of loot boxes that depends only on the settings and the seed: first the
 * fixed set, then places filled family by family, with the filler type in the gaps. Families run
 * in list order, and a later one may clear boxes of an earlier one.
 */
#include "boxes/LootBoxesDB.h"

#include <algorithm>
#include <optional>

BoxDropRates BoxDropRateGenerator::GenerateDropRates() const {
    Random chance(static_cast<uint64_t>(seed));
    const int set = static_cast<int>(setTypes.size()), length = std::max(0, totalCount - set);
    std::vector<std::optional<LootBoxType>> places(static_cast<size_t>(length));
    const auto at = [&](int place) -> auto& {
        // Places form a ring: with 96 of them, -1 means 95.
        return places[static_cast<size_t>((place % length + length) % length)];
    };
    for (const BoxFrequency& family : frequencies) {
        int start = family.startOccurenceRange.Random(chance), opened = 0;
        if (length == 0 || family.totalCount < 1 || family.boxTypeList.empty()) continue;
        const float step = static_cast<float>(totalCount) / static_cast<float>(family.totalCount);
        for (int i = 0; i < set; i++) {
            if (!std::ranges::count(family.boxTypeList, setTypes[static_cast<size_t>(i)])) continue;
            opened++;
            // With step 10, a set of 4 and i = 1, start is 7, which is position 11 of the whole
            // sequence, ten after position 1.
            start = MathEx::RoundToInt(step) + i - set; // the family goes on after its last one of the set
        }
        for (int k = opened; k < family.totalCount; k++) {
            int place = start + MathEx::RoundToInt(step * static_cast<float>(k - opened));
            if (k >= 1) place += family.offsetRange.Random(chance);
            for (int looked = 0; at(place) && looked < length; looked++)
                place++;
            const LootBoxType type = family.boxTypeList[static_cast<size_t>(k) % family.boxTypeList.size()];
            const IntRange around = family.destroyBoxesAroundRange;
            // Equal types go too, even of the same family; only higher ones stay.
            for (int near = place + around.min; near <= place + around.max; near++)
                if (at(near) <= type) at(near).reset();
            at(place) = type;
        }
    }
    BoxDropRates rates;
    for (const LootBoxType type : setTypes)
        rates.boxes.push_back({type});
    for (const auto& type : places)
        rates.boxes.push_back({type.value_or(fillerBoxType)});
    return rates;
}
