/*
 * Shows the stats of the cue in use as rows with sliders and writes what the sliders say straight
 * into the loaded catalogue. OnEnabled picks the cue and its level and sets up a row for each
 * displayed property. From then on a row works alone: it remembers cue index, level and property,
 * and UpdateValue finds the parameters again through them.
 */
#include "screens/cues/ConfigureCueScreen.h"

#include "cues/PoolCueConfig.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/Operations.h"
#include "engine/widgets/UISlider.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <cmath>

DESCRIBED(ConfigureCueProperty)
DESCRIBED(ConfigureCueScreen)

void ConfigureCueProperty::ListOperations(OperationList& list) {
    list.Add("UpdateValue", &ConfigureCueProperty::UpdateValue);
}

void ConfigureCueProperty::Init(const PoolCueDefinition& cue, int newLevel, CuProperty newProperty) {
    // While the index is negative UpdateValue returns at once. Without this, setting the slider of
    // a row that is used again would write the new stat into the cue, level and property it showed
    // before.
    cueIndex = -1; // the slider speaks up when it is set
    const float stat =
        cue.upgradeableParams[static_cast<size_t>(newLevel)].GetStatsValueForPropertyType(newProperty);
    slider->SetValue(stat);
    cueIndex = cue.index;
    level = newLevel;
    property = newProperty;
    Loc::ChangeText(nameLabel, PoolCueDefinition::GetPropertyName(property));
    // Stats are shown in hundredths, rounded to the nearest: 0.256 is shown as 26.
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(stat * 100)));
}

void ConfigureCueProperty::UpdateValue() {
    if (cueIndex < 0) return;
    PoolCueConfig& catalogue = *PoolCueConfig::instance();
    // A reference into the catalogue, not a copy, so the change reaches whatever reads these
    // parameters next.
    PoolCueParams& params =
        catalogue.cueDefinitions[static_cast<size_t>(cueIndex)].upgradeableParams[static_cast<size_t>(level)];
    std::vector<CuProperty> changed{property};
    // A_i_mBack has to move along with A_i_m, or the two would drift apart when the slider moves.
    // Both get the same stat, but each looks up its own value in the distribution.
    if (property == CuProperty::A_i_m) changed.push_back(CuProperty::A_i_mBack);
    for (const CuProperty each : changed) {
        // A stat and its value are stored separately. The slider gives the stat, the distribution
        // turns it into the value, and both are written so that they keep matching.
        params.SetValueForPropertyType(each,
                                       catalogue.mainAbsoluteDistribution.GetValue(each, slider->Value()));
        params.SetStatsValueForPropertyType(each, slider->Value());
    }
    UITools::ChangeText(valueLabel, static_cast<int64_t>(std::lround(slider->Value() * 100)));
}

void ConfigureCueScreen::ListOperations(OperationList& list) {
    list.Add("OnBack", &ConfigureCueScreen::OnBack);
}
void ConfigureCueScreen::OnBack() { NavigationManager::instance()->Pop(); }
void ConfigureCueScreen::Open() { NavigationManager::Open<ConfigureCueScreen>(); }

void ConfigureCueScreen::OnEnabled() {
    const PoolCueProperties used = PoolCueConfig::instance()->GetUsedCueProperties();
    propertiesPool.ClearPool(false);
    if (used.cue && used.cue->isCollectable()) {
        // Levels count from 0 here and from 1 for the reader. With four levels, a used level of 5
        // becomes 3 and is shown as level 4.
        const int level = std::clamp(used.level, 0, static_cast<int>(used.cue->upgradeableParams.size()) - 1);
        Loc::ChangeText(mainLabel, Loc::Format("{0}, level {1}", used.cue->cueName, level + 1));
        for (const auto& shown : PoolCueConfig::instance()->displayProperties)
            if (auto* row = propertiesPool.NextElement<ConfigureCueProperty>())
                row->Init(*used.cue, level, shown.property);
    }
    propertiesPool.HideUnused();
}
