#include "cues/CueManagersCaller.h"

#include "cues/CueHealthManager.h"
#include "cues/CueUpgradeManager.h"

DESCRIBED(CueManagersCaller)

void CueManagersCaller::OnStarted() {
    CueHealthManager::instance()->InitMonitorRequests();
    CueUpgradeManager::instance()->InitMonitorRequests();
}
