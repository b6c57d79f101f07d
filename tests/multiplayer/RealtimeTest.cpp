#include "multiplayer/realtime/RealtimeClient.h"
#include "multiplayer/realtime/RealtimeHub.h"
#include "multiplayer/realtime/ShakyLink.h"

#include "engine/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

using State = RealtimeClient::State;

struct Player {
    explicit Player(RealtimeHub& hub, uint64_t seed = 1)
        : link(new ShakyLink(hub.NewConnection(), seed)), client(std::unique_ptr<RealtimeService>(link)) {
        client.Connect("pool");
    }

    ShakyLink* link;
    RealtimeClient client;
    std::vector<RealtimeEvent> events;
    std::vector<Bytes> messages;
    Subscription hearing = client.onEvent.Subscribe([this](RealtimeEvent event) { events.push_back(event); });
    Subscription reading =
        client.onMessage.Subscribe([this](const Bytes& bytes) { messages.push_back(bytes); });

    bool Heard(RealtimeEvent event) const { return std::ranges::find(events, event) != events.end(); }
};

class Realtime : public testing::Test {
protected:
    TestGame game;
    std::shared_ptr<RealtimeHub> hub = std::make_shared<RealtimeHub>();

    void Play(float seconds) { game.Frames(static_cast<int>(seconds * 20), 0.05); }
    void Meet(Player& host, Player& guest) {
        Play(0.5f);
        ASSERT_TRUE(host.client.Create("table", {.lobby = "Rookie", .skill = 600}));
        Play(2);
        ASSERT_TRUE(guest.client.JoinRandom("Rookie", 500, 700));
        Play(3);
        ASSERT_EQ(host.client.Others().size(), 1u);
        ASSERT_EQ(guest.client.Others().size(), 1u);
    }
};

TEST_F(Realtime, PlayersOfLikeSkillMeetAndTalk) {
    Player host(*hub), guest(*hub), late(*hub);
    Play(0.5f);
    EXPECT_TRUE(late.client.JoinRandom("Rookie", 0, 10000));
    Play(0.5f);
    EXPECT_TRUE(late.Heard(RealtimeEvent::RelayRandomJoinFailed));
    Meet(host, guest);
    EXPECT_THAT(host.events, ElementsAre(RealtimeEvent::ConnectedToMaster, RealtimeEvent::CreatedRoom,
                                         RealtimeEvent::JoinedRoom, RealtimeEvent::RelayPlayerConnected));
    EXPECT_TRUE(late.client.JoinRandom("Rookie", 500, 700)); // nobody joins a match
    host.client.Send({1, 2, 3}, true);
    guest.client.SendToSelf({9});
    Play(0.5f);
    EXPECT_EQ(late.client.CurrentState(), State::ConnectedToMaster);
    EXPECT_THAT(guest.messages, ElementsAre(Bytes{1, 2, 3}, Bytes{9}));
    EXPECT_TRUE(host.messages.empty());

    guest.client.Disconnect();
    Play(1);
    EXPECT_TRUE(host.Heard(RealtimeEvent::RelayPlayerDisconnected));
    EXPECT_FALSE(host.client.IsAnybodyActive());
}

// He may hear all that players are told, and read their keys in the entry of any room.
TEST_F(Realtime, NobodyAnswersInTheMatchServersStead) {
    Player victim(*hub), friendly(*hub);
    Meet(victim, friendly);
    const RealtimeClient::Player seen = friendly.client.Others()[0];
    victim.client.Leave();
    ASSERT_TRUE(victim.client.AskForMatch("Pro", 0));
    PlayerKeys thief;
    ByteWriter room, answer;
    room.Text("an empty room");
    answer.bytes.assign(8, 0xFF);
    answer.Block(thief.PublicKey());
    answer.Block(thief.Seal(seen.publicKey, PlayerKeys::Lane::Reliable, room.bytes));
    const auto service = hub->NewConnection();
    service->Connect({}, 0);
    Play(0.1f);
    service->Dispatch();
    service->Send(seen.address, answer.bytes, false);
    Play(0.5f);
    EXPECT_EQ(victim.client.foundRoom, "");
}

TEST_F(Realtime, OfTwoWhoJoinAtOnceOneIsRefused) {
    Player host(*hub), first(*hub), second(*hub);
    Play(0.5f);
    host.client.Create("table", {});
    Play(0.5f);
    first.client.Join("table");
    second.client.Join("table");
    Play(1);
    EXPECT_NE(first.client.CurrentState() == State::Joined, second.client.CurrentState() == State::Joined);
    EXPECT_EQ(host.client.Others().size(), 1u);
}

TEST_F(Realtime, PropertiesEndUpTheSameForBothWhateverIsCut) {
    Player host(*hub), guest(*hub, 2);
    host.link->delay = guest.link->delay = 0.1f;
    host.link->jitter = guest.link->jitter = 0.1f;
    Meet(host, guest);
    host.client.SetRoomProperties({{"RoomState", Bytes{1}}, {"TurnNum", 1}});
    EXPECT_TRUE(host.client.RoomProperties().empty()); // until it has come back
    Play(1);
    EXPECT_EQ(guest.client.RoomProperties(), host.client.RoomProperties());
    EXPECT_EQ(guest.client.RoomProperties().at("TurnNum"), Property(1));

    guest.link->isCut = true;
    host.client.SetRoomProperties({{"TurnNum", 2}});
    guest.client.SetRoomProperties({{"Chalk", "blue"}});
    Play(8);
    EXPECT_TRUE(guest.Heard(RealtimeEvent::DisconnectedFromRelay));
    EXPECT_TRUE(host.Heard(RealtimeEvent::RelayPlayerDisconnected));
    EXPECT_EQ(host.client.RoomProperties().at("TurnNum"), Property(2));
    guest.link->isCut = false;
    guest.client.Connect("pool");
    Play(1);
    EXPECT_TRUE(guest.client.Join("table"));
    Play(4);
    EXPECT_TRUE(host.client.IsAnybodyActive() && guest.client.IsAnybodyActive());
    EXPECT_EQ(guest.client.RoomProperties(), host.client.RoomProperties());
    EXPECT_EQ(guest.client.RoomProperties().at("TurnNum"), Property(2));
    EXPECT_EQ(guest.client.RoomProperties().at("Chalk"), Property("blue"));
}

TEST_F(Realtime, WhatWasSetWhileAwayIsToldOnReturn) {
    Player host(*hub), guest(*hub, 2);
    Meet(host, guest);
    guest.link->isCut = true;
    Play(8);
    ASSERT_FALSE(guest.client.IsConnected());
    guest.client.SetRoomProperties({{"Turn 0.1", 1}}); // his time ran out
    guest.link->isCut = false;
    guest.client.Connect("pool");
    Play(1);
    guest.client.SetRoomProperties({{"Turn 0.2", 2}}); // not in the room yet
    ASSERT_TRUE(guest.client.Join("table"));
    Play(4);
    EXPECT_EQ(host.client.RoomProperties(), (Properties{{"Turn 0.1", 1}, {"Turn 0.2", 2}}));
    EXPECT_EQ(guest.client.RoomProperties(), host.client.RoomProperties());
}

TEST_F(Realtime, WhoIsLeftAloneClaimsWhatTheOtherOneCannotHaveLater) {
    Player host(*hub), guest(*hub, 2);
    Meet(host, guest);
    host.client.KeepCompany(), guest.client.KeepCompany();
    host.client.Claim("victory");
    Play(1);
    EXPECT_EQ(host.client.IsClaimOurs("victory"), std::nullopt);

    guest.link->isCut = true;
    Play(8);
    host.client.Claim("victory");
    Play(1);
    EXPECT_EQ(host.client.IsClaimOurs("victory"), true);
    host.client.Disconnect();
    guest.link->isCut = false;
    guest.client.Connect("pool");
    Play(1);
    guest.client.Join("table");
    Play(8);
    guest.client.Claim("victory");
    Play(1);
    EXPECT_EQ(guest.client.IsClaimOurs("victory"), false);
}

TEST_F(Realtime, WhatIsCertainIsClaimedWhileTheOtherOneMayStillBeHere) {
    Player host(*hub), guest(*hub, 2);
    Meet(host, guest);
    guest.link->isCut = true; // nobody has noticed yet
    host.client.Claim("victory", true);
    Play(1);
    host.client.Disconnect();
    Play(8);
    guest.link->isCut = false;
    guest.client.Connect("pool");
    Play(1);
    guest.client.Join("table");
    Play(8);
    guest.client.Claim("victory");
    Play(1);
    EXPECT_EQ(guest.client.IsClaimOurs("victory"), false);
}

TEST(SharedProperties, WhoHasMissedSomethingIsNoticed) {
    SharedProperties host, guest;
    host.Set({{"Turn 0.1", 1}}, 1);
    guest.Set({{"Chalk", "blue"}}, 2); // at once
    host.Merge(guest);
    EXPECT_NE(host.Summary(), guest.Summary());
    guest.Merge(host);
    EXPECT_EQ(host.Summary(), guest.Summary());
}

// All players share one account at the service, so anybody can write any entry.
TEST_F(Realtime, NobodyCanPutHimselfInAnOpponentsPlace) {
    Player host(*hub), guest(*hub, 2);
    Meet(host, guest);
    host.client.KeepCompany();
    guest.client.KeepCompany();
    const auto thief = hub->NewConnection();
    const auto write = [&](const RoomEntry& entry, uint64_t revision) {
        thief->Write(RoomKey("pool", "table"), entry.Write(), revision, [](auto...) {});
    };
    thief->Connect("", 0);
    for (const bool isReplaced : {false, true}) {
        thief->Find(RoomKey("pool", "table"), [&](auto, const auto& found) {
            RoomEntry entry = *RoomEntry::Read(found.front().value);
            RoomEntry::Player& victim = *entry.Find(host.client.Others()[0].id);
            victim.publicKey = PlayerKeys().PublicKey();
            victim.address = "player.thief";
            if (isReplaced) victim.id = "somebody else";
            write(entry, found.front().revision);
        });
        for (int i = 0; i < 100; i++) {
            thief->Dispatch();
            Play(0.05f);
        }
        host.messages.clear(), guest.messages.clear();
        host.client.Send({1}, true);
        guest.client.Send({2}, true);
        Play(1);
        EXPECT_THAT(guest.messages, ElementsAre(Bytes{1})) << isReplaced;
        EXPECT_THAT(host.messages, ElementsAre(Bytes{2})) << isReplaced;
    }
    guest.link->isCut = true; // he finds his way back over what the thief wrote
    Play(8);
    guest.link->isCut = false;
    guest.client.Connect("pool");
    Play(1);
    EXPECT_TRUE(guest.client.Join("table"));
    Play(4);
    EXPECT_TRUE(host.client.IsAnybodyActive() && guest.client.IsAnybodyActive());
}

// Whoever can play can write every entry, and a service that starts again has forgotten them all.
TEST_F(Realtime, AMatchGoesOnWhateverItsEntrySays) {
    Player host(*hub), guest(*hub, 2);
    Meet(host, guest);
    host.client.KeepCompany();
    guest.client.KeepCompany();
    const auto thief = hub->NewConnection();
    thief->Connect("", 0);
    const std::string key = RoomKey("pool", "table"), hostId = host.client.Others()[0].id;
    const std::vector<std::function<void(RoomEntry&)>> lies{
        [](RoomEntry& entry) { entry.players.clear(), entry.maxPlayers = 0; },
        [](RoomEntry& entry) { entry.players.pop_back(), entry.maxPlayers = 1; },
        [](RoomEntry& entry) { entry.players.erase(entry.players.begin()), entry.maxPlayers = 1; },
        [](RoomEntry& entry) { entry.name = "elsewhere", entry.lastNumber = 2147483647; },
        [](RoomEntry& entry) { entry.players[0].number = entry.players[1].number = 2147483647; },
        [](RoomEntry& entry) {
            entry.claim = {"victory", "a stranger"};
        },
        [&](RoomEntry& entry) {
            entry.claim = {"victory", hostId};
        }, // in the guest's name
    };
    for (size_t i = 0; i <= lies.size(); i++) {
        thief->Find(key, [&](auto, const auto& found) {
            ASSERT_FALSE(found.empty());
            RoomEntry entry = *RoomEntry::Read(found.front().value);
            if (i == lies.size()) return thief->Remove(key);
            lies[i](entry);
            thief->Write(key, entry.Write(), found.front().revision, [](auto...) {});
        });
        for (int step = 0; step < 30; step++) {
            thief->Dispatch();
            Play(0.05f);
        }
        guest.link->isCut = true; // he finds his way back over what is left
        Play(8);
        guest.link->isCut = false;
        guest.client.Connect("pool");
        Play(1);
        ASSERT_TRUE(guest.client.Join("table")) << i;
        Play(4);
        EXPECT_TRUE(host.client.IsAnybodyActive() && guest.client.IsAnybodyActive()) << i;
        EXPECT_NE(guest.client.IsClaimOurs("victory"), true) << i;
        host.messages.clear(), guest.messages.clear();
        host.client.Send({1}, true);
        guest.client.Send({2}, true);
        Play(1);
        EXPECT_THAT(guest.messages, ElementsAre(Bytes{1})) << i;
        EXPECT_THAT(host.messages, ElementsAre(Bytes{2})) << i;
    }
}

TEST(SharedProperties, NobodyFillsTheRoomOrEndsItsTime) {
    const auto read = [](const std::string& name, int32_t time, size_t size) {
        ByteWriter bytes;
        bytes.Int(1);
        bytes.Text(name);
        bytes.Int(time);
        bytes.Int(2);
        bytes.bytes.push_back(3);
        bytes.Block(Bytes(size));
        ByteReader reader(bytes.bytes);
        return SharedProperties::Read(reader);
    };
    SharedProperties own;
    const auto hear = [&](SharedProperties values) {
        values.KeepWhatFits(own);
        return own.Merge(values);
    };
    EXPECT_FALSE(hear(read("Turn 0.1", 2147483647, 4)));
    EXPECT_FALSE(hear(read("Turn 0.1", -5, 4)));
    EXPECT_FALSE(hear(read("large", 1, 900'000)));
    int heard = 0;
    for (int i = 0; i < 10'000; i++)
        heard += hear(read("junk" + std::to_string(i), 1, 300));
    EXPECT_GT(heard, 1000);
    EXPECT_LT(heard, 2000);
    EXPECT_TRUE(hear(read("junk0", 2, 300))); // what is there can change
    own.Set({{"Turn 0.2", 1}}, 1);            // and we ourselves still have our say
    EXPECT_TRUE(own.Values().contains("Turn 0.2"));
}

TEST_F(Realtime, NothingIsLeftOfThoseWhoHaveGone) {
    {
        Player host(*hub), guest(*hub);
        Meet(host, guest);
        Player lonely(*hub);
        Play(0.5f);
        lonely.client.Create({}, {.lobby = "Rookie", .skill = 100});
        Play(0.5f);
        EXPECT_EQ(hub->CountEntries("open.>"), 1u);
        lonely.client.Disconnect();
        EXPECT_EQ(hub->CountEntries("open.>"), 0u);
        EXPECT_EQ(hub->CountEntries("room.>"), 1u);
        Play(130); // as long as they play, their room stays
        EXPECT_EQ(guest.client.Others().size(), 1u);
        guest.link->isCut = host.link->isCut = true;
    }
    Play(61);
    Player next(*hub);
    Play(0.5f);
    EXPECT_TRUE(next.client.Join("table"));
    Play(0.5f);
    EXPECT_TRUE(next.Heard(RealtimeEvent::RelayJoinRoomFailed));
}

// Or an earlier game, which speaks once to whom it finds, begins the next match with a friend alone.
TEST_F(Realtime, WhoLeavesAMatchIsNotFoundThereByWhoComesBackAtOnce) {
    Player host(*hub), guest(*hub);
    Meet(host, guest);
    host.client.KeepCompany(), guest.client.KeepCompany();
    guest.client.Disconnect();
    host.client.ForgetCompany();
    host.client.Connect("pool");
    Play(0.2f);
    ASSERT_TRUE(host.client.Join("table"));
    Play(0.2f);
    EXPECT_EQ(host.client.CurrentState(), State::Joined);
    EXPECT_FALSE(host.client.IsAnybodyActive());
}

TEST(PlayerKeys, OnlyTheTwoWhoMetUnderstandEachOther) {
    PlayerKeys ann, ben, eve;
    using Lane = PlayerKeys::Lane;
    const Bytes text{1, 2, 3, 4};
    const Bytes first = ann.Seal(ben.PublicKey(), Lane::Reliable, text);
    const Bytes second = ann.Seal(ben.PublicKey(), Lane::Reliable, text);
    const Bytes glance = ann.Seal(ben.PublicKey(), Lane::MayBeLost, text);
    EXPECT_EQ(eve.Open(ann.PublicKey(), first), std::nullopt);
    EXPECT_EQ(ben.Open(eve.PublicKey(), first), std::nullopt); // nor does anybody pass for her
    EXPECT_EQ(ann.Open(ben.PublicKey(), first), std::nullopt); // or turns her words back on her
    Bytes changed = first;
    changed[14] ^= 1;
    EXPECT_EQ(ben.Open(ann.PublicKey(), changed), std::nullopt);
    EXPECT_EQ(ben.Open(ann.PublicKey(), glance), text);
    EXPECT_EQ(ben.Open(ann.PublicKey(), first), text);
    EXPECT_EQ(ben.Open(ann.PublicKey(), first), std::nullopt); // not twice
    EXPECT_EQ(ben.Open(ann.PublicKey(), second), text);
    EXPECT_EQ(ann.Open(ann.PublicKey(), ann.Seal(ann.PublicKey(), Lane::Reliable, text)), text);
}

} // namespace
