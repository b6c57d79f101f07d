#include "base/Log.h"
#include "records/Hex.h"
#include "records/ProtoSerializer.h"
#include "records/RecordTable.h"
#include "records/models/LegacyRecords.h"
#include "records/models/PlayerModel.h"
#include "records/models/career/Challenge.h"
#include "records/models/career/UserChallengeDetails.h"
#include "records/models/match/ANNComitee.h"
#include "records/models/match/PoolGameState.h"
#include "records/models/match/RecMatch.h"
#include "records/models/server/CloudSyncData.h"
#include "records/models/server/ServerMessages.h"

#include <cmath>
#include <gmock/gmock.h>

using namespace ProtoModels;
namespace Online = ProtoModels::PoolGameTypeOnlineSerialization;

namespace {

template<class T> std::string With(auto change) {
    T record;
    change(record);
    return Written(record);
}

} // namespace

// Files and peers depend on these bytes: they never change.
TEST(RecordBytes, WritesWhatDiffersFromTheDefaults) {
    const struct {
        std::string written, expected;
    } cases[] = {
        {With<PlayerModel>([](auto& player) {
             player.coins = 25;
             player.mood = 0.5f;
             player.version = 8;
             player.musicVolume = player.sfxVolume = player.ambientVolume = 50;
             player.language = "English";
         }),
         "48 19 d0 02 08 dd 04 00 00 00 3f 85 05 00 00 48 42 8d 05 00 00 48 42 e5 05 00 00 48 42 "
         "da 07 07 45 6e 67 6c 69 73 68"},
        {With<PlayerModel>([](auto& player) { player.coins = -1; }), "48 ff ff ff ff ff ff ff ff ff 01"},
        {With<PlayerModel>([](auto& player) { player.name = ""; }), "82 02 00"},
        {With<PlayerModel>([](auto& player) { player.handedness = HandednessSettings::LeftHand; }),
         "98 05 01"},
        {With<PlayerModel>([](auto& player) { player.trainings = emptyList; }), ""},
        {With<PlayerModel>([](auto& player) { player.citiesData = std::make_shared<CitiesData>(); }),
         "ea 07 00"},
        {With<PlayerModel>([](auto& player) { player.mood = -0.0f; }), ""},
        {With<PlayerModel>([](auto& player) { player.mood = std::nanf(""); }), "dd 04 00 00 c0 7f"},
        {Written(CompetitionMessage()), "08 00 18 00"},
        {Written(CloudSyncData::CloudSyncFile()), "10 00"},
        {Written(StatusMessage()), "08 00"},
        {Written(FBModels::Response()), ""},
        {Written(Online::StartTurnParams()), ""},
        {With<Online::StartTurnParams>([](auto& turn) { turn.repositionType = 0; }), "30 00"},
        {With<Online::StartTurnParams>([](auto& turn) {
             turn.touchingBallsIndexes.Elements() = {3, 5};
         }),
         "50 03 50 05"},
        {With<Online::PoolGameState>([](auto& state) { state.playerTagThatWonServerId = 0; }), "28 00"},
        {With<Online::PoolGameState>(
             [](auto& state) { state.startTurnParams = std::make_shared<Online::StartTurnParams>(); }),
         "0a 00"},
        {With<Online::Vector3>([](auto& v) {
             v = {1, 0, -0.0f, {}};
         }),
         "0d 00 00 80 3f"},
        {With<ANNComitee::ANNData::ANNLayerData::ANNNodeData>([](auto& node) { node.weights.Add(0); }),
         "09 00 00 00 00 00 00 00 00"},
        {With<Match3Stages::Stage>([](auto& stage) {
             stage.forbittenBoosters.Elements() = {0, 2};
         }),
         "20 00 20 02"},
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
}

TEST(RecordBytes, ReadsWhatOthersWriteToo) {
    const std::string recordingTurn = "72 03 00 05 07";
    const struct {
        std::string written, expected;
    } cases[] = {
        {Rewritten<PlayerModel>("60 01"), ""},            // a withdrawn field vanishes
        {Rewritten<PlayerModel>("48 01 48 02"), "48 02"}, // the last value counts
        {Rewritten<Snooker::RecMatch::RecPlayerTurn>(recordingTurn), "70 00 70 05 70 07"}, // packed numbers
        {Rewritten<UserChallengeDetails>("28 05 0a 01 41 28 06"),
         "28 05 0a 01 41 28 06"},                                                       // unknown, in order
        {Rewritten<Online::BoardState::BallState>("c0 02 07 28 01"), "28 01 c0 02 07"}, // unknown, at the end
        {Rewritten<UserChallengeDetails>("0b 10 01 0c"), "0b 10 01 0c"},                // an unknown group
        {Rewritten<Online::PoolGameState>("0a 02 08 01 0a 02 48 01"),
         "0a 04 08 01 48 01"}, // parts are merged
        {Rewritten<AchivementsDAO>("0a 02 08 01 10 05 0a 02 08 02"),
         "0a 02 08 01 0a 02 08 02"}, // a split list
    };
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
}

TEST(RecordBytes, RefusesDamagedRecordsAsAWhole) {
    const std::string damaged[] = {
        "48 05 ba 06 02 48 03",                // loot speed 3
        "08 02",                               // a flag of 2
        "ba 06 05 48 01",                      // longer than the record around it
        "82 02",                               // no length
        "48 ff",                               // half a number
        "dd 04 00 00",                         // half a float
        "00 00",                               // field 0
        "4a 01 05",                            // a number as a text
        "48 ff ff ff ff ff ff ff ff ff ff 01", // an endless number
        "98 05 02",                            // a third hand
        "98 05 80 80 80 80 10",                // 2^32 is no right hand
        "fe 7f 01",                            // a field of no known kind
    };
    for (const std::string& hex : damaged)
        EXPECT_EQ(Rewritten<PlayerModel>(hex), "refused") << hex;

    Log::Capture log;
    EXPECT_EQ(With<PlayerModel>([](auto& player) { player.trainings.Add(nullptr); }), "refused");
    EXPECT_EQ(With<PlayerModel>([](auto& player) { player.handedness = static_cast<HandednessSettings>(7); }),
              "refused");
    EXPECT_TRUE(
        log.Contains("No wire-value is mapped to the enum ProtoModels.HandednessSettings.7 at position 0"));
}

TEST(RecordBytes, NewRecordsAndReadOnesStartAlike) {
    for (const auto& turn : {std::make_shared<Online::StartTurnParams>(),
                             ProtoIO::LoadFromByteStream<Online::StartTurnParams>({})}) {
        EXPECT_EQ(turn->activePlayerServerId, -1);
        EXPECT_EQ(turn->repositionType, 2);
        EXPECT_EQ(turn->foulReason, "");
        EXPECT_TRUE(turn->touchingBallsIndexes.IsPresent());
    }
    const auto challenge = ProtoIO::LoadFromByteStream<Snooker::Challenge>({});
    EXPECT_EQ(challenge->numCueBalls, 0);
    EXPECT_EQ(challenge->topAimLengthMult, 1);
    EXPECT_FALSE(challenge->cueBall);
    const auto player = ProtoIO::LoadFromByteStream<PlayerModel>(FromHex("82 02 00"));
    EXPECT_EQ(player->name, "");
    EXPECT_EQ(player->language, std::nullopt);
    EXPECT_FALSE(player->trainings.IsPresent());
}

TEST(RecordBytes, AnEnumerationValueStandsAlone) {
    const RecordEnum& type = TableMaking::recordEnum<SkillType>;
    EXPECT_EQ(ToHex(ProtoSerializer::Serialize(type, 0)), "08 00");
    EXPECT_EQ(ProtoSerializer::Deserialize(type, FromHex("08 03")), 3);
    EXPECT_THROW(ProtoSerializer::Deserialize(type, FromHex("08 04")), RecordError);
}

TEST(RecordBytes, TravelAsBase64) {
    StatusMessage message;
    EXPECT_EQ(ProtoIO::SerializeToByte64(PlayerModel()), "");
    EXPECT_EQ(ProtoIO::SerializeToByte64(message), "CAA=");
    EXPECT_EQ(ProtoIO::LoadFromBase64String<PlayerModel>("SBk=\n")->coins, 25);
    EXPECT_TRUE(ProtoIO::LoadFromBase64String<PlayerModel>(""));
    for (const char* malformed : {"SBk", "S=Bk", "SB*=", "====", "SBk=SBk="})
        EXPECT_FALSE(ProtoIO::LoadFromBase64String<PlayerModel>(malformed)) << malformed;
}

TEST(RecordBytes, ACopySharesNothing) {
    UserChallengeDetails unknown;
    unknown.unknownFields = FromHex("28 05");
    EXPECT_EQ(Written(*ProtoIO::Clone(&unknown)), "28 05");

    PlayerModel player;
    player.usageDataList.AddNew().coinsUsed = 3;
    const auto copy = ProtoIO::Clone(&player);
    player.usageDataList[0]->coinsUsed = 4;
    EXPECT_EQ(copy->usageDataList[0]->coinsUsed, 3);
    EXPECT_FALSE(ProtoIO::Clone<PlayerModel>(nullptr));
}
