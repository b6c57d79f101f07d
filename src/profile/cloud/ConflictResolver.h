#pragma once

#include "engine/data/DataAsset.h"

#include <string>
#include <vector>

class KoruCloudSyncFileIOSync;

// Which records follow the player to other devices, and what happens around their way there.
class ConflictResolverBase : public DataAsset {
public:
    // assets/data/KoruServerAssets/ConflictResolver.json. None without such a file, and the log says so.
    static ConflictResolverBase* instance();
    static std::vector<std::string> SyncedFiles(); // none without the asset

    virtual void OnConflict(KoruCloudSyncFileIOSync&) {} // the server has answered for single files
    virtual void OnConflict() {}                         // the server's files have taken the place of ours
    virtual void OnBeginSync() {}
    virtual std::vector<std::string> FilesToSync() const { return {}; }

    FIELDS(ConflictResolverBase, DataAsset)
};

class ConflictResolverKoruBrisa2015 : public ConflictResolverBase {
public:
    std::vector<std::string> filesToSync;

    using ConflictResolverBase::OnConflict;
    void OnConflict() override; // everybody reads his record anew
    std::vector<std::string> FilesToSync() const override { return filesToSync; }

    FIELDS(ConflictResolverKoruBrisa2015, ConflictResolverBase, filesToSync)
};
