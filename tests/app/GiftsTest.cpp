#include "app/PlayedGame.h"
#include "foundation/FakeServer.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "records/models/server/FriendsProfiles.h"
#include "records/models/server/RequestCache.h"
#include "records/models/server/ServerMessages.h"
#include "screens/social/MyTeamLayer.h"
#include "social/KoruFacebook.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

namespace {

struct SocialDoor : KoruFacebook {
    explicit SocialDoor(std::vector<FriendRequestData>& sent) : sent(sent) {}
    std::string GetAccessToken() const override { return "token"; }
    void OnClickRequestButton(const FriendRequestData& request) override { sent.push_back(request); }
    std::vector<FriendRequestData>& sent;
};

TEST(Gifts, GoToAllWhoAreChosenOnceTheirPriceIsThere) {
    PlayedGame game;
    const auto server = std::make_shared<FakeServer>();
    *HttpTransport::current = server;
    *KoruServerConstants::otherUrlBase = "https://h.example/api/";
    server->answer = [](const std::string& url) {
        if (url.find("getId") != std::string::npos) {
            ProtoModels::Pid player;
            player.pid = "17";
            return AsText(player);
        }
        ProtoModels::InvitableFriends answer;
        if (url.find("getPlayingFriends") != std::string::npos)
            for (const char* id : {"7", "8", "9"}) {
                auto one = std::make_shared<FriendsButton::Friend>();
                one->id = one->name = id;
                answer.data.Add(one);
            }
        return AsText(answer);
    };
    std::vector<KoruFacebook::FriendRequestData> sent;
    KoruFacebook::Provide(std::make_unique<SocialDoor>(sent));
    MyTeamLayer::Open();
    game.Frames(60);
    FriendList& friends = *NavigationManager::instance()->GetObject<MyTeamLayer>()->friends;
    ASSERT_EQ(friends.friendButtons.UsedObjects().size(), 3u);
    const auto send = [&] {
        friends.SelectAll();
        friends.SendInvites();
        game.Frames(10);
        BrisaDialog::instance()->OnOk();
        game.Frames(40);
    };
    send();
    ASSERT_EQ(sent.size(), 1u);
    EXPECT_EQ(sent[0].userIds, "7,8,9");
    EXPECT_EQ(sent[0].objectId, "chip");

    auto& wallet = *KoruPlayerSettings::instance()->walletManager;
    wallet.SetCurrency(CurrencyType::coins, 49);
    friends.ChangeGift(); // coins, for who owns fifty
    send();
    EXPECT_EQ(sent.size(), 1u);
    wallet.SetCurrency(CurrencyType::coins, 50);
    friends.SendInvites(); // they are still chosen
    ASSERT_EQ(sent.size(), 2u);
    EXPECT_EQ(sent[1].objectId, "coins");
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::coins), 50);
}

} // namespace
