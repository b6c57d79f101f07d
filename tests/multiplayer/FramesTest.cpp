#include "base/Log.h"
#include "base/Random.h"
#include "multiplayer/FramedNetwork.h"
#include "multiplayer/KoruNetworkLocal.h"
#include "multiplayer/MIntro.h"
#include "multiplayer/MatchMessages.h"
#include "multiplayer/TurnMessages.h"
#include "play/turns/ContinueFromPointOption.h"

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

// What older games tell each other of a turn. Fields that came later are read only from those who write them.
TEST(Frames, CarryTurns) {
    Wire wire;
    Reader reader;
    MHitBall strike = MHitBall::Of({.cueBallPosition = {1, 2, 3}, .newVelocity = {4, 5, 6}});
    strike.Send(wire);
    strike.Send(wire);
    std::vector<int> timesSent;
    reader.read = [&](int type, KoruNetwork& network) {
        EXPECT_EQ(type, 5);
        const MHitBall read = MHitBall::Read(network);
        EXPECT_TRUE(read.IsSameStrike(strike));
        timesSent.push_back(read.timesSent);
    };
    Bytes older = wire.sent[1];
    older[4] = 3;
    for (const Bytes& frame : {wire.sent[0], wire.sent[1], older})
        wire.Receive(frame), wire.PollMessage(reader);
    EXPECT_THAT(timesSent, ElementsAre(0, 1, 0));

    constexpr int win = static_cast<int>(ContinueFromPointOption::Win),
                  lose = static_cast<int>(ContinueFromPointOption::Lose);
    const MGameScoreSync result{.activePlayerTag = 1,
                                .boardState = std::vector<MBallState>(22, {true, {0.5f, 0, 1}, {}}),
                                .playerThatHitBallTag = 0,
                                .continueOption = win,
                                .player1Score = 70,
                                .player2Score = 12,
                                .boundsType = 2};
    const MGameScoreSync his = result.ForOpponent();
    EXPECT_EQ(his.continueOption, lose);
    EXPECT_EQ(his.activePlayerTag, 0);
    EXPECT_EQ(his.player1Score, 12);
    EXPECT_EQ(his.ForOpponent(), result);
    result.Send(wire, false);
    EXPECT_FALSE(wire.isMessageTooLong()) << "a whole frame of snooker";
    MGameScoreSync read;
    reader.read = [&](int, KoruNetwork& network) { read = MGameScoreSync::Read(network); };
    wire.Receive(wire.Frame()), wire.PollMessage(reader);
    EXPECT_EQ(read, result);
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
    MHitBall::Of({.newVelocity = {1, 0, 0}}).Send(wire);
    MGameScoreSync{.boardState = std::vector<MBallState>(3)}.Send(wire, false);
    MStartTurn{"Cue"}.Send(wire);
    MRemotePosInfo{.power = 0.5f}.Send(wire);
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
        } else if (type == 5) {
            EXPECT_TRUE(std::isfinite(MHitBall::Read(network).newVelocity.x));
        } else if (type == 7) {
            EXPECT_LT(MGameScoreSync::Read(network).boardState.size(), 40u);
        } else if (type == 8) {
            MStartTurn::Read(network);
        } else if (type == 6) {
            EXPECT_TRUE(std::fabs(MRemotePosInfo::Read(network).cueBallPos.x) <= 10);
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
