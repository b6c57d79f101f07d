#include "display/pockets/OverPocketDisplay.h"

#include "engine/core/GameClock.h"
#include "engine/data/Copy.h"
#include "foundation/localisation/L10NString.h"
#include "ui/tools/UITools.h"

DESCRIBED(OverPocketDisplay)

OverPocketDisplay& OverPocketDisplay::GetDisplayForPocket(Vector3 worldPosition) {
    for (const Ref<OverPocketDisplay>& display : overPocketDisplays)
        if (display->marker.trackedWorldPosition == worldPosition) return *display;
    overPocketDisplays.emplace_back(&Copy(*this, Owner().Parent()));
    OverPocketDisplay& made = *overPocketDisplays.back();
    made.marker.trackedWorldPosition = worldPosition;
    return made;
}

void OverPocketDisplay::Show(Vector3 worldPosition, Camera* camera) {
    const bool wasVisible = Owner().IsActive();
    marker.trackedWorldPosition = worldPosition;
    marker.mainCamera = camera;
    Owner().SetActive(true);
    OnLateFrame(GameClock::Current().Delta());
    if (!wasVisible) UITools::PlayAnimation(inAnimation);
}

void OverPocketDisplay::Hide() {
    Owner().SetActive(false);
    for (const Ref<OverPocketDisplay>& display : overPocketDisplays)
        display->Hide();
}

void OverPocketDisplay::OnLateFrame(float seconds) {
    constexpr float timeLimit = 3;
    marker.SetToPosition();
    for (Message& message : messages)
        message.timer += seconds;
    if (std::erase_if(messages, [](const Message& message) { return message.timer >= timeLimit; }))
        UpdateLabel();
}

// -- Looks

void OverPocketDisplay::ChangeLook(const UIStyledItem::StyleSet& look) const {
    UITools::SetActive(objectsToHide, false);
    look.Apply();
}

void OverPocketDisplay::ShowAchievements(int count, bool hasStars, const std::string& additionalLabel) {
    std::string text = count > 1 ? "x" + std::to_string(count) : "";
    if (!text.empty() && !additionalLabel.empty()) text += ", ";
    text += additionalLabel;
    ChangeLook(achievementStyle);
    if (hasStars) starsOnAchievements.Apply();
    UITools::ChangeText(achievementCountLabel, text);
    UITools::SetActive(achievementCountLabel, !text.empty());
}

void OverPocketDisplay::ShowLabel(const std::string& text) {
    ChangeLook(textStyle);
    AddMessage(text);
}

void OverPocketDisplay::ShowTaskCompleted(const std::string& task) {
    if (task.empty()) return;
    AddToStars(Loc::Format("{0} (success)", task).ToString());
}

void OverPocketDisplay::ShowTaskProgressed(const std::string& task, int achieved, int required) {
    AddToStars(Loc::Format("{0}: {1}/{2}", task, achieved, required).ToString());
}

void OverPocketDisplay::AddToStars(const std::string& text) {
    marker.restrictWidgetToScreen = true;
    textStyle.Apply();
    AddMessage(text);
}

// -- Words

void OverPocketDisplay::AddMessage(const std::string& text) {
    messages.insert(messages.begin(), {text});
    UpdateLabel();
}

void OverPocketDisplay::Clear() {
    UITools::ClearText(textLabel);
    for (const Ref<OverPocketDisplay>& display : overPocketDisplays)
        display->Clear();
}

void OverPocketDisplay::UpdateLabel() const {
    std::string text;
    for (const Message& message : messages)
        text += (text.empty() ? "" : "\n") + L10N(message.message).ToString();
    UITools::ChangeText(textLabel, text);
}
