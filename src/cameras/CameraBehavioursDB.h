#pragma once

#include "cameras/aiming/CueAnimatorSettings.h"
#include "cameras/aiming/FreeViewSnookerCamera.h"
#include "cameras/aiming/HumanSnookerCamera.h"
#include "cameras/aiming/LookAroundCamera.h"
#include "cameras/aiming/LookAroundSettings.h"
#include "cameras/aiming/PowerConfig.h"
#include "cameras/aiming/StrategicSnookerCamera.h"
#include "cameras/aiming/SwipeOnTableSettings.h"
#include "cameras/aiming/TopViewSnookerCamera.h"
#include "cameras/menus/CueDetailsCamera.h"
#include "cameras/menus/MenuCameraBehaviour.h"
#include "cameras/shots/BehindPocketShotCamera.h"
#include "cameras/shots/BreakShotCamera.h"
#include "cameras/shots/CushionShotCamera.h"
#include "cameras/shots/DramaticFollowBallCamera.h"
#include "cameras/shots/DramaticPocketShotCamera.h"
#include "cameras/shots/FollowBallCamera.h"
#include "cameras/shots/FollowBallTillHit.h"
#include "cameras/shots/PocketShotCamera.h"
#include "cameras/shots/PocketShotCameraTrack.h"
#include "cameras/shots/PocketShotCameraZoomIn.h"
#include "cameras/shots/SlowdownPocketShotCamera.h"
#include "cameras/shots/TopShotCamera.h"
#include "engine/data/DataAsset.h"

// All cameras of a kind of table, and the settings of what moves with them. Entries are shared by everybody
// who looks them up; who moves a view with one clones it. What a file leaves out, the one named as its backup
// gives.
class CameraBehavioursDB : public DataAsset {
public:
    using CameraGroupType = ::CameraGroupType;
    struct RubberBandAimingParams {
        std::vector<PowerConfig> powerConfig;
        FIELDS(RubberBandAimingParams, NoBase, powerConfig)

        RubberBandSettings GetSettingsForPower(float power) const {
            return PowerConfig::GetSettingsForPower(powerConfig, power);
        }
    };

    std::string backupBehavioursName;

    // While somebody aims.
    std::vector<FreeViewSnookerCamera> freeViewSnooker;
    std::vector<TopViewSnookerCamera> topViewCameras;
    std::vector<StaticSnookerCamera> staticCameras;
    std::vector<StrategicSnookerCamera> strategicCameras;
    std::vector<HumanSnookerCamera> humanCameras;
    std::vector<LookAroundCamera> lookAroundCameras;

    // While balls roll. The first static one stands in for all others.
    std::vector<StaticShotCamera> staticShotCamera;
    std::vector<PocketShotCamera> pocketShotCamera;
    std::vector<PocketShotCameraTrack> pocketShotCameraTrack;
    std::vector<PocketShotCameraZoomIn> pocketShotCameraZoomIn;
    std::vector<TopShotCamera> topShotCameras;
    std::vector<FollowBallCamera> followBallCamera;

    // In slow motion.
    std::vector<DramaticPocketShotCamera> dramaticPocketShotCamera;
    std::vector<BehindPocketShotCamera::Settings> behindPocketShotCameraSettings;
    std::vector<GlanceShotCamera::Settings> glanceShotCameraSettings;
    std::vector<FollowBallTillHit::Settings> followBallTillHitShotCameraSettings;
    std::vector<CushionShotCamera::Settings> cushionShotCameraSettings;
    std::vector<SlowdownPocketShotCamera::Settings> slowdownPocketShotCamerasSettings;
    std::vector<BreakShotCamera::Settings> breakShotCameraSettings;
    std::vector<DramaticFollowBallCamera::Settings> followBallCameraSettings;

    // While nobody plays.
    std::vector<MovingShotMenuCamera> movingMenuCameras;
    std::vector<StaticMenuCamera> staticMenuCameras;
    std::vector<RotatingMenuCamera> rotatingMenuCameras;
    std::vector<RotatingIntroMenuCamera> rotatingIntroMenuCameras;
    std::vector<CueDetailsCamera> cueDetailsCameras;

    std::vector<SwipeOnTableSettings> swipeOnTableSettings;
    std::vector<LookAroundSettings> lookAroundControllerSettings; // the first one counts
    std::vector<RubberBandAimingParams> rubberBandAimingParams;
    std::vector<CueAnimatorSettings> cueAnimationSettings;

    FIELDS(CameraBehavioursDB, DataAsset, backupBehavioursName, freeViewSnooker, topViewCameras,
           staticCameras, strategicCameras, humanCameras, lookAroundCameras, staticShotCamera,
           pocketShotCamera, pocketShotCameraTrack, pocketShotCameraZoomIn, topShotCameras, followBallCamera,
           dramaticPocketShotCamera, behindPocketShotCameraSettings, glanceShotCameraSettings,
           followBallTillHitShotCameraSettings, cushionShotCameraSettings, slowdownPocketShotCamerasSettings,
           breakShotCameraSettings, followBallCameraSettings, movingMenuCameras, staticMenuCameras,
           rotatingMenuCameras, rotatingIntroMenuCameras, cueDetailsCameras, swipeOnTableSettings,
           lookAroundControllerSettings, rubberBandAimingParams, cueAnimationSettings)

    // Of assets/data/NAME.json; the default one where there is no such file.
    static CameraBehavioursDB* GetInstance(const std::string& name);
    static CameraBehavioursDB* instance();
    CameraBehavioursDB* backup() const;

    // The nearest entry of the first list that has any, here or in the backups.
    const RubberBandAimingParams* GetRubberBandAimingParams(int index) const;
    const SlowdownPocketShotCamera::Settings* GetSlowdownPocketShotCamerasSettings(int index) const;
    const BehindPocketShotCamera::Settings* GetBehindPocketShotCameraSettings(int index) const;
    const GlanceShotCamera::Settings* GetGlanceShotCameraSettings(int index) const;
    const FollowBallTillHit::Settings* GetFollowBallTillHitShotCameraSettings(int index) const;
    const CushionShotCamera::Settings* GetCushionShotCameraSettings(int index) const;
    const BreakShotCamera::Settings* GetBreakShotCameraSettings(int index) const;
    const DramaticFollowBallCamera::Settings* GetFollowBallCameraSettings(int index) const;
    const LookAroundSettings* GetPerspectiveControllerSettings() const;
    const CueAnimatorSettings* GetCueAnimatorSettings() const;
    // The first of the style, here or in the backups.
    const CueAnimatorSettings* GetCueAnimatorSettings(CueAnimatorSettings::CueCarryType type) const;

    const SwipeOnTableSettings& GetSwipeOnTableSettings() const;
    const SwipeOnTableSettings& GetSwipeOnTableSettingsElite() const;

    // For the type and, if there is one, for the group. None without a camera of the type.
    const SnookerCameraBehaviour* GetSnookerCamera(CameraGroupType groupType, SnookerCameraType type) const;
    const ShotCameraBehaviour* GetShotCamera(CameraGroupType groupType, SnookerCameraType type) const;
    const MenuCameraBehaviour*
    GetMenuCamera(MenuCameraPosition position) const; // any, when that place has none

    // For a shot that asks for none; the backups have no part in it.
    const std::vector<const ShotCameraBehaviour*>& GetAllShotBehaviours() const { return allShotCameras; }

protected:
    void OnLoaded() override;

private:
    template<class T> const T* Indexed(std::vector<T> CameraBehavioursDB::*list, int index) const;

    // In the order in which they are searched.
    std::vector<const SnookerCameraBehaviour*> allSnookerBehaviours;
    std::vector<const ShotCameraBehaviour*> allShotCameras, allShotCameras2; // to choose from; to look up
    std::vector<const MenuCameraBehaviour*> allMenuCameras;
};
