#pragma once

#include "base/Range.h"
#include "cameras/shots/DramaticShotCameraManager.h"
#include "cameras/shots/FollowedBall.h"
#include "engine/data/Fields.h"

class PocketDefinition;
struct CollisionEvent;
struct HitInfo;

// Stands at the cushion over which the first ball goes into a pocket.
class CushionShotCamera : public DramaticShotCameraBase {
public:
    struct Settings {
        Vector3Range positionOffsetRange, lookOffsetRange; // from the cushion, over the time until it is hit
        float inDirectionInfluence = 0;                    // from the way away from the cushion to the way in
        float minDistanceFromSide = 0.5f;
        float ballRadiusesCloseToPocket = 4;
        float minDistanceForBallToTravel = 0.175f; // after the cushion: part of the table's length
        float minAngle = 140;                      // sharper than this the ball changes sides
        float fov = 0;
        float timeScale = 0.5f;
        float durationAfterHit = 0, durationAfterPot = 0.5f;
        float moveSpeed = 0;
        FIELDS(Settings, NoBase, positionOffsetRange, lookOffsetRange, inDirectionInfluence,
               minDistanceFromSide, ballRadiusesCloseToPocket, minDistanceForBallToTravel, minAngle, fov,
               timeScale, durationAfterHit, durationAfterPot, moveSpeed)
    };

    // The cushions over which a ball crosses the table.
    struct BankShotRes {
        int indexOfFirstEventChangingSides = 0; // among the cushions that the ball meets
        std::vector<const CollisionEvent*> eventsChangingSides;
        bool isBankShot() const { return !eventsChangingSides.empty(); }
    };
    static BankShotRes GetBankShotRes(const PoolBall& ball, const HitInfo& hitInfo, Vector3 tableInnerSize,
                                      float lengthThreshold, float angleThreshold);

    bool InitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& struckBall,
                             const TableConfig& table);
    // Only with nothing else going on, and from just before the hit.
    bool StrictInitForFirstHitBall(const Settings& used, const HitInfo& hitInfo, const PoolBall& struckBall,
                                   const TableConfig& table);

    float GetDesiredTimeScale(float) const override { return settings->timeScale; }
    CameraSettings Update(const UpdateParams& up) override;

private:
    const Settings* settings = nullptr;
    FollowedBall followed;
    Vector3 changingSidesPosition, changingSidesInFwdDirection, changingSidesOutFwdDirection;
    float changingSidesTime = 0;
};
