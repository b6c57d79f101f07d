/*
 * Plays a list of animated cameras as a routine: each in turn is switched on, stored in
 * activeCamera and announced through onCameraChanged, and then has its animationDuration to run.
 */
#include "cameras/menus/IntroCameras.h"

#include "table/BallTable.h"

#include <algorithm>
#include <numeric>

DESCRIBED(IntroSingleCamera)
DESCRIBED(CamerasPlayerIntro3D)

void FitToTable(SceneObject& way, const BallTable& table) {
    constexpr float poolTable = 1.27f; // half its length
    // An inner size of 1.905 in x gives 1.905 / 1.27 = 1.5. The same factor goes to all three
    // axes, so heights grow with the length.
    const float size = table.innerTableSize().x / poolTable;
    way.transform.SetLocalScale({size, size, size});
}

void IntroSingleCamera::Show() {
    myCamera->SetOn(false);
    Owner().SetActive(true);
    animator->Play(stateName);
}

float CamerasPlayerIntro3D::CameraSequence::totalDuration() const {
    return std::accumulate(sequence.begin(), sequence.end(), 0.0f,
                           [](float sum, const auto& camera) { return sum + camera->animationDuration; });
}

const CamerasPlayerIntro3D::CameraSequence*
CamerasPlayerIntro3D::GetCameraSequence(const std::string& name) const {
    const auto found = std::ranges::find(cameraSequences, name, &CameraSequence::sequenceName);
    if (found != cameraSequences.end()) return &*found;
    return cameraSequences.empty() ? nullptr : &cameraSequences.front();
}

// The sequence is used by reference across the waits, so it must outlive the routine. The last
// camera stays on at the end, until somebody calls Hide.
Routine CamerasPlayerIntro3D::ShowCameraSequence(const CameraSequence& sequence) {
    for (const Ref<IntroSingleCamera>& camera : sequence.sequence) {
        // Has to come before activeCamera is set, because it clears it.
        Hide();
        camera->Show();
        activeCamera = camera->myCamera;
        onCameraChanged();
        co_await Seconds{camera->animationDuration};
    }
}

void CamerasPlayerIntro3D::Hide() {
    activeCamera = nullptr;
    for (const CameraSequence& each : cameraSequences)
        for (const Ref<IntroSingleCamera>& camera : each.sequence)
            camera->Hide();
}
