/*
 * Gathers the cameras of one loaded asset into flat lists of pointers and answers lookups from
 * them and from the settings lists. Cameras are sought by type and group, or by menu place, within
 * this asset alone. Most settings are sought by index or style and fall through the chain of
 * backups. OnLoaded has to run before any camera lookup, as the joined lists are empty until then.
 */
#include "cameras/CameraBehavioursDB.h"

DESCRIBED(CameraBehavioursDB)

namespace {

// The result points into the given lists, so these must not grow, shrink or be replaced afterwards
// without joining again. The order of the arguments becomes the order of the search.
template<class Base, class... Lists> std::vector<const Base*> Join(const Lists&... lists) {
    std::vector<const Base*> all;
    const auto append = [&all](const auto& list) {
        for (const auto& entry : list)
            all.push_back(&entry);
    };
    (append(lists), ...);
    return all;
}

// The type is a must, the group a preference. A camera that fits both wins even if it comes later
// than one that fits the type alone; failing that, the first of the type is taken, and null if
// there is none.
template<class Behaviour> const Behaviour* Best(const std::vector<const Behaviour*>& all,
                                                CameraGroupType group, SnookerCameraType type) {
    const Behaviour* ofType = nullptr;
    for (const Behaviour* behaviour : all) {
        if (!behaviour->IsTypeSupported(type)) continue;
        if (behaviour->IsGroupSupported(group)) return behaviour;
        if (!ofType) ofType = behaviour;
    }
    return ofType;
}

} // namespace

void CameraBehavioursDB::OnLoaded() {
    // Where several cameras fit equally well, the earlier list wins, so changing this order
    // changes which camera is found.
    allSnookerBehaviours = Join<SnookerCameraBehaviour>(freeViewSnooker, topViewCameras, staticCameras,
                                                        lookAroundCameras, humanCameras, strategicCameras);
    allShotCameras = Join<ShotCameraBehaviour>(staticShotCamera, pocketShotCamera);
    // Holds more than the list above: the track, zoom, top and follow cameras can be looked up by
    // type but aren't offered by GetAllShotBehaviours.
    allShotCameras2 = Join<ShotCameraBehaviour>(staticShotCamera, pocketShotCamera, pocketShotCameraTrack,
                                                pocketShotCameraZoomIn, topShotCameras, followBallCamera);
    allMenuCameras = Join<MenuCameraBehaviour>(movingMenuCameras, staticMenuCameras, rotatingMenuCameras,
                                               rotatingIntroMenuCameras);
}

CameraBehavioursDB* CameraBehavioursDB::GetInstance(const std::string& name) {
    CameraBehavioursDB* found = Assets::Find<CameraBehavioursDB>(name);
    return found ? found : instance();
}

CameraBehavioursDB* CameraBehavioursDB::instance() { return Assets::Find<CameraBehavioursDB>(); }

// Null ends the walk through the backups. The names must not lead back to an earlier asset, or a
// search that finds nothing would go round forever.
CameraBehavioursDB* CameraBehavioursDB::backup() const {
    return backupBehavioursName.empty() ? nullptr : Assets::Find<CameraBehavioursDB>(backupBehavioursName);
}

// -- Cameras

const SnookerCameraBehaviour* CameraBehavioursDB::GetSnookerCamera(CameraGroupType groupType,
                                                                   SnookerCameraType type) const {
    return Best(allSnookerBehaviours, groupType, type);
}

const ShotCameraBehaviour* CameraBehavioursDB::GetShotCamera(CameraGroupType groupType,
                                                             SnookerCameraType type) const {
    return Best(allShotCameras2, groupType, type);
}

// Falls back to the first camera of the joined list, so a moving one if there is any. Null only
// when this asset has no menu cameras at all.
const MenuCameraBehaviour* CameraBehavioursDB::GetMenuCamera(MenuCameraPosition position) const {
    for (const MenuCameraBehaviour* camera : allMenuCameras)
        if (camera->posName == position) return camera;
    return allMenuCameras.empty() ? nullptr : allMenuCameras.front();
}

// -- Settings

template<class T>
const T* CameraBehavioursDB::Indexed(std::vector<T> CameraBehavioursDB::*list, int index) const {
    // Only an empty list passes the search on; a short one is clamped instead. With 3 entries,
    // index 5 gives the last and -1 the first, even if a backup has more. Null when the whole
    // chain is empty, so callers must be ready for it.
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

const SlowdownPocketShotCamera::Settings*
CameraBehavioursDB::GetSlowdownPocketShotCamerasSettings(int index) const {
    return Indexed(&CameraBehavioursDB::slowdownPocketShotCamerasSettings, index);
}

const BehindPocketShotCamera::Settings*
CameraBehavioursDB::GetBehindPocketShotCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::behindPocketShotCameraSettings, index);
}

const GlanceShotCamera::Settings* CameraBehavioursDB::GetGlanceShotCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::glanceShotCameraSettings, index);
}

const FollowBallTillHit::Settings*
CameraBehavioursDB::GetFollowBallTillHitShotCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::followBallTillHitShotCameraSettings, index);
}

const CushionShotCamera::Settings* CameraBehavioursDB::GetCushionShotCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::cushionShotCameraSettings, index);
}

const BreakShotCamera::Settings* CameraBehavioursDB::GetBreakShotCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::breakShotCameraSettings, index);
}

const DramaticFollowBallCamera::Settings* CameraBehavioursDB::GetFollowBallCameraSettings(int index) const {
    return Indexed(&CameraBehavioursDB::followBallCameraSettings, index);
}

// Index 0 takes the first entry of whichever asset in the chain has any.
const LookAroundSettings* CameraBehavioursDB::GetPerspectiveControllerSettings() const {
    return Indexed(&CameraBehavioursDB::lookAroundControllerSettings, 0);
}

const CueAnimatorSettings* CameraBehavioursDB::GetCueAnimatorSettings() const {
    return Indexed(&CameraBehavioursDB::cueAnimationSettings, 0);
}

const CueAnimatorSettings*
CameraBehavioursDB::GetCueAnimatorSettings(CueAnimatorSettings::CueCarryType type) const {
    // Unlike the lookup by index, a list that has entries but none of this style doesn't end the
    // search; the backup is tried next.
    for (const CameraBehavioursDB* db = this; db; db = db->backup())
        for (const CueAnimatorSettings& settings : db->cueAnimationSettings)
            if (settings.type == type) return &settings;
    return nullptr;
}

const SwipeOnTableSettings& CameraBehavioursDB::GetSwipeOnTableSettings() const {
    // Static, so that the returned reference stays valid after the call. Backups aren't asked
    // here.
    static const SwipeOnTableSettings none;
    return swipeOnTableSettings.empty() ? none : swipeOnTableSettings.front();
}

// The last entry counts as the elite one if there are at least two. With fewer, the direct backup
// is asked, but no further one: with 1 entry here and 3 there, the backup's third is returned;
// with 1 in each, the one here, the same as the ordinary settings.
const SwipeOnTableSettings& CameraBehavioursDB::GetSwipeOnTableSettingsElite() const {
    const CameraBehavioursDB* other = swipeOnTableSettings.size() <= 1 ? backup() : nullptr;
    if (other && other->swipeOnTableSettings.size() > 1) return other->swipeOnTableSettings.back();
    return swipeOnTableSettings.empty() ? GetSwipeOnTableSettings() : swipeOnTableSettings.back();
}
