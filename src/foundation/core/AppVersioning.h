#pragma once

#include "foundation/core/AssetSingleton.h"

// What this build can play. Content from servers and other players says which version it needs; with a lower
// one here the player is asked to update. Raise a number when the game learns what older builds would get
// wrong.
class AppVersioning : public AssetSingleton<AppVersioning> {
public:
    int appVersion = 1;             // challenges, stages and events
    int multiplayerRoomVersion = 1; // rooms
    int promotionVersion = 1;       // special offers
    FIELDS(AppVersioning, DataAsset, appVersion, multiplayerRoomVersion, promotionVersion)

    static int AppVersion() { return instance()->appVersion; }
    static int MultiplayerRoomVersion() { return instance()->multiplayerRoomVersion; }
    static int PromotionVersion() { return instance()->promotionVersion; }
};
