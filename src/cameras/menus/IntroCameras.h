#pragma once

#include "engine/animation/Animator.h"
#include "engine/core/Event.h"
#include "engine/render/Camera.h"

#include <string>
#include <vector>

class BallTable;

// One way of a camera. It is not drawn itself: whoever shows it copies its view.
class IntroSingleCamera : public Component {
public:
    float animationDuration = 1; // seconds
    std::string stateName;       // of the animator
    Ref<Animator> animator;
    Ref<Camera> myCamera;
    FIELDS(IntroSingleCamera, Component, animationDuration, stateName, animator, myCamera)

    void Show();
    void Hide() { Owner().SetActive(false); }
};

// Ways around the table are made for a pool table, and stand in its middle.
void FitToTable(SceneObject& way, const BallTable& table);

// Shows a table before a match, one camera after the other.
class CamerasPlayerIntro3D : public Component {
public:
    struct CameraSequence {
        std::string sequenceName;
        std::vector<Ref<IntroSingleCamera>> sequence;
        float totalDuration() const;
        FIELDS(CameraSequence, NoBase, sequenceName, sequence)
    };
    std::vector<CameraSequence> cameraSequences;
    Ref<SceneObject> ways;                        // of the cameras
    std::vector<Ref<SceneObject>> cueAttachments; // the players' cues on the cloth, the person's first
    FIELDS(CamerasPlayerIntro3D, Component, cameraSequences, ways, cueAttachments)

    const CameraSequence* GetCameraSequence(const std::string& name) const; // the first when there is none
    Routine ShowCameraSequence(const CameraSequence& sequence);             // on this component
    void Hide();

    Ref<Camera> activeCamera; // none while nothing is shown
    Event<> onCameraChanged;
};
