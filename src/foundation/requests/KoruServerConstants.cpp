/*
 * Hands out the server settings from one shared slot, loaded from the asset named below.
 */
#include "foundation/requests/KoruServerConstants.h"

#include "foundation/core/LoadedAsset.h"

DESCRIBED(KoruServerConstants)

KoruServerConstants* KoruServerConstants::instance() {
    static PerGame<LoadedAsset<KoruServerConstants>> loaded;
    return loaded->Get({"KoruServerAssets/KoruServerConstants"});
}
