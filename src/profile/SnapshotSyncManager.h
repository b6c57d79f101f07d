#pragma once

#include "engine/core/Event.h"
#include "foundation/core/Singleton.h"

// When the player's save may meet its copy in the cloud: not while a match is played. There is no cloud yet.
class SnapshotSyncManager : public Singleton<SnapshotSyncManager> {
public:
    bool canSync = true;
    Event<> onSyncComplete;
};
