#pragma once

#include "records/models/server/CloudSyncData.h"

#include <string_view>

// The first file of this name; none without one.
inline const ProtoModels::CloudSyncData::CloudSyncFile* FindCloudFile(const ProtoModels::CloudSyncData& data,
                                                                      std::string_view name) {
    for (const auto& file : data.files)
        if (file && file->key == name) return file.get();
    return nullptr;
}
