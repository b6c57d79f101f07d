#pragma once

#include "engine/core/Routine.h"
#include "ui/navigation/UILayer.h"

#include <functional>
#include <vector>

class CueStats;
class CueTurntable;
class Label;
class PoolCueDefinition;

// Good news of one cue, which lies on the table: it was bought or won, repaired, or has arrived. New ones
// come in their case, and it opens.
class CueBoughtScreen : public UILayer {
public:
    enum class News { Bought, Repaired, Arrived, Purchased }; // the last in a shop that sells whole cues

    Ref<Label> titleLabel, nameLabel, seasonLabel;
    Ref<CueTurntable> turntable;
    Ref<CueStats> stats; // of a new one
    float initialAimAngle = 0, doorDelay = 0.6f, doorOpenDuration = 0.9f;
    FIELDS(CueBoughtScreen, UILayer, titleLabel, nameLabel, seasonLabel, turntable, stats, initialAimAngle,
           doorDelay, doorOpenDuration)

    static void Show(const PoolCueDefinition& cue, News news, std::function<void()> onComplete = {});
    static void ShowAll(std::vector<const PoolCueDefinition*> cues,
                        std::function<void()> onComplete); // new ones

    void ListOperations(OperationList& list) override;
    void GoBack() override { OnPressConfirm(); }
    void OnPressConfirm();
    const PoolCueDefinition* Cue() const { return cue; }

private:
    void OnEnabled() override;
    void OnDisabled() override;
    Routine DoShow();

    const PoolCueDefinition* cue = nullptr;
    News news = News::Bought;
    std::function<void()> onComplete;
};
