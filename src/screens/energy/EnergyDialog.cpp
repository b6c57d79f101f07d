#include "screens/energy/EnergyDialog.h"

#include "cues/PoolCueConfig.h"
#include "economy/EnergyManager.h"
#include "play/IStage.h"
#include "screens/energy/MultiplePackEnergyDialog.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(EnergyDialog)

namespace {

float EnergyFor(const IStage& stage) {
    const int cost = stage.GetEnergyCost();
    return cost > 0 ? static_cast<float>(PoolCueConfig::instance()->GetEnergyRequired(cost).endEnergy) : 0;
}

} // namespace

void EnergyDialog::Show(const EnergyDialogSettings& settings) {
    NavigationManager* screens = NavigationManager::instance();
    if (auto* dialog = screens ? screens->GetObject<MultiplePackEnergyDialog>() : nullptr)
        dialog->Show(settings);
}

bool EnergyDialog::HasEnoughFor(IStage& stage) {
    return EnergyManager::instance()->HasEnoughEnergy(EnergyFor(stage));
}

void EnergyDialog::SpendFor(IStage& stage, const PoolGameParams&) {
    if (const float energy = EnergyFor(stage); energy > 0) EnergyManager::instance()->SpendEnergy(energy);
}

void EnergyDialog::ShowDialog(IStage& stage) {
    Show({.stage = &stage, .callerType = EnergyDialogSettings::CallerType::Game});
}
