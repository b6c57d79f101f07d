/*
 * Follows links and notes in one string where each of them leads: a game screen, the store or the
 * browser. The fixture puts itself in place of the device, the support menu and the screen
 * callbacks, and all of these write to that string. Internal links are split into a method name
 * and parameters, and other addresses go to the browser if their scheme is accepted.
 */
#include "engine/TestGame.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/KoruSupportMenu.h"
#include "foundation/core/KoruUrlLink.h"

#include <gtest/gtest.h>

namespace {

// Writes down where every link leads.
struct LinkTest : testing::Test, Device {
    TestGame game;
    std::string went;

    struct Phone : KoruSupportMenu {
        explicit Phone(std::string& went) : went(went) {}
        // Refers to the fixture's string, so store visits end up in the same place as everything
        // else.
        std::string& went;
        void OpenStoreUrl(const std::string& package, const std::string&) override {
            went = "store " + package;
        }
    };

    LinkTest() {
        Use(this);
        KoruSupportMenu::Use(std::make_unique<Phone>(went));
        KoruUrlLink::screens->openReplay = [this](const KoruUrlLink::Screens::Replay& replay) {
            went = Text::Format("replay {0} of {1} from {2}", replay.replayId, replay.eventId, replay.turn);
            // Both the player and the name may be absent; "?" would reveal a player without a
            // name.
            if (replay.promotedPlayer) went += " by " + replay.promotedPlayer->name.value_or("?");
        };
        KoruUrlLink::screens->openChallenge = [this](const std::string& id, const std::string& run) {
            went = "challenge " + id + (run.empty() ? "" : " with " + run);
        };
        KoruUrlLink::screens->openOnlineEvents = [this] { went = "events"; };
        KoruUrlLink::screens->openUserChallenges = [this](bool createTab) {
            went = createTab ? "own rooms" : "challenges";
        };
    }
    // Takes the fixture out again as the device, because it is about to be destroyed.
    ~LinkTest() override { Use(nullptr); }
    bool OpenInBrowser(const std::string& address) override {
        went = "browser " + address;
        return true;
    }

    std::string Follow(const std::string& text) {
        // Cleared first, so an empty result means that this link led nowhere and not that an old
        // target was left over.
        went.clear();
        KoruUrlLink(text).Open();
        return went;
    }
};

TEST_F(LinkTest, LeadToScreensStoreAndBrowser) {
    // Braces around an id are removed and a turn that is no number counts as 0. A link without a
    // required parameter, such as a replay without its event or a challenge without its id, leads
    // nowhere. The file address shows that not every scheme is handed to the browser.
    const std::pair<const char*, const char*> cases[] = {
        {"internal://screen:replay?replayId={abc}&eventId=e1&show_turn=x", "replay abc of e1 from 0"},
        {"internal://screen:replay?replayId=abc&eventId={e1}&show_turn=3", "replay abc of e1 from 3"},
        {"internal://screen:replay?replayId=abc", ""},
        {"internal://userChallenges", "challenges"},
        {"internal://userChallenges?tab=CreateChallenge", "own rooms"},
        {"internal://onlineEventsList", "events"},
        {"internal://challenge?id=12", "challenge 12"},
        {"internal://challenge?id=12&replayId=r1", "challenge 12 with r1"},
        {"internal://challenge?replayId=r1", ""},
        {"internal://openStore?ios=x", ""},
        {"internal://openStore?android=a.b", "store a.b"},
        {"https://example.org/?a=b", "browser https://example.org/?a=b"},
        {"file:///etc/passwd", ""},
        {"", ""}};
    const Log::Capture log;
    for (const auto& [link, target] : cases)
        EXPECT_EQ(Follow(link), target) << link;
    // Known methods with missing parameters give up without this message; it is kept for names
    // that do not exist.
    EXPECT_FALSE(log.Contains("Unknown"));
    EXPECT_EQ(Follow("internal://foo"), "");
    EXPECT_TRUE(log.Contains("Unknown method name foo"));

    KoruUrlLink link("internal://screen:replay?replayId=r&eventId=e");
    // The message that carried the link supplies the promoted player, who is not among the link's
    // parameters.
    link.contextMessage = std::make_shared<KoruUrlLink::EventMessage>();
    link.contextMessage->promoted_player_name = "Ada";
    link.Open();
    EXPECT_EQ(went, "replay r of e from 0 by Ada");
}

TEST_F(LinkTest, ParametersAreTakenAsTheyStand) {
    const KoruUrlLink link("internal://m?a=b=c&d&e=&f=%20&f=2");
    // Three remain: a, e and f. A value starts after the first equals sign and may contain more of
    // them, d is left out for having none, and e counts although its value is empty.
    EXPECT_EQ(link.linkParameters.parameters.size(), 3u);
    EXPECT_TRUE(link.linkParameters.HasKey("e"));
    // The first f wins over the second, and its value is not decoded, so read as a number it gives
    // 0.
    EXPECT_EQ(link.linkParameters.Get("f"), "%20");
    EXPECT_EQ(link.linkParameters.GetInt("f"), 0);
}

TEST_F(LinkTest, FeedbackPagesGetTheirValuesEncoded) {
    ConfigBase::instance()->suggestionUrl = "https://example.org/feedback";
    KoruSupportMenu::instance()->SubmitFeedback("Ada & Eve", "Pool", "");
    // Without encoding, the & in the name would end the parameter early. The empty player id is
    // left out altogether.
    EXPECT_EQ(went, "browser https://example.org/feedback?player_name=Ada%20%26%20Eve&game=Pool");
    ConfigBase::instance()->bugReportUrl = "https://example.org/bug";
    KoruSupportMenu::instance()->SubmitBugReport("A", "Pool", "7");
    EXPECT_EQ(went, "browser https://example.org/bug?player_name=A&game=Pool&player_id=7");
}

} // namespace
