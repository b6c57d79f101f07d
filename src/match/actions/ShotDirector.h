#pragma once

#include "cameras/aiming/TopViewSnookerCamera.h"
#include "cameras/shots/DramaticShotCameraManager.h"
#include "cameras/shots/ShotCameraController.h"
#include "match/actions/EightBallCameraPlan.h"
#include "play/CameraType.h"
#include "players/ShotProgression.h"

class CameraBehavioursDB;
class PoolMatch;
class PoolPlayerBase;
class TableSituationPreviewCreator;
struct SimResult;

// Shows a recorded shot: the stroke of the cue, the cameras, and how fast time runs for the balls meanwhile.
// Without a camera time just runs.
class ShotDirector {
public:
    struct Shot {
        PoolGameType& gameType;
        PoolPlayerBase& player;
        const HitBallParams& hit;
        const SimResult& outcome; // stays until the end
        TableSituationPreviewCreator& recording;
        CameraType type = CameraType::SportTVAdvanced;
    };
    void Begin(const Shot& shot);
    // One frame; answers the moment of the shot that is to be shown. It stands at 0 until the cue has come to
    // the ball.
    float Advance(float symTime, float seconds);
    void OnCollision(const KoruPhysics::Collision& collision) { shotCamera.OnCollision(collision); }
    void End();

private:
    void BeginStroke(const HitBallParams& hit);
    void ShowStriker(float symTime);
    void ShowStroke(float symTime);
    float AdvanceClock(float symTime, float seconds);
    float TimeOfFirstTouch(const Shot& shot) const;
    void ShowTable(float symTime);
    void ShowTopView(float symTime);
    void SetInTopView(bool isTop);

    Ref<PoolMatch> match;
    Ref<PoolPlayerBase> player;
    HitBallParams hitParams;
    CameraType type = CameraType::SportTVAdvanced;
    Ref<Camera> camera;
    CameraBehavioursDB* behaviours = nullptr;
    ShotCameraController shotCamera;
    DramaticShotCameraManager slowMotion;
    TopViewSnookerCamera topView;
    EightBallCameraPlan plan; // of a shot that is seen with the player's eyes
    bool isInTopView = false;
    float ownViewUntil = 0; // a person sees from behind the cue what it will hit

    Ref<CueAnimator> cue;
    CueAnimator::ShotProgression stroke; // of players who are watched
    bool hasStroke = false;
    float strokeTime = 0;
};
