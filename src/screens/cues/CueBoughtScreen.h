#pragma once

#include "ui/navigation/UILayer.h"

#include <functional>

class Label;
class PoolCueDefinition;
class UISprite;
class UIStyledItem;

// Good news of one cue: it was bought, repaired, or has arrived.
class CueBoughtScreen : public UILayer {
public:
    enum class News { Bought, Repaired, Arrived };

    Ref<Label> titleLabel, nameLabel, seasonLabel;
    Ref<UISprite> cueSprite;
    Ref<UIStyledItem> glow;
    FIELDS(CueBoughtScreen, UILayer, titleLabel, nameLabel, seasonLabel, cueSprite, glow)

    static void Show(const PoolCueDefinition& cue, News news, std::function<void()> onComplete = {});

    void ListOperations(OperationList& list) override;
    void OnPressConfirm();

private:
    std::function<void()> onComplete;
};
