/*
 * Checks how the friends' profiles are fetched from a fake server, read, kept and dropped.
 * TwoFriends builds the answer that both tests feed to FriendProfilesManager. The first test
 * follows it from signing in to the stored records. The second carries the files of one game into
 * a second one, where the server first fails and then disowns the player.
 */
#include "foundation/FakeServer.h"
#include "foundation/core/ConfigBase.h"
#include "profile/KoruPlayerSettings.h"
#include "records/KoruFileIO.h"
#include "records/models/server/RequestCache.h"
#include "social/FriendProfilesManager.h"

#include <gtest/gtest.h>

namespace {

// Mara's career is serialized into the text of a file, which in turn sits inside the answer. Her
// stages are "s03" with 3 stars and "s02" with 2, so she has 5 in all.
std::string TwoFriends() {
    ProtoModels::CareerScoreDAO career;
    career.maxStageReached = 7;
    for (const int stars : {3, 2}) {
        auto& stage = career.stageScores.AddNew();
        stage.name = "s0" + std::to_string(stars);
        stage.stars = stars;
    }
    ProtoModels::FriendsProfiles answer;
    answer.myName = "Alexandra Long";
    auto& mara = answer.profiles.AddNew();
    mara.id = "1";
    mara.name = "Mara";
    auto& file = mara.files.AddNew();
    file.key = "cs.bytes";
    file.data = ProtoIO::SerializeToByte64(career);
    auto& theo = answer.profiles.AddNew(); // his file does not read
    theo.name = "Theo";
    theo.files.AddNew().data = "%%%";
    return AsText(answer);
}

TEST(Friends, AreKnownWhileThePlayerIsSignedIn) {
    TestGame game;
    const auto server = FakeServer::Start();
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    FriendProfilesManager& friends = *FriendProfilesManager::instance();
    int news = 0;
    const Subscription listening = friends.onProfilesAvailable.Subscribe([&] { news++; });
    friends.RefreshFriendProfiles();
    EXPECT_EQ(news, 1) << "who is not signed in hears at once that there are none";

    player.model.Change([](auto& model) { model.hasLoggedIntoFacebook = true; });
    // Requests for profiles get the two friends, and any other request gets the player's id.
    server->answer = [](const std::string& url) {
        ProtoModels::Pid pid;
        pid.pid = "7";
        return url.find("getProfiles") != std::string::npos ? TwoFriends() : AsText(pid);
    };
    // Both calls come before a frame has run, so the second finds the first still under way. One
    // more piece of news, from 1 to 2, is all that they may cause together.
    friends.RefreshFriendProfiles();
    friends.RefreshFriendProfiles(); // the first answer serves both
    game.Frames(20);
    ASSERT_EQ(friends.friendsProfiles().size(), 2u);
    EXPECT_EQ(news, 2);
    const auto& mara = friends.friendsProfiles()[0];
    EXPECT_EQ(mara.starsCollected(), 5);
    EXPECT_EQ(mara.maxStageReached(), 7);
    EXPECT_EQ(mara.GetStageScore("s03")->stars, 3);
    // A file that cannot be read costs Theo his stars but not his place in the list.
    EXPECT_EQ(friends.friendsProfiles()[1].starsCollected(), 0);
    EXPECT_EQ(friends.PlayerName(), "Alexandra");

    // Fetching does not touch the stored records. They follow only when StoreProfileRecords is
    // called, so until then they can be compared with the new profiles.
    EXPECT_TRUE(friends.lastStoredProfiles().empty());
    friends.StoreProfileRecords();
    EXPECT_EQ(friends.lastStoredProfiles().size(), 2u);
}

TEST(Friends, StayWhileTheServerIsAwayAndGoWhenItNoLongerKnowsThePlayer) {
    // Outlives the first game and carries its files over. The inner block ends that game before
    // the second one is built.
    TestFolder device;
    {
        TestGame game;
        const auto server = FakeServer::Start();
        KoruPlayerSettings::instance()->model.Change([](auto& model) { model.hasLoggedIntoFacebook = true; });
        server->answer = [](const std::string& url) {
            ProtoModels::Pid pid;
            pid.pid = "7";
            return url.find("getProfiles") != std::string::npos ? TwoFriends() : AsText(pid);
        };
        FriendProfilesManager::instance()->RefreshFriendProfiles();
        game.Frames(20);
        // Writing has to be finished before the folder is copied, or the profiles might be missing
        // from the copy.
        KoruFileIO::instance().Finish();
        std::filesystem::copy(game.folder.path, device.path,
                              std::filesystem::copy_options::recursive |
                                  std::filesystem::copy_options::overwrite_existing);
    }
    TestGame game;
    // The files have to be in place before the manager is first asked for, since it is to find the
    // friends of the earlier game in them.
    game.BringFiles(device.path);
    const auto server = FakeServer::Start();
    FriendProfilesManager& friends = *FriendProfilesManager::instance();
    // Gives the same failing answer to all requests. The number of requests is read anew in each
    // pass and the loop runs one pass beyond it, so a request that is sent only after an answer is
    // met as well.
    const auto refresh = [&](const std::string& body) {
        friends.RefreshFriendProfiles();
        for (size_t i = 0; i < server->asked.size() + 1; i++) {
            game.Frames(5);
            if (i < server->asked.size()) server->Answer(i, body, "503");
        }
        game.Frames(5);
    };
    // An answer that makes no sense says nothing about the player, so the friends from the files
    // stay. The error that the configuration names does, and it removes the friends and the
    // sign-in together.
    refresh("out of order");
    EXPECT_EQ(friends.friendsProfiles().size(), 2u);
    refresh(ConfigBase::instance()->facebookError);
    EXPECT_TRUE(friends.friendsProfiles().empty());
    EXPECT_FALSE(KoruPlayerSettings::instance()->Model().hasLoggedIntoFacebook);
}

} // namespace
