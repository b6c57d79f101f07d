/*
 * Checks where the settings come from, what the debug switches change, and how quitting waits for
 * unfinished work. The settings tests write JSON into a temporary folder and start a game on it,
 * so files must be written before the game is made. The quitting test steps frames by hand, since
 * the end of the game is decided as frames pass.
 */
#include "engine/TestGame.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/core/KoruDebug.h"

#include <gtest/gtest.h>

namespace {

TEST(Config, AnotherFileCanReplaceIt) {
    TestFolder assets;
    const auto write = [&](const char* file, const char* text) {
        Files::WriteTextAtomically(assets.path / "data" / file, text);
    };
    // activeConfig names Beta, which does not exist yet, so the values of this file stay in force.
    write("Config.json", R"({"class": "ConfigBase", "appName": "one", "activeConfig": "Beta"})");
    {
        // The inner scope ends this game before the second one starts on the changed folder.
        TestGame game(assets.path);
        EXPECT_EQ(ConfigBase::instance()->appName, "one"); // there is no such file
    }
    // Beta points back to Config, yet "two" must win: the reference is followed once and does not
    // go round in circles.
    write("Beta.json", R"({"class": "ConfigBase", "appName": "two", "activeConfig": "Config"})");
    TestGame game(assets.path);
    EXPECT_EQ(ConfigBase::instance()->printAppName(), "two");
    ConfigBase::instance()->appNameOverrideForPrint = "Three";
    EXPECT_EQ(ConfigBase::instance()->localisedPrintAppName().ToString(), "Three");
}

TEST(Config, WithoutAFileTheDefaultsHold) {
    TestFolder assets;
    TestGame game(assets.path);
    const Log::Capture log;
    EXPECT_EQ(ConfigBase::instance()->initialVolumeLevel, 50);
    EXPECT_TRUE(log.Contains("No usable data/Config.json"));
}

TEST(Config, DebugNeedsBothSwitches) {
    TestGame game;
    ConfigBase& config = *ConfigBase::instance();
    config.matchServerApp = "N";
    const Log::Capture log;
    // Only the last of the four combinations has both switches on. It alone adds "testing" to the
    // name and lets DebugLog through, which is why the log holds a single 1.5.
    for (const auto& [isDebug, onDevice, expected] :
         {std::tuple{false, false, "N"}, {false, true, "N"}, {true, false, "N"}, {true, true, "Ntesting"}}) {
        config.isDebug = isDebug;
        config.isDebugOnDevice = onDevice;
        EXPECT_EQ(config.GetMatchServerAppName(), expected);
        KoruDebug::DebugLog(1.5f);
    }
    EXPECT_EQ(log.lines, "info: 1.5\n");
    // Both switches are still on from the last turn of the loop, so this option alone brings the
    // plain name back.
    config.returnSameMatchServerAppNameWhenDebug = true;
    EXPECT_EQ(config.GetMatchServerAppName(), "N");
    const auto started = KoruDebug::StartTime("load");
    game.time.Advance(0.0015);
    started.Report();
    EXPECT_TRUE(log.Contains("info: Duration load = 15"));
}

TEST(Quitting, WaitsForWhatMustNotBeLost) {
    TestGame game;
    const auto lastSave = std::make_shared<KoruApplication::OnQuitBehaviour>();
    int started = 0;
    lastSave->action = [&] { started++; };
    KoruApplication::instance()->AddOnQuitBehaviour(lastSave);
    KoruApplication::instance()->Quit();
    // A second request while the first is pending must not start the action again.
    KoruApplication::instance()->Quit();
    game.Frames(3);
    EXPECT_EQ(started, 1);
    EXPECT_FALSE(game.app.HasEnded());
    KoruApplication::instance()->CancelQuit();
    // The work finishes after the quit was cancelled, so the game goes on. It takes a new Quit,
    // which runs the action a second time, to end it.
    lastSave->isFinished = true;
    game.Frame();
    EXPECT_FALSE(game.app.HasEnded());
    KoruApplication::instance()->Quit();
    game.Frame();
    EXPECT_EQ(started, 2);
    EXPECT_TRUE(game.app.HasEnded());
}

} // namespace
