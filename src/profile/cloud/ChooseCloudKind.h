#pragma once

// How the player's saves reach his other devices in this game, as ConfigBase::cloudSyncType says. Once, when
// his record has been read.
void ChooseCloudKind();
