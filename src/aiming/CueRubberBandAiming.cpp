/*
 * Stretches a tiled band from the cue ball to the tip of the cue while a shot is drawn back, and
 * hides it at zero power. OnFrame finds both ends and hands them to SetSprite, which picks colour,
 * speed and springiness for the power shown. The pattern's offset and the vibration angle are kept
 * between frames, so both run on smoothly as the settings change.
 */
#include "aiming/CueRubberBandAiming.h"

#include "aiming/AimSight.h"
#include "aiming/SpinSelectButton.h"
#include "aiming/UICueStrength.h"
#include "cameras/CameraBehavioursDB.h"
#include "cues/PoolCueProperties.h"
#include "engine/core/GameClock.h"
#include "engine/core/Noise.h"
#include "engine/render/MeshRenderer.h"
#include "play/PoolMatch.h"
#include "play/PoolMatchUI.h"
#include "play/PoolPlayerBase.h"
#include "play/PoolStarter.h"
#include "play/display/UIPowerSlider.h"
#include "table/PoolBall.h"
#include "ui/tools/UITools.h"

#include <numbers>

DESCRIBED(CueRubberBandAiming)

RubberBandSettings CueRubberBandAiming::GetSettingsForPower(float power) const {
    // Settings of the table's camera behaviours come first; powerConfig serves when there is no
    // match, no database or no entry in it.
    if (ui && ui->poolMatch) {
        const TableConfig& table = *ui->poolMatch->starter->selectedTableConfig;
        const CameraBehavioursDB* db = CameraBehavioursDB::GetInstance(table.cameraBehaviourDBName);
        if (const auto* ofTable = db ? db->GetRubberBandAimingParams(0) : nullptr)
            return ofTable->GetSettingsForPower(power);
    }
    return PowerConfig::GetSettingsForPower(powerConfig, power);
}

void CueRubberBandAiming::OnFrame(float) {
    const PoolMatch* match = ui ? ui->poolMatch.Get() : nullptr;
    if (!match || match->gameDone || !sprite) return;
    const PoolPlayerBase* player = match->GetActivePlayer();
    const PoolCueProperties* cue = player ? player->GetUsedCueProperties() : nullptr;
    const std::optional<Vector3> tip = CueTip();
    if (!cue || !tip) return;
    ui->powerSlider->Show(false);
    // SetSprite reads cueStrength without a test, so a missing one has to count as not pulled.
    const bool isPulled = ui->cueStrength && ui->cueStrength->power() > 0;
    UITools::SetActive(sprite, isPulled);
    if (!isPulled) return;
    const Vector3 begin = spinSprite ? spinSprite->transform.Position() : CentreOf(*player->aimingBall());
    SetSprite(*tip, begin, *cue, player->turnParams.isFirstBreak);
}

// The end of the model's longest side.
std::optional<Vector3> CueRubberBandAiming::CueTip() const {
    const MeshRenderer* model = cueContainer ? cueContainer->GetBelow<MeshRenderer>() : nullptr;
    if (!model || !model->mesh) return {};
    const Bounds box = model->mesh->GetBounds();
    const Vector3 size = box.max - box.min;
    // Starts at the centre and moves one coordinate out to the face. A box from (0, 0, 0) to (0.1,
    // 0.1, 1.4) gives (0.05, 0.05, 1.4).
    Vector3 end = (box.min + box.max) / 2;
    if (size.x >= size.y && size.x >= size.z)
        end.x = box.max.x;
    else if (size.y >= size.z)
        end.y = box.max.y;
    else
        end.z = box.max.z;
    return model->GetTransform().PointToWorld(end);
}

void CueRubberBandAiming::SetSprite(Vector3 tip, Vector3 begin, const PoolCueProperties& cue, bool isBreak) {
    const Transform& space = sprite->Owner().Parent()->transform;
    // Measured in the space of the sprite's parent, since the height is set in those units, and
    // rounded up so the band does not fall short.
    const int height =
        static_cast<int>(std::ceil(Distance(space.PointToLocal(tip), space.PointToLocal(begin))));
    const float power = cue.GetVisualNormalizedPower(ui->cueStrength->power(), isBreak);
    const RubberBandSettings settings = GetSettingsForPower(power);
    const float seconds = GameClock::Current().RealDelta();

    // The pattern stands still where the band begins, however long it gets.
    const AtlasSprite* picture = sprite->GetAtlasSprite();
    // Compares with the height of the last frame, so it must run before SetHeight. Growing from
    // 100 to 120 with a picture 40 high shifts the pattern by half a tile.
    if (picture && picture->height > 0 && sprite->GetTileType() != UISprite::TileType::TileNumberOfTimes)
        tileOffsetOffset +=
            static_cast<float>(height - sprite->Height()) / static_cast<float>(picture->height);
    tileOffsetOffset = Repeat(settings.uvSpeed * seconds + tileOffsetOffset, 1);
    vibrationAngle += settings.vibrationFrequency * seconds;

    const Vector3 along = (tip - begin).Normalized();
    sprite->SetColor(settings.color);
    sprite->SetHeight(height);
    // The sprite's up axis runs along the band, as its height does; for a level band its forward
    // axis points straight down.
    sprite->GetTransform().SetPose(begin,
                                   Quaternion::LookRotation(Cross(along, Cross(along, Axis::up)), along));
    sprite->SetTileOffset(tileOffsetOffset);
    const float offCentre = ui->spinSelect ? ui->spinSelect->relativeRadiusVector.Magnitude() : 0;
    // Broadest with the spin in the centre, narrowest at an offset of the square root of 2. The
    // next step narrows it further with power: a width of 0.75 and a ratio of 0.4 end at 0.3.
    const float width =
        Lerp(minTopScaleSpin, maxTopScaleSpin, 1 - InverseLerp(0, std::numbers::sqrt2_v<float>, offCentre));
    sprite->SetTopSpringScale(Lerp(width, width * minTopScalePowerRatio, power));
    sprite->SetSpringStrength(settings.springStrength +
                              settings.vibrationAmplitude *
                                  PerlinNoise(vibrationAngle / std::numbers::pi_v<float>, 0));
}
