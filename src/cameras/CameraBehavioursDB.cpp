#include "cameras/CameraBehavioursDB.h"

DESCRIBED(CameraBehavioursDB)

CameraBehavioursDB* CameraBehavioursDB::GetInstance(const std::string& name) {
    CameraBehavioursDB* found = Assets::Find<CameraBehavioursDB>(name);
    return found ? found : instance();
}

CameraBehavioursDB* CameraBehavioursDB::instance() { return Assets::Find<CameraBehavioursDB>(); }

CameraBehavioursDB* CameraBehavioursDB::backup() const {
    return backupBehavioursName.empty() ? nullptr : Assets::Find<CameraBehavioursDB>(backupBehavioursName);
}

template<class T>
const T* CameraBehavioursDB::Indexed(std::vector<T> CameraBehavioursDB::*list, int index) const {
    for (const CameraBehavioursDB* db = this; db; db = db->backup()) {
        const std::vector<T>& entries = db->*list;
        if (!entries.empty())
            return &entries[static_cast<size_t>(Clamp(index, 0, static_cast<int>(entries.size()) - 1))];
    }
    return nullptr;
}

const CameraBehavioursDB::RubberBandAimingParams*
CameraBehavioursDB::GetRubberBandAimingParams(int index) const {
    return Indexed(&CameraBehavioursDB::rubberBandAimingParams, index);
}

const CueAnimatorSettings* CameraBehavioursDB::GetCueAnimatorSettings() const {
    return Indexed(&CameraBehavioursDB::cueAnimationSettings, 0);
}

const CueAnimatorSettings*
CameraBehavioursDB::GetCueAnimatorSettings(CueAnimatorSettings::CueCarryType type) const {
    for (const CameraBehavioursDB* db = this; db; db = db->backup())
        for (const CueAnimatorSettings& settings : db->cueAnimationSettings)
            if (settings.type == type) return &settings;
    return nullptr;
}

const SwipeOnTableSettings& CameraBehavioursDB::GetSwipeOnTableSettings() const {
    static const SwipeOnTableSettings none;
    return swipeOnTableSettings.empty() ? none : swipeOnTableSettings.front();
}

const SwipeOnTableSettings& CameraBehavioursDB::GetSwipeOnTableSettingsElite() const {
    const CameraBehavioursDB* other = swipeOnTableSettings.size() <= 1 ? backup() : nullptr;
    if (other && other->swipeOnTableSettings.size() > 1) return other->swipeOnTableSettings.back();
    return swipeOnTableSettings.empty() ? GetSwipeOnTableSettings() : swipeOnTableSettings.back();
}

SnookerCameraBehaviour* CameraBehavioursDB::GetSnookerCamera(CameraGroupType groupType,
                                                             SnookerCameraType type) {
    SnookerCameraBehaviour* ofType = nullptr;
    for (SnookerCameraBehaviour* behaviour : GetAllSnookerBehaviours()) {
        if (!behaviour->IsTypeSupported(type)) continue;
        if (behaviour->IsGroupSupported(groupType)) return behaviour;
        if (!ofType) ofType = behaviour;
    }
    return ofType;
}

const std::vector<SnookerCameraBehaviour*>& CameraBehavioursDB::GetAllSnookerBehaviours() {
    if (allSnookerBehaviours.empty()) {
        for (TopViewSnookerCamera& camera : topViewCameras)
            allSnookerBehaviours.push_back(&camera);
        for (StaticSnookerCamera& camera : staticCameras)
            allSnookerBehaviours.push_back(&camera);
    }
    return allSnookerBehaviours;
}
