#pragma once

#include "cameras/menus/IntroCameras.h"
#include "play/display/PlayerIntroScreen.h"
#include "ui/animation/UIAnimationElement.h"

class Label;
class PlayerLogoAnimation;
class PlayerSeats;
class UISprite;
class Widget;

// The opponent comes in: the view goes around the table with both cues on it, beside it stand his face, his
// name and a word of his. A boss brings the sign of his crew. A tap leads to the first turn.
class PlayerIntroScreen : public Component, public MatchDisplay::PlayerIntroScreen {
public:
    std::vector<Ref<UISprite>> avatarSprites;
    Ref<UISprite> flagSprite;
    Ref<Label> bossNameLabel, titleLabel, greetingLabel, triviaLabel;
    Ref<SceneObject> greeting, trivia;
    Ref<UIAnimationElement> characterAnimationIn, characterAnimationOut;
    std::vector<Ref<PlayerLogoAnimation>> logoAnimations; // the signs of all crews
    float removeAvatarSecBeforeEnd = 0.35f;
    FIELDS(PlayerIntroScreen, Component, avatarSprites, flagSprite, bossNameLabel, titleLabel, greetingLabel,
           triviaLabel, greeting, trivia, characterAnimationIn, characterAnimationOut, logoAnimations,
           removeAvatarSecBeforeEnd)

    void ShowWithoutChangingScreen(Completion<> onComplete, PoolMatch& match) override;
    void Hide() override;
    void SkipIntro();
    void ListOperations(OperationList& list) override;

private:
    void OnDisabled() override;
    void OnLateFrame(float) override;
    int LateStepOrder() const override { return 100; } // after all other cameras
    void ShowPlayer(const PoolMatch& match);
    void ChooseSign(const PoolMatch& match);
    void PlaceCuesOnTable(const PoolMatch& match);
    void RemoveCuesFromTable();
    Routine DoShow(const CamerasPlayerIntro3D::CameraSequence& sequence);
    Routine DoLeave(float seconds);
    void CloseScreen();

    Completion<> onComplete;
    Ref<CamerasPlayerIntro3D> playerIntro3D;
    Ref<Camera> mainPerspectiveCamera;
    Ref<PlayerLogoAnimation> sign; // none but with a boss
    bool isLeaving = false, isSkipped = false;
    Ref<PlayerSeats> hiddenSeats; // both cues are on the table now
};
