#pragma once

#include "engine/core/Routine.h"
#include "ui/navigation/UILayer.h"

#include <functional>
#include <vector>

class CueTurntable;
class Label;
class PoolCueDefinition;

// Good news of one cue, which lies on the table: it was bought or won, repaired, or has arrived. New ones
// come in their case, and it opens.
class CueBoughtScreen : public UILayer {
public:
    enum class News { Bought, Repaired, Arrived };

    Ref<Label> titleLabel, nameLabel, seasonLabel;
    Ref<CueTurntable> turntable;
    float initialAimAngle = 0, doorDelay = 0.6f, doorOpenDuration = 0.9f;
    FIELDS(CueBoughtScreen, UILayer, titleLabel, nameLabel, seasonLabel, turntable, initialAimAngle,
           doorDelay, doorOpenDuration)

    static void Show(const PoolCueDefinition& cue, News news, std::function<void()> onComplete = {});
    static void ShowAll(std::vector<const PoolCueDefinition*> cues,
                        std::function<void()> onComplete); // new ones

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnPressConfirm(); }
    void OnPressConfirm();

private:
    void OnEnabled() override;
    void OnDisabled() override;
    Routine DoShow();

    const PoolCueDefinition* cue = nullptr;
    News news = News::Bought;
    std::function<void()> onComplete;
};
