#include "cues/CueSheet.h"

#include "cues/PoolCueConfig.h"

#include <algorithm>

float PoolCueCSVDefinition::GetMaxValueForPropertyType(CuProperty property) const {
    switch (property) {
    case CuProperty::Spin:
        return spin / 100;
    case CuProperty::Power:
    case CuProperty::Break:
        return power / 100;
    case CuProperty::AddedTime:
        return extraTime / 100;
    case CuProperty::A_i_m:
    case CuProperty::A_i_mDst:
    case CuProperty::A_i_mBack:
        return aim / 100;
    default:
        return 0;
    }
}

float PoolCueCSVDefinition::GetValueForPropertyTypeAtLevel(CuProperty property, int level,
                                                           int lastLevel) const {
    const float best = GetMaxValueForPropertyType(property);
    return Lerp(best / 2, best,
                lastLevel > 0 ? static_cast<float>(level) / static_cast<float>(lastLevel) : 1);
}

void MakeLevels(PoolCueDefinition& cue, const PoolCueConfig& catalogue) {
    const std::string wanted = cue.sheet.statsToUseName.empty()
                                   ? std::string(EnumText(cue.cardDefinition.type))
                                   : cue.sheet.statsToUseName;
    const auto table = std::ranges::find(catalogue.upgradeStatsList, wanted, &UpgradeStats::name);
    if (table == catalogue.upgradeStatsList.end() || !cue.upgradeableParams.empty()) return;

    const int last = static_cast<int>(table->stats.size());
    for (int i = 0; i <= last; i++) {
        PoolCueParams& level = cue.upgradeableParams.emplace_back();
        if (i < last) {
            const UpgradeStats::SingleStat& upgrade = table->stats[static_cast<size_t>(i)];
            level.upgradePrice = upgrade.price;
            level.cardsToCollect = upgrade.cardsToCollect;
            level.timeToUpgradeHours = upgrade.timeToUpgradeMinutes / 60;
        }
        for (const CuProperty property :
             {CuProperty::Spin, CuProperty::A_i_m, CuProperty::Power, CuProperty::AddedTime,
              CuProperty::A_i_mDst, CuProperty::A_i_mBack, CuProperty::Break}) {
            const float stat = cue.sheet.GetValueForPropertyTypeAtLevel(property, i, last);
            level.SetStatsValueForPropertyType(property, stat);
            level.SetValueForPropertyType(property,
                                          catalogue.mainAbsoluteDistribution.GetValue(property, stat));
        }
    }

    const PoolCueParams& best = cue.upgradeableParams.back();
    cue.speedRange = {catalogue.minCueSpeedForPower, best.power};
    cue.spinMultiplierXZ = cue.spinMultiplierY = best.spin / 2;
    cue.aimLineLength = best.aimLength;
    cue.aimLineLengthWithDistance = {best.aimLength, best.aimLength * 0.75f}; // shorter from afar
    cue.aimDistance = {0.5f, best.aimDistance};
    cue.addedTime = best.extraTime;
}
