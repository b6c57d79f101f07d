#include "engine/TestGame.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/widgets/InterfaceRoot.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/core/SplashSceneLoader.h"
#include "foundation/math/ScreenPoints.h"
#include "records/KoruFileIO.h"
#include "records/ProtoIO.h"
#include "records/models/server/ExperimentsData.h"

#include <gtest/gtest.h>

namespace {

TEST(Start, SplashOpensTheMainSceneAfterItsFrames) {
    TestFolder assets;
    Files::WriteTextAtomically(
        assets.path / "scenes/Splash.json",
        R"({"SplashSceneLoader": {"sceneName": "Main", "waitForFramesBeforeLoad": 3}})");
    Files::WriteTextAtomically(assets.path / "scenes/Main.json", R"({"name": "Menu"})");
    TestGame game(assets.path);
    ASSERT_TRUE(Scenes::Load("Splash"));
    game.Frames(3);
    EXPECT_EQ(Scenes::CurrentName(), "Splash");
    game.Frame();
    EXPECT_EQ(Scenes::CurrentName(), "Main");
    EXPECT_TRUE(game.GetScene().Find("Menu"));
}

TEST(Start, RecordsAreOnTheDiskBeforeAPauseAndAtTheEnd) {
    const auto save = [](int bucket) {
        auto record = std::make_shared<ProtoModels::ExperimentsData>();
        record->userBucket = bucket;
        ProtoIO::SaveToFileLater<ProtoModels::ExperimentsData>("later.bytes", KoruFileIO::instance(), record);
    };
    struct Saver : Component {
        std::function<void(int)> save;
        void OnApplicationPause(bool) override { save(1); }
        void OnDestroyed() override { save(2); }
    };
    TestFolder folder;
    TestTime time;
    const auto onDisk = [&] {
        return ProtoIO::LoadFromByteStream<ProtoModels::ExperimentsData>(
                   *Files::Read(folder.path / "later.bytes"))
            ->userBucket;
    };
    {
        Application app({{}, folder.path}, time);
        RecordFolder::Open();
        app.scene.Make("Saver").Add<Saver>([&](Saver& made) { made.save = save; });
        app.SetPaused(true);
        EXPECT_EQ(onDisk(), 1);
    }
    EXPECT_EQ(onDisk(), 2);
}

TEST(Start, AWindowClosedWhileItIsMinimisedEndsTheGame) {
    TestGame game;
    game.Frame();
    game.app.SetPaused(true);
    game.app.CloseWindow();
    game.app.SetPaused(true); // some desktops say so once more when the window hides
    game.Frame();
    EXPECT_TRUE(game.app.HasEnded());
}

TEST(ScreenPoints, InterfaceFollowsAPointOfTheScene) {
    TestGame game;
    Camera& camera = game.GetScene().Make("Camera").Add<Camera>();
    InterfaceRoot& interface = game.GetScene().Make("Interface").Add<InterfaceRoot>();
    game.Frame();
    const Vector3 ahead = Vector3Ex::MainCameraWorldToUICameraWorld({0, 0, 5}, {9, 9, 3});
    EXPECT_NEAR(ahead.x, 0, 1e-3f);
    EXPECT_NEAR(ahead.y, 0, 1e-3f);
    EXPECT_EQ(ahead.z, 3);
    const Vector3 corner = camera.ViewportToWorld({1, 1, 5});
    const Vector3 place = Vector3Ex::MainCameraWorldToUICameraWorld(corner, {});
    EXPECT_NEAR(place.y, interface.Height() / 2, 1);
    EXPECT_NEAR(place.x, interface.Width() / 2, 1);
}

} // namespace
