/*
 * Builds a table with a camera of its own and lays cues and balls out on it for each picture.
 * MakeTable comes first, since the starter it returns makes the balls and is needed to work out
 * where a cue stands. MakeCue then adds a cue for a given definition, except in the promotion,
 * whose template holds its own. Positions are written out in scene units with heights near 7.9, so
 * moving the table means changing them all.
 */
#include "cues/CueModelCustomization.h"
#include "cues/PoolCueConfig.h"
#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "play/PoolStarter.h"
#include "play/stages/PoolChallenges.h"
#include "players/CueAnimator.h"
#include "screens/cues/PromoCueControl.h"
#include "table/PoolBall.h"

// The cues that players hold.

namespace {

PoolStarter& MakeTable(Scene& scene, Vector3 eye, Vector3 lookAt) {
    auto& starter = *Copy(*SceneTemplates::Find("table/Tables")).Get<PoolStarter>();
    // The table configuration is read right after this call, so InitTable has to come before it.
    starter.InitTable(0);
    starter.selectedTableConfig->table->CreateTable(nullptr);
    SceneObject& camera = scene.Make("Camera");
    camera.Add<Camera>();
    // The rotation is made from the direction between the points, so eye and lookAt must differ.
    // For the stroke it is (-2.2, -0.8, 1.3), which looks down at the table.
    camera.transform.SetPose(eye, Quaternion::LookRotation(lookAt - eye));
    return starter;
}

CueAnimator& MakeCue(const PoolCueDefinition& definition) {
    auto& cue = *Copy(*SceneTemplates::Find("table/PlayerCue")).Get<CueAnimator>();
    cue.Owner().SetActive(true);
    cue.SetCue(definition);
    return cue;
}

// At the ball, or upright beside the table as an opponent stands there.
void ShowStroke(Scene& scene, float standup) {
    PoolStarter& starter = MakeTable(scene, {1.9f, 8.7f, -1.3f}, {-0.3f, 7.9f, 0});
    const Vector3 place{0.1f, 7.9f, 0.1f};
    PoolBall& ball = starter.CreateBall(*starter.selectedTableConfig);
    ball.GetTransform().SetPosition(place);
    // The body keeps a position of its own beside the transform's, so both are set to the same
    // place.
    ball.body().currentTransform.position = place;
    CueAnimator& cue = MakeCue(*PoolCueConfig::instance()->GetDefaultCue());
    // Both poses are worked out for the same ball and the same angle of -85; standup picks between
    // them, 0 for the first and 1 for the second.
    cue.SetTransforms(CueAnimator::GetNormalPosition(starter, 0.05f, place, -85, 4, {}),
                      cue.GetCueUprightPosition(starter, -85, place), standup);
}

void ShowCatalogue(Scene& scene) {
    MakeTable(scene, {-0.75f, 8.35f, -0.25f}, {-0.75f, 7.88f, 0.02f});
    float z = 0.25f;
    // z is lowered before it is used, so the first cue lies at 0.18, the next at 0.11, and each
    // further one 0.07 on.
    for (const PoolCueDefinition& definition : PoolCueConfig::instance()->cueDefinitions)
        MakeCue(definition).GetTransform().SetPose({0.1f, 7.89f, z -= 0.07f}, Quaternion::Euler(0, 90, 0));
}

// On its way to a ball that is to be struck low.
void ShowPromotion(Scene& scene) {
    PoolStarter& starter = MakeTable(scene, {0.9f, 8.35f, -0.75f}, {-0.15f, 7.9f, -0.05f});
    auto& promotion = *Copy(*SceneTemplates::Find("pictures/PromoCue")).Get<PromoCueControl>();
    // The promotion gets its starter before its sequence is played.
    promotion.starter = &starter;
    promotion.Get<Sequence>()->Play();
    // The cue ball and the first of the other balls are laid out, so the challenge needs at least
    // one. Only x and z come from it; the height is replaced by 7.9.
    for (const BallSetting& ball :
         {*promotion.challenge()->startCueBall(), promotion.challenge()->startBalls().front()}) {
        PoolBall& laid = starter.CreateBall(*starter.selectedTableConfig);
        laid.GetTransform().SetPosition({ball.position.x, 7.9f, ball.position.z});
    }
    promotion.cueHolder->Get<CueModelCustomization>()->SetCue(PoolCueConfig::instance()->GetCue(5));
    secondsToMoment = 1.8f;
}

const RegisteredPicture promotion("cue-promotion", &ShowPromotion);
const RegisteredPicture address("cue", [](Scene& scene) { ShowStroke(scene, 0); });
const RegisteredPicture upright("cue-upright", [](Scene& scene) { ShowStroke(scene, 1); });
const RegisteredPicture catalogue("cues", &ShowCatalogue);

} // namespace
