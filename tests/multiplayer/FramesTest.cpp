#include "base/Log.h"
#include "base/Random.h"
#include "multiplayer/FramedNetwork.h"
#include "multiplayer/KoruNetworkLocal.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MatchMessages.h"

#include "engine/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

class Wire : public FramedNetwork {
public:
    Wire() : FramedNetwork(4) {}
    using FramedNetwork::Frame;
    using FramedNetwork::Receive;
    using KoruNetwork::Send;
    std::vector<Bytes> sent;
    void Send(bool, int) override { sent.push_back(Frame()); }
};

class Reader : public KoruNetworkDeserializer {
public:
    std::function<void(int, KoruNetwork&)> read;
    int count = 0;
    void Deserialize(int type, KoruNetwork& network) override {
        if (read) read(type, network);
        count++;
    }
};

TEST(Frames, AreLengthVersionKindAndFields) {
    Wire wire;
    wire.BeginWrite(7);
    wire.AddInt(5);
    wire.EndWrite();
    EXPECT_THAT(wire.Frame(), ElementsAre(16, 0, 0, 0, 4, 0, 0, 0, 7, 0, 0, 0, 5, 0, 0, 0));
    wire.BeginWrite(7);
    wire.AddString("");
    wire.AddString(std::string(200, 'x'));
    wire.AddBytes({});
    EXPECT_EQ(wire.Frame().size(), 12u + 1 + 202 + 4);
    EXPECT_EQ(wire.Frame()[13], 0xC8);
    EXPECT_EQ(wire.Frame()[14], 0x01);
}

TEST(Frames, AreReadOneByOneWhateverTheirReadersLeave) {
    Wire wire;
    Reader reader;
    const auto receive = [&](int number) {
        wire.BeginWrite(number);
        wire.AddInt(number);
        wire.AddString("more than old readers know");
        wire.EndWrite();
        wire.Receive(wire.Frame());
    };
    std::vector<int> numbers;
    reader.read = [&](int, KoruNetwork& network) { numbers.push_back(network.GetInt()); };
    receive(1);
    receive(2);
    EXPECT_TRUE(wire.PollMessage(reader));
    EXPECT_FALSE(wire.PollMessage(reader));
    EXPECT_THAT(numbers, ElementsAre(1, 2));

    // One that finds no room takes the place of all that nobody has read.
    for (int i = 0; i < 30; i++)
        receive(10 + i);
    numbers.clear();
    while (wire.PollMessage(reader)) {
    }
    EXPECT_LT(numbers.size(), 24u);
    EXPECT_EQ(numbers.back(), 39);
}

// Whatever arrives, nothing is read that is not there, and what is damaged changes nothing.
TEST(Frames, HostileOnesHarmNobody) {
    TestGame game;
    Log::Capture log;
    Random chance(1);
    Wire wire;
    MIntro intro{.version = MIntro::currentVersion, .myName = "[FF0000](Coin)", .eloRank = 1200};
    intro.roomIntro = std::make_shared<ProtoModels::Snooker::RoomIntroMessage>();
    intro.Send(wire);
    Send(wire, MRemotePosInfoLook{.power = 0.5f});
    MPresetMessage{"Nice one"}.Send(wire);
    MRematchAccept{3, 100, 1500}.Send(wire);
    Reader reader;
    int read = 0;
    reader.read = [&](int type, KoruNetwork& network) {
        if (type == 1) {
            const auto received = MIntro::Read(network);
            EXPECT_TRUE(std::isfinite(received->eloRank) && std::isfinite(received->rankLevel()));
        } else if (type == 13) {
            const MRemotePosInfoLook aim = ReadAim(network);
            EXPECT_TRUE(aim.power >= 0 && aim.power <= 1 && std::fabs(aim.cueBallPos.x) <= 10);
            EXPECT_TRUE(std::fabs(aim.spin.x) <= 1 && std::fabs(aim.spin.y) <= 1);
        } else if (type == 4) {
            EXPECT_LE(MPresetMessage::Read(network).msg.size(), 640u);
        } else if (type == 2) {
            MRematchAccept::Read(network);
        }
        read++;
    };
    for (int i = 0; i < 100'000; i++) {
        Bytes frame = wire.sent[static_cast<size_t>(i) % wire.sent.size()];
        for (int changes = chance.Range(1, 5); changes > 0; changes--)
            frame[static_cast<size_t>(chance.Range(0, static_cast<int>(frame.size())))] =
                static_cast<uint8_t>(chance.Next());
        if (i % 3 == 0) frame.resize(static_cast<size_t>(chance.Range(0, static_cast<int>(frame.size()))));
        if (i % 7 == 0 && frame.size() > 4) { // the length is right, all else may not be
            frame[0] = static_cast<uint8_t>(frame.size());
            frame[1] = static_cast<uint8_t>(frame.size() >> 8);
        }
        wire.Receive(frame);
        while (wire.PollMessage(reader)) {
        }
        if (i % 1000 == 0) log.lines.clear();
    }
    EXPECT_GT(read, 10'000);
}

TEST(LocalNetwork, GivesEveryMessageToTheOthersAtOnce) {
    KoruNetworkLocal local;
    std::vector<KoruNetworkLocal::Client*> clients;
    for (int i = 0; i < 3; i++)
        clients.push_back(&local.CreateClient());
    Send(*clients[1], MRemotePosInfoLook{.aimAngle = 30, .turnMaxTime = 20});
    EXPECT_TRUE(clients[0]->HasData() && !clients[1]->HasData() && clients[2]->HasData());
    Reader reader;
    reader.read = [](int, KoruNetwork& network) {
        const MRemotePosInfoLook aim = ReadAim(network);
        EXPECT_EQ(aim.aimAngle, 30);
        EXPECT_EQ(aim.turnMaxTime, 0); // an old client's clock is not known
    };
    EXPECT_FALSE(clients[0]->PollMessage(reader));
    EXPECT_EQ(reader.count, 1);
    clients[0]->SetRoomProperties({{"A", 1}});
    clients[2]->SetRoomProperties({{"B", 2}});
    EXPECT_THAT(*clients[1]->roomProperties(), ElementsAre(std::pair<const std::string, Property>("B", 2)));
}

} // namespace
