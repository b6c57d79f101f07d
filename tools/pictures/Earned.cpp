/*
 * Loads the main scene and starts a routine that waits half a second before it brings the news, so
 * that the menus are up to receive it. Feats and ranks are broadcast through the notification
 * centre, while a box is put straight into a free space and the menus are then made to return.
 */
#include "boxes/LootBoxesBackend.h"
#include "engine/core/Application.h"
#include "engine/core/Routines.h"
#include "engine/data/SceneTemplate.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"
#include "ui/navigation/NavigationManager.h"

// What the menus tell of the last matches: a feat that was done, experience, a new rank.

namespace {

enum class Earned { Feat, Experience, Rank };

// The kind is fixed at compile time. Both messages are filled in whichever it is, but only one is
// sent.
template<Earned what> Routine SendEarned() {
    co_await Seconds{0.5f};
    GameAchievementBase::AchievementChangedMessage feat;
    feat.achievement = &GameAchievementsConfig::instance()->achievements.front();
    feat.prevProgress = 2, feat.curTimesComplete = 1;
    KoruPlayerSettings::RankChangedMessage rank;
    // From 2.4 to 3.1 the rank passes the whole number 3; from 2.4 to 2.9 it stays below, so only
    // experience is gained.
    rank.prevRank = 2.4, rank.currentRank = what == Earned::Rank ? 3.1 : 2.9, rank.experienceAdded = 12;
    rank.prevExperinence = 276;
    auto& bus = *KoruNotificationCenter::instance();
    what == Earned::Feat ? bus.BroadcastEvent(feat) : bus.BroadcastEvent(rank);
}

// A match has left a box; the menus come back.
Routine BringBox() {
    co_await Seconds{0.5f};
    // At least one space must be free here.
    LootBoxesBackend::instance()->FirstFreeSpace()->PlaceBoxInSpace(LootBoxType::Box2, LootBoxSubtype::Normal,
                                                                    0, false, false);
    NavigationManager& screens = *NavigationManager::instance();
    // Pushing a layer and popping it at once makes the menus come back to the front.
    screens.Push(screens.GetObject("LeaderboardsLayer"), true);
    screens.Pop();
}

template<Earned what> void ShowEarned(Scene&) {
    Scenes::Load("Main");
    secondsToMoment = 2;
    RoutineHandle handle;
    Routines::Current().Start(handle, SendEarned<what>(), nullptr);
}

const RegisteredPicture wonBox("won-box", [](Scene&) {
    Scenes::Load("Main");
    RoutineHandle handle;
    Routines::Current().Start(handle, BringBox(), nullptr);
});

const RegisteredPicture earnedFeat("earned-feat", ShowEarned<Earned::Feat>),
    earnedExperience("earned-experience", ShowEarned<Earned::Experience>),
    earnedRank("earned-rank", ShowEarned<Earned::Rank>);

} // namespace
