/*
 * Checks how saves meet a copy kept elsewhere: which form and file a save takes when the sync kind
 * is WhisperSync, which file names are accepted from a server's answer, and how two versions of
 * one record become one. The tests work on real files in a test folder, through the shared
 * KoruFileIO. The merge tests first write the server's version into cloudSyncInfo.bytes and then
 * let a new sync object find it there.
 */
#include "base/Base64.h"
#include "engine/TestGame.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/core/RecordFolder.h"
#include "foundation/requests/CloudSyncRequests.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/cloud/KoruCloudSyncFileIOSync.h"
#include "profile/cloud/KoruWhisperSyncFileIOSync.h"
#include "profile/cloud/Merges.h"
#include "records/models/LegacyRecords.h"
#include "records/models/goods/OwnedItemsDAO.h"

#include <gtest/gtest.h>

using ProtoModels::PlayerModel;

// With this sync kind a save is Base64 text instead of plain record bytes. Until a store with
// syncWithServer exists there is neither a cloud file nor a conflict; afterwards the next save is
// found in player.bytes.cloud.
TEST(SavedTexts, AreReadLikeAnyOtherSave) {
    TestGame game;
    ConfigBase::instance()->cloudSyncType = ConfigBase::KoruFileIOCloudSyncTypes::WhisperSync;
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const auto onDisk = [&](const std::string& name) {
        // Pending writes have to be finished first, or the read could meet the file as it was
        // before the change.
        KoruFileIO::instance().Finish();
        const auto text = Files::Read(game.folder.path / name).value_or(Bytes{});
        return ProtoIO::LoadFromBase64String<PlayerModel>(std::string(text.begin(), text.end()));
    };
    player.walletManager->SetCurrency(CurrencyType::coins, 7);
    // Stops the test here if nothing could be loaded, because the next line dereferences the
    // result.
    ASSERT_TRUE(onDisk("player.bytes"));
    EXPECT_EQ(onDisk("player.bytes")->coins, 7);
    player.ReloadModel();
    EXPECT_EQ(player.Model().coins, 7);

    KoruFileIOCloudSync& kind = KoruFileIOCloudSync::instance();
    EXPECT_FALSE(kind.IsInConflict("player.bytes") || kind.GetCloudFileIO()->FileExists("player.bytes"));
    game.GetScene().Make("Store").Add<KoruAmazonGameCircle>([](auto& store) { store.syncWithServer = true; });
    player.walletManager->SetCurrency(CurrencyType::coins, 8);
    EXPECT_EQ(onDisk("player.bytes.cloud")->coins, 8);
    EXPECT_TRUE(kind.IsInConflict("player.bytes") && kind.GetCloudFileIO()->FileExists("player.bytes"));
}

// The server's answer names a path that leads out of the folder, a file that is not meant for
// syncing, and a proper save. The guid is kept for the save, and whatever is offered for sending
// has to be in SyncedFiles.
TEST(SavedFiles, AServerGetsNoneThatItNamesItself) {
    const TestGame game;
    RecordFolder::Open();
    Files::WriteTextAtomically(game.folder.path / "key", "private");
    // The saves lie one level below the key, so "../key" points at a file that really exists. The
    // refused read at the end is therefore not just a missing file.
    KoruFileIO::instance().SetInternalPath(game.folder.path / "saves");
    KoruCloudSyncFileIOSync sync;
    // Two answers in a row show that the later guid replaces the earlier one.
    for (const char* guid : {"first", "second"}) {
        ProtoModels::CloudSyncData answer;
        for (const char* name : {"../key", "koruuid.txt", "player.bytes"}) {
            auto& file = answer.files.AddNew();
            file.key = name;
            file.guid = guid;
        }
        GetCloudSyncDataRequest request;
        request.ParseResponse(*ProtoIO::SerializeToByteArray(&answer));
        sync.OnCloudSyncFinished(request);
    }
    EXPECT_EQ(sync.GetServerFileGuid("player.bytes"), "second");
    const std::vector<std::string> synced = ConflictResolverBase::SyncedFiles();
    for (const auto& file : sync.GetDataListForChangesSinceLastSync().files)
        EXPECT_TRUE(std::ranges::count(synced, *file->key)) << *file->key;
    EXPECT_FALSE(KoruFileIO::instance().Read("../key"));
}

// ---- What a resolver keeps of two versions ----

namespace {

// Runs the default conflict resolution on a server version and a local one, under the made-up file
// name "x".
template<class T> std::shared_ptr<T> Merge(const T& server, const T& local) {
    ProtoModels::CloudSyncInfo info;
    auto& file = info.files.AddNew();
    file.filename = "x";
    file.serverState = std::make_shared<ProtoModels::CloudSyncData::CloudSyncFile>();
    file.serverState->data = ProtoIO::SerializeToByte64(server);
    file.serverState->guid = "theirs";
    ProtoIO::SaveToFile("cloudSyncInfo.bytes", &info);
    // Has to be made after cloudSyncInfo.bytes is saved, as it gets the server's version from
    // there.
    const KoruCloudSyncFileIOSync sync;
    // Joining both guids checks two things at once: the server's is "theirs", and the previous one
    // is empty.
    EXPECT_EQ(sync.GetServerFileGuid("x") + sync.GetPreviousServerFileGuid("x"), "theirs");
    EXPECT_FALSE(sync.GetServerBytes("y"));
    return ProtoModelExtensions::DefaultConflictResolution(std::make_shared<T>(local), sync, "x");
}

struct Merging : testing::Test {
    TestGame game;
    Merging() { RecordFolder::Open(); }
};

} // namespace

// Counters become the server's value plus what was gained here since the last sync: 3 + 2 games
// are 5. Coins would be 100 - 150 = -50 and stop at 0. The name comes from the server, while the
// tutorial mark and the message that only the local record has are kept.
TEST_F(Merging, ThePlayerKeepsWhatHeEarnedHereSinceTheLastSync) {
    PlayerModel server, local;
    server.coins = 100;
    local.coinsSinceLastSync = -150;
    server.gamesWon = 3;
    local.gamesWonSinceLastSync = 2;
    server.name = "Ann";
    local.name = "Bea";
    local.shownTutorial = true;
    local.multiplayerMessages.Add("Well played");
    const auto merged = Merge(server, local);
    EXPECT_EQ(merged->coins, 0);
    EXPECT_EQ(merged->gamesWon, 5);
    EXPECT_EQ(merged->name, "Ann");
    EXPECT_TRUE(merged->shownTutorial);
    EXPECT_EQ(merged->multiplayerMessages.size(), 1u);
}

TEST_F(Merging, ListsHoldEachThingOnce) {
    ProtoModels::OwnedItemsDAO lamps, rugs;
    for (const char* name : {"lamp", "rug", "lamp"})
        lamps.ownedItems.AddNew().name = name;
    for (const char* name : {"rug", "chair"})
        rugs.ownedItems.AddNew().name = name;
    // Lamp, rug and chair remain: the lamp listed twice by one side and the rug known to both
    // count once.
    EXPECT_EQ(Merge(lamps, rugs)->ownedItems.size(), 3u);

    ProtoModels::CareerDAO theirs, ours;
    theirs.groups.AddNew().wonGames = 1; // both have played as often: ours stays
    ours.groups.AddNew().wonGames = 2;
    EXPECT_EQ(Merge(theirs, ours)->groups[0]->wonGames, 2);

    ProtoModels::AchivementsDAO three, five;
    for (int i = 0; i < 5; i++) {
        five.achivements.AddNew().numStepsCompleted = i;
        if (i < 3) three.achivements.AddNew().numStepsCompleted = 1;
    }
    std::vector<int> steps;
    // Place by place the larger step count wins: 1 against 0, 1 against 1, 1 against 2. The last
    // two places exist only in the longer list and come over as 3 and 4.
    const auto merged = Merge(three, five);
    for (const auto& each : merged->achivements)
        steps.push_back(each->numStepsCompleted);
    EXPECT_EQ(steps, (std::vector{1, 1, 2, 3, 4}));
}
