#include "cues/CueImportManager.h"

#include "cues/PoolCueConfig.h"

void CueImportManager::Init() {
    for (const PoolCueDefinition* cue : PoolCueConfig::instance()->GetOwnedCues())
        if (!cue->hasArrived()) AddBackendRequest(*cue);
}

void CueImportManager::AddRequest(const Object& asker, const PoolCueDefinition& cue,
                                  Arrivals::Callback callback) {
    requests.Add(asker, &cue, std::move(callback));
    isChecking = true;
}

void CueImportManager::AddBackendRequest(const PoolCueDefinition& cue) {
    requests.Add(*this, &cue, [](const Status& status) {
        if (status.hasArrived) status.cue->Import();
    });
}

void CueImportManager::OnFrame(float) {
    if (!isChecking) return;
    requests.ForEach([](Arrivals::Request& request) {
        const bool hasArrived = request.subject->hasArrived(), wasAnswered = request.mark;
        request.isOver = hasArrived;
        request.mark = true;
        if (hasArrived || !wasAnswered) request.callback({request.subject, hasArrived});
    });
    isChecking = !requests.IsEmpty();
}
