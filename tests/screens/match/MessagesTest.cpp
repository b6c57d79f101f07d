// What the match says: messages, flying points, the chat.

#include "display/messages/BigTimeLabel.h"
#include "display/messages/CentreGameMessage.h"
#include "display/messages/FoulMessageWidget.h"
#include "display/messages/GameMessages.h"
#include "display/messages/MultiplayerSpeechBubble.h"
#include "display/messages/TransitionAnimations.h"
#include "display/messages/UIAnimateMessage.h"
#include "display/messages/UIScoreCounter.h"
#include "display/messages/UIScoreLabelsControl.h"
#include "engine/core/GameClock.h"
#include "play/display/GameMessages.h"
#include "screens/match/TestPieces.h"
#include "ui/widgets/UISprite.h"

namespace {

using enum MatchDisplay::GameMessages::Conotation;

class MatchMessages : public TestPieces<> {};

TEST_F(MatchMessages, AMessageCarriesPlayOnUnlessTheNextOneComes) {
    auto& messages = Make<GameMessages>("screens/match/messages/TurnMessage");
    messages.Show("your turn", "", "", Good, 0.5f, {Note("lost ")}, {Note("lost ")});
    EXPECT_EQ(Text(messages, "Message/Alone"), "YOUR TURN");
    EXPECT_FALSE(IsShown(messages, "Message/Reason"));
    game.Frames(20);
    messages.Show("foul", "ball in hand", "", Bad, 0.5f, {[&] {
                      story += "shown ";
                      messages.Show("next", "", "", Good, 0.1f, {}, {Note("next ")});
                  }},
                  {Note("lost ")});
    EXPECT_EQ(Text(messages, "Message/Title"), "FOUL");
    EXPECT_EQ(Text(messages, "Message/Reason"), "- BALL IN HAND -");
    EXPECT_TRUE(IsShown(messages, "Message/Reason"));
    game.Frames(200);
    EXPECT_EQ(story, "shown next ");

    messages.Owner().Parent()->SetActive(false);
    messages.Show("unseen", "", "", Good, 5, {Note("on ")}, {Note("done")});
    EXPECT_EQ(story, "shown next on done");
}

TEST_F(MatchMessages, ACoveredMessageCarriesPlayOnWhenItIsSeenAgain) {
    auto& messages = Make<GameMessages>("screens/match/messages/TurnMessage");
    messages.Show("foul", "", "", Bad, 0.5f, {Note("read ")}, {Note("gone ")});
    game.Frames(20);
    messages.Owner().Parent()->SetActive(false);
    game.Frames(100);
    EXPECT_EQ(story, "");
    messages.Owner().Parent()->SetActive(true);
    game.Frames(60);
    EXPECT_EQ(story, "read gone ");
    EXPECT_FALSE(IsShown(messages, "Message")) << "or it goes on hiding other parts of the display";
    messages.Owner().Parent()->SetActive(false);
    messages.Owner().Parent()->SetActive(true);
    game.Frames(60);
    EXPECT_EQ(story, "read gone ");
}

TEST_F(MatchMessages, AFoulGoesByItselfAndALineWaitsToBeHidden) {
    auto& foul = Make<FoulMessageWidget>("screens/match/messages/FoulMessage");
    EXPECT_FALSE(IsShown(foul, "Message"));
    foul.Play();
    game.Frames(60);
    EXPECT_TRUE(IsShown(foul, "Message"));
    game.Frames(90);
    EXPECT_FALSE(IsShown(foul, "Message"));

    auto& line = Make<UIAnimateMessage>("screens/match/messages/CenterMessage");
    line.ShowLabel("Free ball", {Note("read")});
    game.Frames(30);
    EXPECT_EQ(Text(line, "Timeline/Message/Title"), "Free ball");
    EXPECT_EQ(story, "");
    game.Frames(120);
    EXPECT_EQ(story, "read");
    EXPECT_TRUE(line.Owner().IsActive());
}

TEST_F(MatchMessages, EachWordOfTheChatHasItsFullTime) {
    auto& bubble = Make<MultiplayerSpeechBubble>("screens/match/messages/SpeechBubble");
    EXPECT_FALSE(IsShown(bubble, "Container"));
    bubble.UpdateBubble("Good luck!");
    EXPECT_EQ(Text(bubble, "Container/Text"), "Good luck!");
    const auto style = [&] { return bubble.bubbleStyle->styleId.styleName; };
    EXPECT_EQ(style(), "Messages.Bubble.Text");
    bubble.UpdateBubble("Well played.");
    EXPECT_EQ(style(), "Messages.Bubble.Text.Wellplayed");
    bubble.UpdateBubble("What players buy");
    EXPECT_EQ(style(), "Messages.Bubble.Text");
    game.Frames(60);
    bubble.UpdateBubble("emoji_wink");
    EXPECT_FALSE(IsShown(bubble, "Container/Text"));
    EXPECT_EQ(bubble.emoji->SpriteName(), "emoji_wink");
    GameClock::Current().SetScale(0);
    game.Frames(600);
    GameClock::Current().SetScale(1);
    game.Frames(170);
    EXPECT_TRUE(IsShown(bubble, "Container/Emoji"));
    game.Frames(30);
    EXPECT_FALSE(IsShown(bubble, "Container"));

    bubble.UpdateBubble("emojis are fun");
    EXPECT_TRUE(IsShown(bubble, "Container/Text"));
    bubble.UpdateBubble("");
    game.Frames(2);
    EXPECT_FALSE(IsShown(bubble, "Container"));
}

TEST_F(MatchMessages, TheLastSecondsGrow) {
    auto& time = Make<BigTimeLabel>("screens/match/messages/BigTime");
    struct Case {
        float before, now;
        bool isShown;
        const char* text;
        float scale, alpha;
    };
    const auto& label = *time.timeLabel;
    for (const Case& c : {Case{6.4f, 6.2f, false, "", 1, 1},
                          {6.2f, 5.9f, true, "5", 0.6f, 0.6f},
                          {5.9f, 5.4f, true, "5", 0.6f, 0.6f},
                          {1.1f, 0.9f, true, "0", 1.7667f, 0.9333f}}) {
        time.SetTimeRemaining(c.now, c.before);
        EXPECT_EQ(time.Owner().IsActive(), c.isShown) << c.now;
        EXPECT_EQ(label.Text(), c.text) << c.now;
        EXPECT_NEAR(label.GetTransform().LocalScale().x, c.scale, 1e-3f) << c.now;
        EXPECT_NEAR(label.Alpha(), c.alpha, 1e-3f) << c.now;
    }
    time.alwaysShow = false;
    time.clicks = {3};
    time.SetTimeRemaining(3.9f, 4.1f);
    EXPECT_EQ(label.Text(), "");
    time.SetTimeRemaining(2.9f, 3.1f);
    EXPECT_EQ(label.Text(), "2");
}

TEST_F(MatchMessages, SlowMotionHoldsNeitherMessageNorScore) {
    GameClock::Current().SetScale(0.1f);
    auto& message = Make<CentreGameMessage>("screens/match/messages/CentreMessage");
    auto& counter = Make<UIScoreCounter>("screens/match/messages/ScoreCounter");
    message.Show("Stage 2", "Pot three balls", 1);
    counter.SetScore(120);
    game.Frame();
    counter.AnimateScore(170);
    game.Frames(30);
    EXPECT_EQ(Text(counter, "Number"), "145");
    EXPECT_TRUE(message.Owner().IsActive());
    game.Frames(65);
    EXPECT_EQ(Text(counter, "Number"), "170");
    EXPECT_FALSE(message.Owner().IsActive());
}

TEST_F(MatchMessages, TheTableChangesWhileNothingIsSeen) {
    auto& transition = Make<TransitionAnimations>("screens/match/messages/Transition");
    transition.Show({Note("lost ")}, {Note("lost ")});
    game.Frames(20);
    float darkness = 0;
    transition.Show({[&] {
                        story += "middle ";
                        const auto* cover = transition.Owner().FindPath("Dark/Cover")->Get<Widget>();
                        darkness = cover->Width() >= 1280 ? cover->Alpha() : 0;
                    }},
                    {Note("done ")});
    game.Frames(40);
    EXPECT_EQ(story, "");
    game.Frames(40);
    EXPECT_EQ(story, "middle done ");
    EXPECT_EQ(darkness, 1);
    EXPECT_FALSE(transition.Owner().IsActive());

    transition.Show({[&] { transition.Hide(); }}, {Note("lost ")});
    game.Frames(80);
    EXPECT_EQ(story, "middle done ");

    transition.Show({Note("lost ")}, {Note("lost ")});
    game.Frames(20);
    game.root.SetActive(false); // the screen is left, and comes back
    game.root.SetActive(true);
    EXPECT_FALSE(transition.Owner().IsActive());
}

TEST_F(MatchMessages, ARewardStandsBelowItsPictureAndAStarGoesByItself) {
    auto& message = Make<UIAnimateMessage>("screens/match/messages/CenterMessage");
    message.ShowAnimation("cup", 25, {Note("paid ")});
    EXPECT_EQ(Text(message, "Reward/Score"), "25");
    EXPECT_FALSE(IsShown(message, "Timeline"));
    EXPECT_FLOAT_EQ(message.scoreLabel->GetTransform().LocalPosition().y,
                    -0.5f * static_cast<float>(message.sprite->Height()));
    game.Frames(100);
    EXPECT_EQ(story, "paid ");
    message.ShowStar(false);
    EXPECT_TRUE(IsShown(message, "Star"));
    EXPECT_FALSE(IsShown(message, "Reward"));
    game.Frames(100);
    EXPECT_FALSE(IsShown(message, "Star"));
}

TEST_F(MatchMessages, PointsThatFlyAtOnceHaveALabelEach) {
    auto& points = Make<UIScoreLabelsControl>("screens/match/messages/FlyingPoints");
    std::vector<UIAnimatedScoreLabel*> labels;
    for (int pot = 0; pot < 3; pot++) {
        labels.push_back(&points.GetScoreLabel());
        labels.back()->ShowWorldPos(std::to_string(pot), {-300, 100, 0}, {200, 300, 0}, {Note("landed ")});
        game.Frames(10);
    }
    EXPECT_EQ(labels[0], points.scoreLabelTemplate.Get());
    EXPECT_NE(labels[1], labels[2]);
    EXPECT_FLOAT_EQ(labels[2]->scoreLabel->GetTransform().Position().x, -300);
    game.Frames(25);
    EXPECT_GT(labels[0]->scoreLabel->GetTransform().Position().x, -300);
    game.Frames(60);
    EXPECT_EQ(story, "landed landed landed ");
    EXPECT_EQ(&points.GetScoreLabel(), labels[0]);
    labels[0]->ShowWorldPos("4", {}, {}, {Note("lost ")});
    points.StopAll();
    game.Frames(100);
    EXPECT_EQ(story, "landed landed landed ");
}

} // namespace
