#include "cues/CueUpgradeManager.h"

#include "cues/CueEvents.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/GameClock.h"

void CueUpgradeManager::AddRequest(const Object& asker, const PoolCueDefinition& cue,
                                   Upgrades::Callback onStateChanged) {
    requests.Add(asker, &cue, std::move(onStateChanged), cue.isUpgrading());
}

void CueUpgradeManager::InitMonitorRequests() {
    StopChecking(*this);
    for (const PoolCueDefinition* cue : PoolCueConfig::instance()->collectableCuesNoHidden())
        AddRequest(*this, *cue, [](const PoolCueDefinition& changed) {
            if (!changed.isUpgrading())
                KoruNotificationCenter::instance()->BroadcastEvent(CueUpgradedEvent(changed));
        });
}

void CueUpgradeManager::OnFrame(float) {
    secondsTillCheck -= GameClock::Current().RealDelta();
    if (secondsTillCheck > 0) return;
    secondsTillCheck = 1;
    requests.ForEach([](Upgrades::Request& request) {
        const bool wasUpgrading = request.mark;
        request.mark = request.subject->isUpgrading();
        if (request.mark != wasUpgrading) request.callback(*request.subject);
    });
}
