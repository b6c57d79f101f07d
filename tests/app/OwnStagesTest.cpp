#include "app/PlayedGame.h"
#include "editor/UserChallenge.h"
#include "editor/UserCreatedChallenges.h"
#include "engine/widgets/TextField.h"
#include "foundation/FakeServer.h"
#include "foundation/core/RecordFolder.h"
#include "modes/ChallengeGameType.h"
#include "records/KoruFileIO.h"
#include "records/ProtoIO.h"
#include "records/models/server/RequestCache.h"
#include "records/models/server/ServerMessages.h"
#include "screens/career/PoolPlayerCareerLayer.h"
#include "screens/editor/LevelEditorScreen.h"
#include "screens/editor/StageNameDialog.h"
#include "screens/editor/StagesEditorScreen.h"
#include "social/KoruFacebook.h"
#include "table/PoolBall.h"
#include "table/model/TableShape.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

namespace {

// Places on the screen. The table is 296.5 wide for each metre.
constexpr Vector2 more{440, 660}, myStages{1108, 168}, newStage{1116, 656}, backRoom{200, 480},
    firstChange{160, 200}, firstDelete{298, 200}, back{60, 660}, undo{1132, 660}, clear{1220, 660},
    pen{956, 660}, tryIt{1078, 192}, lessCueBalls{1094, 310}, otherTray{832, 66}, publish{1078, 106},
    publishNow{758, 288}, pause{60, 664}, leave{260, 276};
Vector2 OnTable(float x, float z) { return Vector2{450, 370} + Vector2{x, z} * 296.5f; }
Vector2 InTray(int number) { return {70 + 68 * static_cast<float>(number), 66}; }

PoolBallType Ball(int number) {
    return static_cast<PoolBallType>(static_cast<int>(PoolBallType::PoolBall1) + number - 1);
}

class OwnStages : public testing::Test {
protected:
    OwnStages() {
        PoolPlayerCareerLayer::GoToCareer();
        game.Frames(60);
        Tap(more);
        Tap(myStages);
        Tap(newStage);
        Tap(backRoom);
    }
    void Tap(Vector2 point) {
        game.Tap(point);
        game.Frames(40);
    }
    std::string Top() { return NavigationManager::instance()->TopLayer()->name; }
    const UserChallenge& Stage() { return *UserCreatedChallenges::instance()->All().back(); }
    const BallSetting* Find(int number) {
        const auto& balls = Stage().Position().balls;
        const auto found = std::ranges::find(balls, Ball(number), &BallSetting::type);
        return found == balls.end() ? nullptr : &*found;
    }
    float X(int number) { return Find(number)->position.x; }
    PlayedGame game;
};

TEST_F(OwnStages, WhatWasLaidStaysAndCanBeCleared) {
    ASSERT_EQ(Top(), "LevelEditorScreen");
    game.Drag(InTray(1), OnTable(0.9f, 0));
    game.Drag(InTray(2), OnTable(0.2f, 0.3f));
    game.Drag(InTray(3), OnTable(0.2f, 0.3f)); // onto the other one
    ASSERT_EQ(Stage().Position().numberOfPlayableBalls(), 3);
    EXPECT_NEAR(X(1), 0.9f, 0.01f);
    EXPECT_GE(Distance(Find(2)->position, Find(3)->position), 2 * TableShape::Pool().ballRadius);
    Tap(back);
    ASSERT_EQ(Top(), "MyStagesScreen");
    const auto saved = ProtoIO::LoadFromFile<ProtoModels::Snooker::LocalStages>("LocalStages.bytes");
    ASSERT_TRUE(saved);
    EXPECT_EQ(UserChallenge(saved->localStages[0]).Position().numberOfPlayableBalls(), 3);
    Tap(firstChange);
    ASSERT_EQ(Top(), "LevelEditorScreen");

    game.Drag(OnTable(0.2f, 0.3f), {1100, 500}); // off the table
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), 2);
    Tap(undo);
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), 3);
    for (const int number : {2, 3}) {
        const Vector3 place = Find(number)->position;
        game.Drag(OnTable(place.x, place.z), {1100, 500});
    }
    game.Drag(OnTable(0.9f, 0), OnTable(1.2f, 0.565f)); // before a pocket
    game.Drag(OnTable(-0.635f, 0), OnTable(0.9f, 0.265f));
    ASSERT_EQ(Stage().Position().numberOfPlayableBalls(), 1);
    EXPECT_FALSE(Stage().isCleared());

    Tap(tryIt);
    ASSERT_EQ(Top(), "Match");
    game.WaitForTurn();
    game.Strike(0.4f);
    for (int i = 0; i < 60 * 30 && !Stage().isCleared(); i++)
        game.Frame();
    EXPECT_TRUE(Stage().isCleared());
    game.Frames(60);
    EXPECT_FALSE(game.Match());
    BrisaDialog::instance()->OnOk(); // has read that it can be done
    game.Frames(40);
    ASSERT_EQ(Top(), "LevelEditorScreen");
    game.Drag(OnTable(0.9f, 0.265f), OnTable(0.9f, 0.265f) + Vector2{4, 2});
    EXPECT_TRUE(Stage().isCleared()) << "a finger that slips moves nothing";
    game.Drag(OnTable(0.9f, 0.265f), OnTable(0.4f, 0));
    EXPECT_FALSE(Stage().isCleared());
    Tap(undo);
    EXPECT_TRUE(Stage().isCleared()) << "they lie again as they were cleared";

    // Whoever cleared it may show it to others.
    const auto server = std::make_shared<FakeServer>();
    *HttpTransport::current = server;
    *KoruServerConstants::otherUrlBase = "https://h.example/api/";
    server->answer = [](const std::string& url) {
        ProtoModels::StatusMessage answer;
        answer.success = url.find("createuserchallenge") != std::string::npos;
        return AsText(answer);
    };
    struct Door : KoruFacebook {
        bool IsAvailable() const override { return true; }
    };
    KoruFacebook::Provide(std::make_unique<Door>());
    Tap(publish);
    ASSERT_EQ(Top(), "BrisaDialog") << "who can sign in does so first";
    BrisaDialog::instance()->OnCancel();
    game.Frames(40);
    KoruFacebook::Provide(nullptr);
    Tap(publish);
    ASSERT_EQ(Top(), "StageNameDialog");
    Tap(publishNow);
    game.Frames(60);
    EXPECT_TRUE(Stage().isPublished());
    EXPECT_EQ(server->Count("createuserchallenge"), 1u);
    BrisaDialog::instance()->OnOk();
    game.Frames(40);
    EXPECT_EQ(Top(), "ServerStagesScreen") << "there it stands now";
    Tap(back);
    EXPECT_EQ(Top(), "MyStagesScreen");
    Tap(firstChange);
    const auto rename = [&](const std::string& name) {
        Tap(pen);
        auto* dialog = NavigationManager::instance()->TopLayer()->Get<StageNameDialog>();
        dialog->nameField->SetValue(name);
        dialog->OnDone();
        game.Frames(60);
    };
    rename("  ");
    EXPECT_EQ(Stage().GetStageName(), "My stage 1");
    rename(" Late lamp ");
    EXPECT_EQ(Stage().GetStageName(), "Late lamp");
    EXPECT_EQ(server->Count("createuserchallenge"), 2u) << "others see the new name, too";
    EXPECT_EQ(Top(), "LevelEditorScreen");
    server->answer = [](const std::string&) { return std::string(); };
    rename("Later lamp");
    EXPECT_EQ(Stage().GetStageName(), "Late lamp") << "as others see it";
    EXPECT_TRUE(Stage().isPublished());
    BrisaDialog::instance()->OnOk();
    game.Frames(40);
    game.Drag(OnTable(1.2f, 0.565f), OnTable(0.2f, 0.2f));
    EXPECT_FALSE(Stage().isPublished() || Stage().isCleared()) << "it is another one now";

    Tap(back);
    Tap(firstDelete);
    BrisaDialog::instance()->OnCancel(); // "Keep"
    game.Frames(40);
    Tap(firstDelete);
    EXPECT_EQ(UserCreatedChallenges::instance()->All().size(), 1u) << "asks first";
    BrisaDialog::instance()->OnOk();
    EXPECT_TRUE(UserCreatedChallenges::instance()->All().empty());
}

TEST_F(OwnStages, AnOpenStageGoesOnWhenTheSavesOfAnotherDeviceCome) {
    const std::string file = "LocalStages.bytes";
    const auto replaceBy = [&](const Bytes& others) {
        KoruFileIO::instance().Finish();
        KoruFileIO::instance().Write(file, others);
        RecordFolder::onFilesReplaced()();
    };
    game.Drag(InTray(1), OnTable(0.9f, 0));
    KoruFileIO::instance().Finish();
    const Bytes saved = *KoruFileIO::instance().Read(file);
    replaceBy(saved);
    game.Drag(InTray(2), OnTable(0.2f, 0.3f));
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), 2);
    EXPECT_EQ(UserCreatedChallenges::instance()->All().size(), 1u);

    replaceBy({}); // it was deleted there
    game.Drag(InTray(3), OnTable(0.5f, 0.1f));
    replaceBy(*KoruFileIO::instance().Read(file)); // as after the next start
    ASSERT_EQ(UserCreatedChallenges::instance()->All().size(), 1u);
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), 3);
}

TEST_F(OwnStages, BallsBounceOffThings) {
    game.Drag(InTray(4), OnTable(0.6f, 0));
    Tap(otherTray);
    game.Drag({479, 66}, OnTable(0.1f, 0)); // a plank across the way
    ASSERT_EQ(Stage().Position().props.size(), 1u);
    game.Drag(OnTable(0.6f, 0), OnTable(0.1f, 0.1f));
    EXPECT_GT(std::abs(X(4) - 0.1f), 0.04f) << "they keep apart";
    game.Drag(OnTable(X(4), 0.1f), OnTable(0.6f, 0));
    Tap(tryIt);
    game.WaitForTurn();
    game.Strike(0.4f);
    const SceneObject* plank = game.Match()->Owner().Find("plankAcross")->Find("Model");
    ASSERT_TRUE(plank);
    float lowest = 1;
    for (int i = 0; i < 60 * 3; i++) {
        game.Frame();
        lowest = std::min(lowest, plank->transform.LocalScale().y);
    }
    EXPECT_LT(lowest, 0.95f) << "it is seen to be hit";
    EXPECT_EQ(plank->transform.LocalScale().y, 1);
    const auto place = [&](int ball) {
        return game.Match()->balls[static_cast<size_t>(ball)]->GetTransform().Position().x;
    };
    EXPECT_LT(place(0), 0);
    EXPECT_NEAR(place(1), 0.6f, 0.01f);
}

TEST_F(OwnStages, TheTableTakesAsManyAsItsRoomSays) {
    const int most = Stage().mostBalls();
    game.Press(InTray(8), 1);
    game.Press(otherTray, 2); // takes the tray from under the first finger
    game.Release(2);
    game.Release(1);
    game.Frames(40);
    Tap({546, 66}); // back to the balls
    for (int i = 0; i < most; i++)
        Tap(InTray(8));
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), most) << "all of one kind";
    EXPECT_EQ(Top(), "LevelEditorScreen");
    Tap(InTray(1));
    EXPECT_EQ(Stage().Position().numberOfPlayableBalls(), most);
    EXPECT_NE(Top(), "LevelEditorScreen") << "and says so";
}

TEST_F(OwnStages, ATappedBallCanBeSwappedOrRemoved) {
    const auto types = [&] {
        std::string all;
        for (const BallSetting& ball : Stage().Position().balls)
            all += std::to_string(GetBallNumber(ball.type)) + " ";
        return all;
    };
    Tap(InTray(4));
    game.Drag(OnTable(0, 0), OnTable(0.2f, 0));
    Tap(OnTable(0.2f, 0));
    Tap(InTray(2));
    EXPECT_EQ(types(), "2 ");
    EXPECT_NEAR(X(2), 0.2f, 0.01f) << "where the other one was";
    Tap(OnTable(-0.635f, 0)); // the white has no other colour, so the next one is laid
    Tap(InTray(3));
    game.Drag(OnTable(0, 0), OnTable(0.5f, 0.2f));
    Tap(InTray(5));
    EXPECT_EQ(types(), "2 3 5 ") << "one that was moved stays what it is";
    Tap(OnTable(X(2), 0));
    Tap(clear);
    EXPECT_EQ(types(), "3 5 ");
    Tap(clear);
    EXPECT_EQ(types(), "") << "nothing was selected";
    Tap(undo);
    Tap(undo);
    Tap(undo);
    EXPECT_EQ(types(), "2 3 ");
}

TEST_F(OwnStages, TwoFingersBringTheTableNearer) {
    game.Drag(InTray(4), OnTable(0.2f, 0));
    const auto touch = [&](InputEvent::Kind kind, int64_t finger, Vector2 at) {
        game.input.Feed({.kind = kind, .device = finger, .position = at});
        game.Frames(2);
    };
    using enum InputEvent::Kind;
    touch(FingerDown, 1, OnTable(0.2f, 0) - Vector2{100, 0});
    touch(FingerDown, 2, OnTable(0.2f, 0) + Vector2{100, 0});
    touch(FingerMove, 1, OnTable(0.2f, 0) - Vector2{200, 0});
    touch(FingerMove, 2, OnTable(0.2f, 0) + Vector2{200, 0});
    touch(FingerUp, 1, OnTable(0.2f, 0) - Vector2{200, 0});
    touch(FingerUp, 2, OnTable(0.2f, 0) + Vector2{200, 0});
    game.Frames(60);
    EXPECT_NEAR(X(4), 0.2f, 0.001f) << "they only look";
    game.Drag(OnTable(0.2f, 0), OnTable(0.2f, 0) + Vector2{59.3f, 0});
    EXPECT_NEAR(X(4), 0.3f, 0.01f) << "half as far for the same way of the finger";
}

TEST_F(OwnStages, TheMenuOfAnAttemptLeadsToTheBallsAndBack) {
    game.Drag(InTray(4), OnTable(0.2f, 0));
    Tap(back);
    game.TapText("Play");
    ASSERT_EQ(Top(), "Match");
    game.WaitForTurn();
    Tap(pause);
    game.TapText("EDIT");
    ASSERT_EQ(Top(), "LevelEditorScreen");
    EXPECT_FALSE(game.Match());
    game.Drag(OnTable(0.2f, 0), OnTable(0.5f, 0));
    Tap(back);
    ASSERT_EQ(Top(), "Match") << "the next attempt, with the balls as they lie now";
    EXPECT_NEAR(game.Match()->balls[1]->GetTransform().Position().x, 0.5f, 0.01f);
}

TEST_F(OwnStages, DevelopersHaveAListOfAll) {
    auto* navigation = NavigationManager::instance();
    navigation->Open<StagesEditorScreen>();
    auto& list = *navigation->GetObject<StagesEditorScreen>();
    EXPECT_EQ(list.beginningLabel->Text(), "new: \"plain\", Pool table, PoolBall of 57 mm");
    list.AddNew();
    list.AddNew();
    game.Frames(20);
    const auto& rows = list.listElementPool.UsedObjects();
    ASSERT_EQ(rows.size(), 3u);
    const UserChallenge* last = UserCreatedChallenges::instance()->All().back().get();
    rows[1]->Get<StageEditButton>()->Delete();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_EQ(UserCreatedChallenges::instance()->All()[1].get(), last);
    EXPECT_EQ(rows[1]->Get<StageEditButton>()->idLabel->Text(), "stage 2");
    list.DeleteStage(2); // there is none

    const auto server = std::make_shared<FakeServer>();
    *HttpTransport::current = server;
    *KoruServerConstants::otherUrlBase = "https://h.example/api/";
    server->answer = [](const std::string& url) {
        ProtoModels::Pid player;
        player.pid = "17";
        ProtoModels::StatusMessage answer;
        answer.success = true;
        return url.find("getId") != std::string::npos ? AsText(player) : AsText(answer);
    };
    rows[1]->Get<StageEditButton>()->UploadToServer();
    game.Frames(30);
    EXPECT_EQ(server->Count("createuserchallenge"), 1u);
    EXPECT_FALSE(last->isPublished());
}

TEST_F(OwnStages, AMissedAttemptBeginsAnewAndChangesNothing) {
    game.Drag(InTray(4), OnTable(0.6f, 0.3f));
    Tap(lessCueBalls);
    Tap(lessCueBalls);
    Tap(lessCueBalls); // one is the least
    ASSERT_EQ(Stage().Position().numCueBalls, 1);
    Tap(tryIt);
    game.WaitForTurn();
    const auto attempt = [&] { return dynamic_cast<ChallengeGameType*>(game.Match()->gameType.Get()); };
    game.Strike(0.1f); // too soft to reach it
    for (int i = 0; i < 60 && attempt()->state.shotsPlayed == 0; i++)
        game.Frame();
    ASSERT_EQ(attempt()->state.shotsPlayed, 1);
    for (int i = 0; i < 60 * 30 && !(game.Match() && attempt() && attempt()->state.shotsPlayed == 0); i++)
        game.Frame();
    game.WaitForTurn();
    EXPECT_EQ(attempt()->GetCueBallsLeft(), 1);
    Tap(pause);
    Tap(leave);
    EXPECT_EQ(Top(), "LevelEditorScreen");
    EXPECT_FALSE(Stage().isCleared());
    EXPECT_NEAR(X(4), 0.6f, 0.01f);
}

} // namespace
