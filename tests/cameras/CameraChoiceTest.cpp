/*
 * Checks which entry a camera database picks for a request, and where it turns when it has none.
 * The fixture writes two small JSON databases into a folder and starts a game on it; the second
 * database names the first as its backup. Where an entry has a fov, no other entry shares it, so
 * the expectations use it to tell which one was picked.
 */
#include "cameras/CameraBehavioursDB.h"
#include "engine/TestGame.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

class Content : public TestFolder {
public:
    // The gaps matter: LookCamera names no groups, and the shot camera with fov 4 names no type,
    // which makes them answer requests that nothing else matches.
    Content() {
        Write("CameraBehavioursDB", R"({
            "staticCameras": [ { "gameIntervalType": "LookCamera", "fov": 1 },
                               { "gameIntervalType": "TopCamera", "additionalTypes": ["SpinCamera"],
                                 "supportedGroups": ["Group2"], "fov": 2 } ],
            "topViewCameras": [ { "gameIntervalType": "SpinCamera", "supportedGroups": ["Group1"], "fov": 3 } ],
            "staticShotCamera": [ { "fov": 4 } ],
            "pocketShotCamera": [ { "gameIntervalType": "PocketCamera", "fov": 5 } ],
            "topShotCameras": [ { "gameIntervalType": "TopCamera", "fov": 6 } ],
            "staticMenuCameras": [ { "posName": "ReplayMenu", "fov": 7 } ],
            "movingMenuCameras": [ { "posName": "LevelEditor", "fov": 8 } ],
            "cushionShotCameraSettings": [ { "fov": 10 }, { "fov": 11 }, { "fov": 12 } ],
            "swipeOnTableSettings": [ {}, {}, { "maxLcs": { "heightFar": 3 } } ] })");
        Write("Snooker", R"({ "class": "CameraBehavioursDB", "backupBehavioursName": "CameraBehavioursDB",
            "swipeOnTableSettings": [ {} ],
            "cueAnimationSettings": [ { "type": "CarryOnRight" } ] })");
    }

private:
    void Write(const std::string& name, const char* text) const {
        // An output stream creates no folders, so this comes first. It does nothing when the
        // folder is already there for the second file.
        std::filesystem::create_directories(path / "data");
        std::ofstream(path / "data" / (name + ".json")) << text;
    }
};

class CameraChoice : public testing::Test {
protected:
    // Declared before the game, so the files are written before it starts and outlive it.
    Content folder;
    TestGame game{folder.path};
    CameraBehavioursDB& usual = *CameraBehavioursDB::instance();
    CameraBehavioursDB& snooker = *CameraBehavioursDB::GetInstance("Snooker");
};

TEST_F(CameraChoice, FindsTheCameraForTypeAndGroup) {
    using enum SnookerCameraType;
    using enum CameraGroupType;
    EXPECT_NE(&usual, &snooker);
    EXPECT_EQ(CameraBehavioursDB::GetInstance("Nobody wrote this"), &usual);

    EXPECT_EQ(usual.GetSnookerCamera(Group1, SpinCamera)->fov, 3);
    EXPECT_EQ(usual.GetSnookerCamera(Group2, SpinCamera)->fov, 2) << "an additional type";
    // Both SpinCamera entries name other groups. The one with it as main type wins over the one
    // that has it as an additional type.
    EXPECT_EQ(usual.GetSnookerCamera(Group7, SpinCamera)->fov, 3) << "nobody serves the group";
    EXPECT_EQ(usual.GetSnookerCamera(Group0, LookCamera)->fov, 1) << "it names no groups";
    EXPECT_EQ(usual.GetSnookerCamera(Group0, IntroCamera), nullptr);
    EXPECT_EQ(usual.GetShotCamera(Group0, TopCamera)->fov, 6);
    // No shot camera has this type, so the one without a type steps in.
    EXPECT_EQ(usual.GetShotCamera(Group0, FlyAroundCamera)->fov, 4);
    EXPECT_EQ(usual.GetMenuCamera(MenuCameraPosition::ReplayMenu)->fov, 7);
    EXPECT_EQ(usual.GetMenuCamera(MenuCameraPosition::StageMenu)->fov, 8) << "the first moving one";
    ASSERT_EQ(usual.GetAllShotBehaviours().size(), 2u);
    EXPECT_EQ(usual.GetAllShotBehaviours().front()->fov, 4);
}

TEST_F(CameraChoice, TakesFromTheBackupWhatIsMissing) {
    for (const CameraBehavioursDB* db : {&usual, &snooker}) {
        // Three entries were written, and an index outside 0 to 2 is brought to the nearest end: 7
        // gives the last, -1 the first.
        EXPECT_EQ(db->GetCushionShotCameraSettings(7)->fov, 12);
        EXPECT_EQ(db->GetCushionShotCameraSettings(-1)->fov, 10);
        EXPECT_EQ(db->GetGlanceShotCameraSettings(0), nullptr);
        // The value stands in the third entry. Snooker has a list of its own, but with one entry
        // it is too short, so the backup answers.
        EXPECT_EQ(db->GetSwipeOnTableSettingsElite().maxLcs.heightFar, 3);
    }
    EXPECT_NE(snooker.GetCueAnimatorSettings(), nullptr);
    EXPECT_EQ(snooker.GetCueAnimatorSettings(CueAnimatorSettings::CueCarryType::Straight), nullptr);
    // The backup works one way: the usual database doesn't look into Snooker's entries.
    EXPECT_EQ(usual.GetCueAnimatorSettings(), nullptr);
}

} // namespace
