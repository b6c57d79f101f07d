#include "economy/CollectableItemsManager.h"

#include "profile/KoruPlayerSettings.h"

namespace {

template<class T> std::shared_ptr<T>& Make(std::shared_ptr<T>& record) {
    if (!record) record = std::make_shared<T>();
    return record;
}

template<class T> T& FindOrAdd(RecordList<T>& list, const std::string& name) {
    for (const auto& entry : list)
        if (entry->name == name) return *entry;
    T& entry = list.AddNew();
    entry.name = name;
    return entry;
}

ProtoModels::CollectableItemsModel& Model() {
    return *Make(KoruPlayerSettings::instance()->Model().collectableItems);
}

} // namespace

CollectableItemsManager::Item& CollectableItemsManager::GetItem(const std::string& name) {
    return FindOrAdd(Model().items, name);
}

CollectableItemsManager::ConsumableChalk& CollectableItemsManager::GetChalk(const std::string& name) {
    return FindOrAdd(Make(Model().consumableChalks)->chalks, name);
}

void CollectableItemsManager::Save() { KoruPlayerSettings::instance()->Save(); }
