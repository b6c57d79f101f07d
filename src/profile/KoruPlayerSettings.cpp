#include "profile/KoruPlayerSettings.h"

#include "engine/core/GameClock.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/RecordFolder.h"
#include "records/ProtoIO.h"

#include <algorithm>

namespace {

std::shared_ptr<ProtoModels::PlayerModel> NewPlayer() {
    const ConfigBase& config = *ConfigBase::instance();
    const GameClock& clock = GameClock::Current();
    auto player = std::make_shared<ProtoModels::PlayerModel>();
    player->creationTime = clock.UtcNow();
    player->coins = 25;
    player->mood = 0.5f;
    player->lastTimeMoodBoost = clock.LocalNow();
    player->version = config.initialPlayerVersion;
    player->musicVolume = player->sfxVolume = player->ambientVolume =
        static_cast<float>(config.initialVolumeLevel);
    player->language = "English";
    return player;
}

} // namespace

void KoruPlayerSettings::Save() { ProtoIO::SaveToFileCloudSync(PlayerFilename, model); }

void KoruPlayerSettings::ReloadModel() {
    RecordFolder::Open();
    model = ProtoIO::LoadFromFile<PlayerModel>(PlayerFilename);
    if (!model) {
        model = NewPlayer();
        ProtoIO::SaveToFileLater(PlayerFilename, model);
    }
    onModelReplaced();
}

std::string KoruPlayerSettings::IdOfUsedItem(int itemType) const {
    for (const auto& item : model->usedItems)
        if (item->type == itemType) return item->activeId.value_or("");
    return {};
}

void KoruPlayerSettings::SetUsedItem(int itemType, const std::string& itemId) {
    auto& items = model->usedItems.Elements();
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return item->type == itemType; });
    auto& item = found == items.end() ? model->usedItems.AddNew() : **found;
    item.type = itemType;
    item.activeId = itemId;
    Save();
}

std::string KoruPlayerSettings::selectedPoolCueConfig() const {
    return model->selectedPoolCueConfig.value_or("");
}

void KoruPlayerSettings::SetSelectedPoolCueConfig(const std::string& name) {
    if (selectedPoolCueConfig() == name) return;
    model->selectedPoolCueConfig = name;
    Save();
}
