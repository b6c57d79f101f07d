#pragma once

#include "play/CameraType.h"

#include <memory>

class CameraBehavioursDB;
class CushionShotCamera;
class DramaticShotCameraManager;
class PoolMatch;
class PoolPlayerBase;
struct HitBallParams;
struct SimResult;

// Picks the moments of a shot that are worth slow motion, from what will happen in it.
struct SlowMotionChoice {
    PoolMatch& match;
    PoolPlayerBase& player;
    const HitBallParams& hit;
    const SimResult& outcome;
    const CameraBehavioursDB& behaviours;
    DramaticShotCameraManager& manager; // gets the cameras

    void Choose(CameraType type);

private:
    void ChooseForSport();   // seldom, and only clean pots
    void ChooseForTopView(); // likewise
    void ChooseFreely();
    void AddPots();

    // One that has something to show, or none.
    template<class Kind, class Settings> std::shared_ptr<Kind> Strict(const Settings* settings) const;
    template<class Kind, class Settings> std::shared_ptr<Kind> Fitting(const Settings* settings) const;
};
