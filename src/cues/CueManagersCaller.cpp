#include "cues/CueManagersCaller.h"

#include "cues/CueHealthManager.h"
#include "cues/CueImportManager.h"
#include "cues/CueUpgradeManager.h"
#include "cues/PoolCueConfig.h"

DESCRIBED(CueManagersCaller)

void CueManagersCaller::OnStarted() {
    const auto watch = [] {
        CueHealthManager::instance()->InitMonitorRequests();
        CueUpgradeManager::instance()->InitMonitorRequests();
        CueImportManager::instance()->InitMonitorRequests();
    };
    watch();
    otherCatalogue = PoolCueConfig::onConfigPathChanged().Subscribe(watch);
}
