#pragma once

#include "career/Story.h"
#include "ui/navigation/UILayer.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

class Label;
class ReadText;
class UIAnimationElement;
class UIFlipHorizontalLayout;
class UISprite;

// One line of a story: who says it, and the words as they are said.
class TalkBubble : public Component {
public:
    Ref<UISprite> avatarSprite;
    Ref<Label> avatarName;
    Ref<ReadText> readText;
    Ref<SceneObject> tapToContinue; // once all is said
    Ref<SceneObject> button;        // of lines that have one
    Ref<SceneObject> belowWords;    // room for `tapToContinue`, without a button
    Ref<Label> buttonLabel;
    Ref<UIFlipHorizontalLayout> flipLayout;
    Ref<UIAnimationElement> inAnimation, textAnimation;
    FIELDS(TalkBubble, Component, avatarSprite, avatarName, readText, tapToContinue, button, belowWords,
           buttonLabel, flipLayout, inAnimation, textAnimation)

    void Init(const Story::StoryLine& line); // bosses sit on the right
};

// Tells stories line by line over whatever is shown. A tap says the rest of a line at once, the next one goes
// on; going back skips to the end.
class TalkScreen : public UILayer {
public:
    Ref<TalkBubble> talkBubble, teller; // of what somebody says, and of what nobody does
    Ref<SceneObject> shade;             // over what is behind
    Ref<SceneObject> timerWidget;       // how much of its time has passed, where it has a limit
    Ref<UISprite> timerFillSprite;
    FIELDS(TalkScreen, UILayer, talkBubble, teller, shade, timerWidget, timerFillSprite)

    // It has left the stack when `onComplete` is called. Stories without a line end at once.
    // With a number of seconds it closes by itself.
    static void Tell(const std::vector<Story>& stories, std::function<void()> onComplete, float seconds = 0,
                     bool isSceneLit = false);

    void ListOperations(OperationList& list) override;
    void GoBack() override { Finish(); }
    void OnClick();

private:
    void ShowLine(size_t index);
    TalkBubble& Bubble(); // of the present line
    void Finish();
    Routine FinishAfter(float seconds);

    std::vector<Story::StoryLine> lines;
    size_t shown = 0;
    std::function<void()> whenComplete;
};
