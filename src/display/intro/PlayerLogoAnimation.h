#pragma once

#include "base/Color.h"
#include "base/Range.h"
#include "ui/animation/UIAnimationElement.h"

struct BossDefinition;

// A moving part of a crew's sign. Its place on the sign is where it begins; some parts lie a little
// differently each time.
class LogoTransformChange : public Component {
public:
    int colorOption = 0; // which of the boss's colours; without such a one the part keeps its own
    bool changePosition = false, changeRotation = false, changeScale = false;
    Vector3 endPosition, endScale{1, 1, 1};
    Quaternion endRotation;
    bool multiplyEndScale = false; // counts from the scale at the beginning
    bool randomizePosition = false, randomizeRotation = false, randomizeScale = false;
    Vector3Range randomPositionRange;
    FloatRange rotationRange, scaleRange; // degrees; parts of its size
    FIELDS(LogoTransformChange, Component, colorOption, changePosition, changeRotation, changeScale,
           endPosition, endScale, endRotation, multiplyEndScale, randomizePosition, randomizeRotation,
           randomizeScale, randomPositionRange, rotationRange, scaleRange)

    void Init(const BossDefinition& player, bool canRandomize);
    void StartChanging(float duration);

private:
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };
    void OnFrame(float seconds) override;
    void Show(const Pose& pose);

    std::optional<Pose> start; // as it is authored
    Color originalColor;
    Pose initial;
    float duration = 0, time = 0; // without a duration it stands still
};

// The sign of a crew: it comes with its boss, and its parts move as long as it is seen.
class PlayerLogoAnimation : public Component {
public:
    std::string animationName; // that cities and bosses ask for
    std::vector<Ref<LogoTransformChange>> logoTransformChange;
    Ref<UIAnimationElement> inAnimation, outAnimation;
    float durationForChange = 10, delay = 0; // seconds
    FIELDS(PlayerLogoAnimation, Component, animationName, logoTransformChange, inAnimation, outAnimation,
           durationForChange, delay)

    void Init(const BossDefinition& player, bool canRandomize);
    Routine ShowInAnimation(); // on a component that stays
    Routine ShowOutAnimation();
};
