#include "ai/GaussDistribution.h"

#include "base/ExactMaths.h"
#include "base/Random.h"
#include "base/Vector.h"

#include <cmath>

const std::array<float, 310>& GaussDistribution::standardNormalTable() {
    static const auto table = [] {
        std::array<float, 310> entries;
        for (size_t i = 0; i < entries.size(); i++) {
            const double chance = 0.5 * std::erf(static_cast<double>(i) * 0.01 / std::sqrt(2.0));
            // Five decimals, as in print: whatever the C library's last bit is, the entries are the same.
            entries[i] = static_cast<float>(std::round(chance * 1e5) / 1e5);
        }
        return entries;
    }();
    return table;
}

float GaussDistribution::Next() {
    if (_spareValue) {
        const float spare = *_spareValue;
        _spareValue.reset();
        return spare;
    }
    float u, v, s;
    do {
        u = 2 * Chance::Search().Value() - 1;
        v = 2 * Chance::Search().Value() - 1;
        s = u * u + v * v;
    } while (!(s > 0 && s <= 1));
    const float m = std::sqrt(-2 * Exact::Log(s) / s);
    _spareValue = u * m;
    return v * m;
}

bool GaussDistribution::getDecissionWithSuccess(float success) {
    return success != 0 && std::fabs(Next()) < GetStandardDeviationForProbability(success);
}

float GaussDistribution::GetStandardDeviationForProbability(float probability) {
    const auto& table = standardNormalTable();
    const float half = Clamp01(probability) / 2;
    size_t low = 0, high = table.size() - 1;
    while (high - low >= 2) {
        const size_t middle = (low + high) / 2;
        if (table[middle] == half) return standardNormalTableCoarsnes * static_cast<float>(middle);
        (table[middle] < half ? low : high) = middle;
    }
    return Lerp(standardNormalTableCoarsnes * static_cast<float>(low),
                standardNormalTableCoarsnes * static_cast<float>(high),
                InverseLerp(table[low], table[high], half));
}
