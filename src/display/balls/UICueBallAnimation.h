#pragma once

#include "engine/animation/Sequence.h"
#include "play/display/UICueBallAnimation.h"

// A mark on the cloth where a cue ball is spent. It lies under a panel on the table.
class UICueBallAnimation : public Component, public MatchDisplay::UICueBallAnimation {
public:
    Ref<Sequence> animation;
    FIELDS(UICueBallAnimation, Component, animation)

    void Show(Vector3 worldBallPosition, Completion<> onComplete) override;

private:
    Routine DoShow(Completion<> onComplete);
};
