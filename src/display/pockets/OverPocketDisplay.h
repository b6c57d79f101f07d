#pragma once

#include "display/TableMarker.h"
#include "play/display/OverPocketDisplay.h"
#include "ui/animation/UIAnimationElement.h"
#include "ui/style/UIStyledItem.h"

#include <vector>

class Label;

// Floats over a pocket and tells what comes of it: stars, goals, or a few words that go after a while.
class OverPocketDisplay : public Component, public MatchDisplay::OverPocketDisplay {
public:
    TableMarker marker;
    Ref<UIAnimationElement> inAnimation;
    std::vector<Ref<SceneObject>> objectsToHide; // by every change of the look
    UIStyledItem::StyleSet starsStyle, achievementStyle, starsOnAchievements, textStyle;
    Ref<Label> achievementCountLabel, textLabel;
    FIELDS(OverPocketDisplay, Component, marker, inAnimation, objectsToHide, starsStyle, achievementStyle,
           starsOnAchievements, textStyle, achievementCountLabel, textLabel)

    OverPocketDisplay& GetDisplayForPocket(Vector3 worldPosition) override;
    void Show(Vector3 worldPosition, Camera* camera) override;
    void Hide() override; // all pockets'; the words wait for the next showing

    void ShowStars() override { ChangeLook(starsStyle); }
    void ShowAchievements(int count, bool hasStars, const std::string& additionalLabel) override;
    void ShowLabel(const std::string& text) override;
    void ShowTaskCompleted(const std::string& task) override;
    void ShowTaskProgressed(const std::string& task, int achieved, int required) override;
    void Clear() override;

private:
    void OnLateFrame(float seconds) override;
    int LateStepOrder() const override { return 200; } // after the cameras
    void ChangeLook(const UIStyledItem::StyleSet& look) const;
    void AddToStars(const std::string& text); // which stay
    void AddMessage(const std::string& text);
    void UpdateLabel() const;

    struct Message {
        std::string message;
        float timer = 0;
    };
    std::vector<Message> messages; // the newest first
    std::vector<Ref<OverPocketDisplay>> overPocketDisplays;
};
