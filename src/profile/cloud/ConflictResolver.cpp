#include "profile/cloud/ConflictResolver.h"

#include "base/Log.h"
#include "foundation/core/RecordFolder.h"

DESCRIBED(ConflictResolverBase)
DESCRIBED(ConflictResolverKoruBrisa2015)

ConflictResolverBase* ConflictResolverBase::instance() {
    auto* resolver = Assets::Find<ConflictResolverBase>("KoruServerAssets/ConflictResolver");
    if (!resolver) Log::Error("No CloudSync resolver defined");
    return resolver;
}

std::vector<std::string> ConflictResolverBase::SyncedFiles() {
    const ConflictResolverBase* resolver = instance();
    return resolver ? resolver->FilesToSync() : std::vector<std::string>{};
}

void ConflictResolverKoruBrisa2015::OnConflict() { RecordFolder::onFilesReplaced()(); }
