#include "foundation/core/Singleton.h"
#include "engine/TestGame.h"
#include "foundation/core/BehaviourSingleton.h"

#include <gtest/gtest.h>

#include <optional>

namespace {

struct Clerk : BehaviourSingleton<Clerk> {};

struct Manager : BehaviourSingletonInit<Manager> {
    int inits = 0;
    bool sawItself = false;
    void OnCreated() override { sawItself = instance() == this; }
    void Init() override {
        inits++;
        sawItself &= instance() == this;
    }
};

struct Ledger : SingletonInit<Ledger> {
    static inline int living = 0;
    int entries = 0;
    Ledger() { living++; }
    ~Ledger() override { living--; }
    void Init() override { instance()->entries = 7; }
};

TEST(Singletons, ComponentsAreMadeOnceAndOutliveTheScene) {
    TestGame game;
    const Log::Capture log;
    Manager* manager = Manager::instance();
    EXPECT_EQ(manager->inits, 1);
    EXPECT_TRUE(manager->sawItself);
    EXPECT_TRUE(log.Contains("was created with DontDestroyOnLoad."));

    game.GetScene().Clear(false);
    game.Frame();
    EXPECT_EQ(Manager::Instance(), manager);

    manager->Owner().Destroy();
    EXPECT_EQ(Manager::instance(), nullptr);
    EXPECT_TRUE(log.Contains("already destroyed on application quit"));
}

TEST(Singletons, ComponentsAreFoundInTheScene) {
    TestGame game;
    Manager& authored = game.GetScene().Make("Office").Add<Manager>();
    Clerk& first = game.GetScene().Make("Desk").Add<Clerk>();
    game.GetScene().Make("Desk").Add<Clerk>();
    const Log::Capture log;
    EXPECT_EQ(Manager::instance(), &authored);
    EXPECT_EQ(authored.inits, 0);
    EXPECT_EQ(Clerk::instance(), &first);
    EXPECT_TRUE(log.Contains("error: [Singleton] Something went really wrong  - there"));
}

TEST(Singletons, LiveAsLongAsTheirGame) {
    for (int run = 0; run < 3; run++) {
        TestGame game;
        EXPECT_EQ(Ledger::instance()->entries, 7);
        Ledger::instance()->entries = run;
        EXPECT_EQ(Clerk::instance(), Clerk::instance());
        EXPECT_EQ(Ledger::living, 1);

        std::optional<TestGame> other(std::in_place); // a second game at the same time has its own
        EXPECT_EQ(Ledger::instance()->entries, 7);
        EXPECT_EQ(Ledger::living, 2);
        other.reset();
        EXPECT_EQ(Ledger::instance()->entries, run);

        game.app.Quit();
        game.Frame();
        const Log::Capture log;
        EXPECT_EQ(Manager::instance(), nullptr); // nothing new once the game has ended
    }
    EXPECT_EQ(Ledger::living, 0);
}

TEST(Singletons, CanBeAskedWhileTheGameEnds) {
    struct Last : Component {
        void OnApplicationQuit() override { Clerk::instance()->Owner().name = "Clerk"; }
        void OnDestroyed() override { Manager::instance()->inits++; }
    };
    const Log::Capture log;
    {
        TestGame game;
        game.GetScene().Make("Last").Add<Last>();
        game.app.Quit();
        game.Frame();
        EXPECT_TRUE(game.GetScene().Roots().empty());
    }
    EXPECT_FALSE(log.Contains("error"));
}

} // namespace
