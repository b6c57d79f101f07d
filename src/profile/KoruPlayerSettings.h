#pragma once

#include "engine/core/Event.h"
#include "foundation/core/Singleton.h"
#include "records/models/PlayerModel.h"

#include <memory>
#include <string>

// What the player has and has reached: the one holder of the record in "player.bytes". Whatever changes the
// record saves it; that costs next to nothing.
class KoruPlayerSettings : public SingletonInit<KoruPlayerSettings> {
public:
    static constexpr const char* PlayerFilename = "player.bytes";

    using PlayerModel = ProtoModels::PlayerModel;
    PlayerModel& Model() const { return *model; }
    void Save();

    // Reads the file, or begins a new player. Who keeps pointers into the record hears of it.
    void ReloadModel();
    Event<> onModelReplaced;

    // The equipment in use, by kind; "" when the player has never chosen.
    std::string IdOfUsedItem(int itemType) const;
    void SetUsedItem(int itemType, const std::string& itemId);

    // A catalogue of cues to play with in place of the usual one; "" for that.
    std::string selectedPoolCueConfig() const;
    void SetSelectedPoolCueConfig(const std::string& name);

    float overPocketNominationScale = 1.5f; // of the markers over the pockets; for this run

    void Init() override { ReloadModel(); }

private:
    std::shared_ptr<PlayerModel> model;
};
