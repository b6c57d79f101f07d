/*
 * Compares our record format with that of protoc, the Protocol Buffers compiler. Every field of a
 * record is open to random values through its RecordTable, the record is written, and protoc
 * decodes the bytes to text and encodes them again by the schema from ProtoText. The bytes must
 * come back the same and load into an equal record. It needs protoc on the search path.
 */
#include "base/Files.h"
#include "base/Random.h"
#include "records/Hex.h"
#include "records/ProtoText.h"
#include "records/RecordRegistry.h"
#include "records/RecordTable.h"
#include "records/models/PlayerModel.h"
#include "records/models/career/CareerProgressDAO.h"
#include "records/models/career/Lead.h"
#include "records/models/career/LocalStages.h"
#include "records/models/goods/InAppPromotionDB.h"
#include "records/models/match/PoolGameState.h"
#include "records/models/match/SnookerState.h"
#include "records/models/rooms/MultiplayerRooms.h"
#include "records/models/server/OnlineChallengesDAO.h"
#include "records/models/server/ServerMessages.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace ProtoModels;

namespace {

// Puts something into every field, as far as chance wants it.
void Fill(const RecordTable& type, void* record, Random& random);

void FillField(const RecordField& field, void* member, Random& random) {
    // The random shift yields numbers of very different size and either sign, so short and long
    // encodings both occur.
    const auto number = static_cast<int32_t>(random.Next()) >> random.Range(0, 32);
    const auto text = [&] {
        // Lengths from 128 on need a second length byte. The accent, line break, quote and Chinese
        // characters have to survive protoc's escaping.
        return std::string(static_cast<size_t>(random.Range(0, 200)), 'a') + "é\n\"台球";
    };
    // Copies as many bytes as the value's own type has, so each case must pass exactly the type of
    // the member.
    const auto set = [&](auto value) { std::memcpy(member, &value, sizeof value); };
    switch (field.kind) {
    case FieldKind::Bool:
        // Compared with 0 because an odd negative number leaves -1.
        return set(number % 2 != 0);
    case FieldKind::Int32:
        return field.isList ? static_cast<RecordList<int32_t>*>(member)->Add(number) : set(number);
    case FieldKind::Int64:
        // Widened before the shift, so that values beyond 32 bits occur.
        return set(int64_t{number} << 30);
    case FieldKind::Float:
        return set(random.Range(-1000.0f, 1000.0f));
    case FieldKind::Double:
        return field.isList ? static_cast<RecordList<double>*>(member)->Add(number * 0.1) : set(number * 0.1);
    case FieldKind::Enum:
        return set(random.Range(0, 2));
    case FieldKind::Text:
        if (field.isList)
            static_cast<RecordList<std::string>*>(member)->Add(text());
        else
            *static_cast<std::optional<std::string>*>(member) = text();
        return;
    case FieldKind::Record:
        // For a list a new element is appended and filled; otherwise the member's record is made
        // if there is none yet.
        return Fill(*field.record,
                    field.record->getOrMake(field.isList ? field.record->append(member) : member), random);
    }
}

void Fill(const RecordTable& type, void* record, Random& random) {
    for (const RecordField& field : type.fields)
        for (int times = field.isList ? random.Range(0, 4) : random.Range(0, 4) > 0; times > 0; times--)
            FillField(field, static_cast<std::byte*>(record) + field.offset, random);
}

class OtherPrograms : public testing::Test {
protected:
    // The process id keeps test runs at the same time out of each other's folder.
    Files::Path folder = Files::Path(testing::TempDir()) / ("records_proto-" + std::to_string(::getpid()));

    void SetUp() override { ASSERT_TRUE(Files::WriteTextAtomically(folder / "records.proto", ProtoText())); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    // Runs inside the folder, so the arguments can use bare file names; an exit status of 0 means
    // success.
    bool Protoc(const std::string& arguments) {
        return std::system(("cd '" + folder.string() + "' && protoc " + arguments).c_str()) == 0;
    }

    // Another program reads what we wrote and writes it again; we read that.
    template<class T> void PassAround() {
        const std::string name = FullName(T::recordTable.name);
        SCOPED_TRACE(name);
        // A fixed seed, so a failure comes back with the same record.
        Random random(7);
        T record;
        Fill(T::recordTable, &record, random);
        const auto bytes = ProtoIO::SerializeToByteArray(&record);
        ASSERT_TRUE(bytes && Files::WriteAtomically(folder / "ours", *bytes));
        ASSERT_TRUE(Protoc("--decode=" + name + " records.proto < ours > text"));
        EXPECT_TRUE(
            std::ranges::none_of(*Files::ReadText(folder / "text"), [](char c) { return c == '\0'; }));
        ASSERT_TRUE(Protoc("--encode=" + name + " records.proto < text > theirs"));
        const auto theirs = *Files::Read(folder / "theirs");
        // Equal bytes mean that we also order the fields and leave out unset ones as protoc does.
        EXPECT_EQ(theirs, *bytes);
        const auto read = ProtoIO::LoadFromByteStream<T>(theirs);
        ASSERT_TRUE(read);
        EXPECT_EQ(Written(*read), ToHex(*bytes));
    }
};

} // namespace

TEST_F(OtherPrograms, ReadAndWriteOurRecords) {
    PassAround<PlayerModel>();
    PassAround<CareerScoreDAO>();
    PassAround<CareerProgressDAO>();
    PassAround<OnlineChallengesDAO>();
    PassAround<PoolGameTypeOnlineSerialization::PoolGameState>();
    PassAround<Snooker::State>();
    PassAround<Snooker::LocalStages>();
    PassAround<Snooker::MultiplayerRooms>();
    PassAround<Snooker::InAppPromotionDAO>();
    PassAround<WinningsDAO>();
    PassAround<ServerMessages>();
}
