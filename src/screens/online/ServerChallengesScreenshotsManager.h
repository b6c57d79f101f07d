#pragma once

#include "engine/core/Component.h"
#include "engine/data/Fields.h"

#include <deque>
#include <functional>
#include <memory>

class Camera;
class Texture;
struct Challenge;

// Takes pictures of tables for lists, one a frame: it lays the hall out, looks at it once and puts everything
// back, so nobody sees it happen.
class ServerChallengesScreenshotsManager : public Component {
public:
    int width = 640, height = 360; // pixels
    Vector3 cameraPosition{0, 9.35f, -1.8f},
        cameraAim{0, 7.8f, -0.02f}; // at the first table; farther at larger
    float fieldOfView = 43;
    FIELDS(ServerChallengesScreenshotsManager, Component, width, height, cameraPosition, cameraAim,
           fieldOfView)

    using OnScreenshotCaptured = std::function<void(std::shared_ptr<Texture>)>;
    struct ScreenShotRequest { // let go before its turn it is forgotten
        std::shared_ptr<const Challenge> challenge;
        int arenaIndex = 0;
        OnScreenshotCaptured onScreenshotCaptured;
    };
    [[nodiscard]] std::shared_ptr<ScreenShotRequest>
    AddRequest(std::shared_ptr<const Challenge> challenge, int arenaIndex, OnScreenshotCaptured whenTaken);

    void LookAtTable(Camera& camera, const Challenge& challenge) const; // as on the pictures

private:
    void OnFrame(float seconds) override;
    void OnDestroyed() override;
    std::shared_ptr<Texture> Take(const ScreenShotRequest& request);
    Camera& SharedCamera();

    std::deque<std::weak_ptr<ScreenShotRequest>> requests;
    Ref<Camera> sharedCamera;
};
