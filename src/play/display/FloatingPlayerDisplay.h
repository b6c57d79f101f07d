#pragma once

#include "base/Vector.h"

#include <string>

class Camera;
class CueAnimator;
class PoolCueProperties;
class UICue;
struct CareerPoolAIPlayer;
struct MIntro;

namespace MatchDisplay {

// The card that follows the opponent around the table. It tells who plays with what, or only shows a face.
class FloatingPlayerDisplay {
public:
    virtual ~FloatingPlayerDisplay() = default;
    virtual void ShowPlayer(const std::string& name, int flag, const PoolCueProperties&) {}
    virtual void ShowPlayer(const std::string& name, const std::string& avatarSpriteName) {}
    virtual void ShowCareerPlayer(const CareerPoolAIPlayer*) {}
    // If he has others here.
    virtual void SetName(const std::string& name, const std::string& avatarSpriteName) {}
    virtual void ShowRemotePlayer(const MIntro&) {}
    virtual void SetCueContainerActive(bool) {}

    // It follows the cue on the screen if there is one, else the tip of the other. Otherwise its caller says
    // where it is.
    virtual void Show(CueAnimator*, UICue*, Camera*, bool updateWorldPosition) {}
    virtual void SetWorldPosition(Vector3) {}
    virtual void SetRestrictToScreen(bool) {}
    virtual void SetAlpha(float) {}
    virtual void SetScale(float) {}
    virtual void ShowMessage(float duration, const std::string&) {}
    virtual void Hide() {}
};

} // namespace MatchDisplay
