/*
 * Builds the kind of cloud save named in the config and installs it through
 * KoruFileIOCloudSync::Use, tied to the lifetime of a per-game object.
 */
#include "profile/cloud/ChooseCloudKind.h"

#include "foundation/core/ConfigBase.h"
#include "profile/cloud/KoruCloudSyncFileIOSync.h"
#include "profile/cloud/KoruSnapshotCloudSync.h"
#include "profile/cloud/KoruWhisperSyncFileIOSync.h"

namespace {

std::unique_ptr<KoruFileIOCloudSync> Make(ConfigBase::KoruFileIOCloudSyncTypes type) {
    using Type = ConfigBase::KoruFileIOCloudSyncTypes;
    if (type == Type::WhisperSync) return std::make_unique<KoruWhisperSyncFileIOSync>();
    if (type == Type::KoruCloudSync) return std::make_unique<KoruCloudSyncFileIOSync>();
    if (type == Type::KoruSnapshotCloudSync) return std::make_unique<KoruSnapshotCloudSync>();
    // Any other type gets the plain base class, so Make never returns null.
    return std::make_unique<KoruFileIOCloudSync>();
}

// The kind goes with its game.
struct ChosenKind {
    ChosenKind() { KoruFileIOCloudSync::Use(Make(ConfigBase::instance()->cloudSyncType)); }
    // Takes the kind out again, so none outlives the object that installed it.
    ~ChosenKind() { KoruFileIOCloudSync::Use(nullptr); }
};

} // namespace

void ChooseCloudKind() {
    static PerGame<ChosenKind> chosen;
    // The object holds no data; it is wanted only for what its constructor and destructor do.
    static_cast<void>(*chosen);
}
