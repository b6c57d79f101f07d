#pragma once

#include "play/PoolBallType.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

class Camera;
class Label;
class UISprite;
class Widget;

// A small ball with its number: there, or missing.
class UIPoolBall : public Component {
public:
    Ref<Widget> stripesContainer; // the ivory above and below a band
    Ref<UISprite> ballColorSprite;
    Ref<Label> numberLabel;
    UIStyledItem::StyleSet ballMissing, ballActive;
    Ref<Widget> mainWidget;         // has the alpha
    Ref<Widget> animationContainer; // is moved, scaled and faded
    Ref<UIAnimationElement> inAnimation;
    Curve moveInCurve;
    float moveInDuration = 0.5f;
    FIELDS(UIPoolBall, Component, stripesContainer, ballColorSprite, numberLabel, ballMissing, ballActive,
           mainWidget, animationContainer, inAnimation, moveInCurve, moveInDuration)

    void Init(PoolBallType ballType, bool isBallActive);
    void SetAlpha(float alpha);
    void StopAnimations();
    void StartAnimation();
    void StartMoveInAnimation(Vector3 worldPosition, const Camera& mainCamera); // flies in from the table
};
