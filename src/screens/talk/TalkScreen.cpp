/*
 * Tells stories as a run of speech bubbles in a modal layer. Tell joins the lines of all stories
 * into one list, and ShowLine puts the line at `shown` into one of two bubbles. A tap first
 * completes the words, then moves on, and after the last line calls Finish, as going back and the
 * time limit do.
 */
#include "screens/talk/TalkScreen.h"

#include "ai/PoolAIPlayers.h"
#include "career/CityDefinition.h"
#include "engine/core/GameClock.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "ui/guidance/ReadText.h"
#include "ui/layout/UIFlipHorizontalLayout.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>
#include <utility>

DESCRIBED(TalkBubble)
DESCRIBED(TalkScreen)

namespace {

bool IsBoss(const std::string& id) {
    return std::ranges::any_of(BossCities::instance()->cityList, [&](const auto& city) {
        return std::ranges::count(city->players, id, &BossDefinition::id) > 0;
    });
}

const CareerPoolAIPlayer* SpeakerOf(const Story::StoryLine& line) {
    return PoolAIPlayers::instance()->GetCareerPoolAIPlayer(line.speaker);
}

} // namespace

// ---- A line ----

void TalkBubble::Init(const Story::StoryLine& line) {
    UITools::SetActive(button, line.hasButton);
    UITools::SetActive(belowWords, !line.hasButton);
    Loc::ChangeText(buttonLabel, L10N(line.buttonText).ToTitle());
    const CareerPoolAIPlayer* speaker = SpeakerOf(line);
    UITools::ChangeSprite(avatarSprite, speaker ? speaker->avatarSprite : "");
    UITools::ChangeText(avatarName, speaker ? speaker->playerName : "");
    using Side = UIFlipHorizontalLayout::Orientation;
    // Bosses of any city face from the right, all other speakers from the left.
    if (flipLayout) flipLayout->SetOrientation(IsBoss(line.speaker) ? Side::Right : Side::Left);
    UITools::SetActive(tapToContinue, false);
    const std::string text = L10N(KoruFormat::JavaScriptStringDecode(line.text)).ToString();
    // The hint is captured by value because the words end after Init has returned, when `line` may
    // be gone. Lines with a button never show it.
    readText->Read(text, 0.3f, [this, hint = !line.hasButton] { UITools::SetActive(tapToContinue, hint); });
}

// ---- All of them ----

void TalkScreen::ListOperations(OperationList& list) { list.Add("OnClick", &TalkScreen::OnClick); }

void TalkScreen::Tell(const std::vector<Story>& stories, std::function<void()> onComplete, float seconds,
                      bool isSceneLit) {
    NavigationManager* screens = NavigationManager::instance();
    auto* screen = screens ? screens->GetObject<TalkScreen>() : nullptr;
    std::vector<Story::StoryLine> all;
    for (const Story& story : stories)
        all.insert(all.end(), story.storyList.begin(), story.storyList.end());
    // The callback is still called when there is nothing to tell, so a caller may rely on it to go
    // on.
    if (!screen || all.empty()) {
        if (onComplete) onComplete();
        return;
    }
    screen->lines = std::move(all);
    screen->whenComplete = std::move(onComplete);
    screens->PushModal(&screen->Owner());
    UITools::SetActive(screen->shade, !isSceneLit);
    screen->ShowLine(0);
    UITools::SetActive(screen->timerWidget, seconds > 0);
    if (seconds > 0) screen->Start(screen->FinishAfter(seconds));
}

Routine TalkScreen::FinishAfter(float seconds) {
    // The fill grows from 0 with the time passed: after 1 of 4 seconds it stands at a quarter. The
    // limit holds for the whole telling, not for one line.
    for (float time = 0; time < seconds; time += GameClock::Current().Delta()) {
        UITools::SetFill(timerFillSprite, time / seconds);
        co_await NextFrame{};
    }
    Finish();
}

void TalkScreen::ShowLine(size_t index) {
    // Must be worked out before `shown` moves on, as it still points to the former line here. Of
    // lines by A, A and B, the second plays the text animation, the first and third the one for
    // coming in.
    const bool isSameSpeaker = index > 0 && lines[index].speaker == lines[shown].speaker;
    shown = index;
    TalkBubble& bubble = Bubble();
    UITools::SetActive(talkBubble, talkBubble == &bubble);
    UITools::SetActive(teller, teller == &bubble);
    bubble.Init(lines[index]);
    UITools::PlayAnimation(isSameSpeaker ? bubble.textAnimation : bubble.inAnimation);
}

// Goes by `shown`, so that has to be set first. A speaker who isn't among the career players gets
// the teller's bubble.
TalkBubble& TalkScreen::Bubble() { return SpeakerOf(lines[shown]) ? *talkBubble : *teller; }

void TalkScreen::OnClick() {
    if (ReadText& text = *Bubble().readText; !text.isRead()) return text.FinishRead();
    if (shown + 1 < lines.size()) return ShowLine(shown + 1);
    Finish();
}

void TalkScreen::Finish() {
    NavigationManager::instance()->Pop(true);
    // Emptied before the call, so the callback runs once and may start another telling on this
    // same screen.
    if (const auto done = std::exchange(whenComplete, nullptr)) done();
}
