#include "economy/CollectableItemsManager.h"

#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

namespace {

ProtoModels::CollectableItemsModel& Model() {
    return KoruPlayerSettings::instance()->model.Complete(
        [](auto& player) -> auto& { return FindOrMake(player.collectableItems); });
}

} // namespace

CollectableItemsManager::Item& CollectableItemsManager::GetItem(const std::string& name) {
    return FindOrMake(Model().items, &Item::name, name, [this] { Save(); });
}

CollectableItemsManager::ConsumableChalk& CollectableItemsManager::GetChalk(const std::string& name) {
    auto& chalks = FindOrMake(Model().consumableChalks).chalks;
    return FindOrMake(chalks, &ConsumableChalk::name, name, [this] { Save(); });
}

void CollectableItemsManager::Save() { KoruPlayerSettings::instance()->Save(); }
