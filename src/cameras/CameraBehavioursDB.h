#pragma once

#include "aiming/PowerConfig.h"
#include "aiming/SwipeOnTableSettings.h"
#include "cameras/CueAnimatorSettings.h"
#include "cameras/TopViewSnookerCamera.h"
#include "engine/data/DataAsset.h"

// All cameras of a kind of table, and the settings of what moves with them. Entries are shared by everybody
// who looks them up. What a file leaves out, the one named as its backup gives.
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
    std::vector<TopViewSnookerCamera> topViewCameras;
    std::vector<StaticSnookerCamera> staticCameras;
    std::vector<SwipeOnTableSettings> swipeOnTableSettings;
    std::vector<RubberBandAimingParams> rubberBandAimingParams;
    std::vector<CueAnimatorSettings> cueAnimationSettings;

    FIELDS(CameraBehavioursDB, DataAsset, backupBehavioursName, topViewCameras, staticCameras,
           swipeOnTableSettings, rubberBandAimingParams, cueAnimationSettings)

    // Of assets/data/NAME.json; the default one where there is no such file.
    static CameraBehavioursDB* GetInstance(const std::string& name);
    static CameraBehavioursDB* instance();
    CameraBehavioursDB* backup() const;

    // The nearest entry of the first list that has any, here or in the backups.
    const RubberBandAimingParams* GetRubberBandAimingParams(int index) const;
    const CueAnimatorSettings* GetCueAnimatorSettings() const;
    // The first of the style, here or in the backups.
    const CueAnimatorSettings* GetCueAnimatorSettings(CueAnimatorSettings::CueCarryType type) const;

    const SwipeOnTableSettings& GetSwipeOnTableSettings() const;
    const SwipeOnTableSettings& GetSwipeOnTableSettingsElite() const;

    // For the type and, if there is one, for the group. None without a camera of the type.
    SnookerCameraBehaviour* GetSnookerCamera(CameraGroupType groupType, SnookerCameraType type);
    const std::vector<SnookerCameraBehaviour*>& GetAllSnookerBehaviours();

private:
    template<class T> const T* Indexed(std::vector<T> CameraBehavioursDB::*list, int index) const;

    std::vector<SnookerCameraBehaviour*> allSnookerBehaviours;
};
