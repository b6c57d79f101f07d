#pragma once

#include "engine/core/Component.h"
#include "engine/core/Routine.h"
#include "engine/data/Fields.h"

#include <functional>
#include <memory>
#include <vector>

class CareerLine;
class Label;
class PoolCueDefinition;
class SimplifiedCueCard;
class UIAnimationElement;
class UIRemoteImage;
class UISprite;
class UIStyledItem;
class Widget;
struct StageDefinition;

// One stage of the career as a ball on the cloth, wherever stages are drawn: its number, its stars, and
// whether it can be played yet.
class PlayerCareerButton : public Component {
public:
    std::vector<Ref<SceneObject>> activeParts, notActiveParts;
    Ref<UISprite> ball, boxPicture;
    Ref<Label> indexLabel, nameLabel;
    Ref<SceneObject> markerSprite; // on the stage to play next
    Ref<SceneObject> starsContainer;
    std::vector<Ref<UIStyledItem>> stars;
    Ref<SceneObject> box, selection;
    Ref<Label> linkLabel;                  // what a link or a room is called,
    Ref<UIStyledItem> displayImage;        // and how a link looks:
    Ref<UIRemoteImage> remoteDisplayImage; // by a style, or a picture from the network
    Ref<SimplifiedCueCard> cueCard;        // what one of its goals brings
    Ref<UIAnimationElement> inAnimation, newInAnimation;
    bool useCareerDetailsScreen = false; // for duels; else they have a dialog
    float topStarsScale = 2, starsScaleDuration = 0.5f, delayBetweenStarsDuration = 0.2f; // seconds
    FIELDS(PlayerCareerButton, Component, activeParts, notActiveParts, ball, indexLabel, nameLabel,
           markerSprite, starsContainer, stars, box, boxPicture, selection, linkLabel, displayImage,
           remoteDisplayImage, cueCard, inAnimation, newInAnimation, useCareerDetailsScreen, topStarsScale,
           starsScaleDuration, delayBetweenStarsDuration)

    std::shared_ptr<StageDefinition> stage;
    int index = 0;
    Ref<CareerLine> prevButtonLine;

    using OnStagePressedDelegate = std::function<void(const std::shared_ptr<StageDefinition>&)>;
    using OnAnimateStarsDelegate = std::function<void(Widget& star, int shown, int total)>;

    // Without a cue, the one in use.
    void Init(std::shared_ptr<StageDefinition> stage, int index, OnStagePressedDelegate onComplete,
              const PoolCueDefinition* usedCue = nullptr);
    void SetStarCount(int eliteCount, int count);
    void SetLocked();
    void SetSelected(bool isSelected);
    Routine AnimateShowStarsIncrease(int prevStars, int newStars,
                                     OnAnimateStarsDelegate onStarAnimatedIn = {});
    Routine PlayInAnimationAndWait();
    Routine PlayNewInAnimationAndWait();

    void ListOperations(OperationList& list) override;
    void OnClick();

private:
    void ShowActive(bool isActive);
    void ShowCueToWin();
    void ShowAsLink();
    void AskForTeam();
    static void ShowChangeCueDialogInteractive(const PoolCueDefinition& cue);
    OnStagePressedDelegate onComplete;
};
