/*
 * Owns the one kind of cloud save in use; after Use, references from an earlier instance() are no
 * longer valid.
 */
#include "records/KoruFileIOCloudSync.h"

namespace {
std::unique_ptr<KoruFileIOCloudSync> instance_;
}

KoruFileIOCloudSync& KoruFileIOCloudSync::instance() {
    if (!instance_) instance_ = std::make_unique<KoruFileIOCloudSync>();
    return *instance_;
}

void KoruFileIOCloudSync::Use(std::unique_ptr<KoruFileIOCloudSync> kind) { instance_ = std::move(kind); }
