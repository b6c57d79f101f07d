/*
 * Asks each requested cue on every frame whether it has arrived, and passes the answer to the
 * callback. The game's own requests go the same way, and their callback imports the cue.
 */
#include "cues/CueImportManager.h"

#include "cues/PoolCueConfig.h"

void CueImportManager::InitMonitorRequests() {
    // Clears the manager's own requests first, so that calling this again does not double them.
    requests.CancelAll(*this);
    for (const PoolCueDefinition* cue : PoolCueConfig::instance()->allParts()) {
        const PoolCueDefinition::CollectableItem& item = cue->collectableItem();
        if (item.needsToArrive && !item.hasArrived && cue->isOwned()) AddBackendRequest(*cue);
    }
}

void CueImportManager::AddRequest(const Object& asker, const PoolCueDefinition& cue,
                                  Arrivals::Callback callback) {
    requests.Add(asker, &cue, std::move(callback));
}

void CueImportManager::AddBackendRequest(const PoolCueDefinition& cue) {
    requests.Add(*this, &cue, [](const Status& status) {
        // Read when the answer comes, not when the request was added, so a cue marked as arrived
        // in between is not imported again.
        const bool isPaid = status.cue->collectableItem().hasArrived; // and told already
        if (status.hasArrived && !isPaid) status.cue->Import();
    });
}

void CueImportManager::OnFrame(float) {
    requests.ForEach([](Arrivals::Request& request) {
        // The mark is false just for the first answer. A cue still on its way gets that one and
        // then silence until it arrives; one already there gets a single answer and is over.
        const bool hasArrived = request.subject->hasArrived(), wasAnswered = request.mark;
        request.isOver = hasArrived;
        request.mark = true;
        if (hasArrived || !wasAnswered) request.callback({request.subject, hasArrived});
    });
}
