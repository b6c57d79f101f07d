/*
 * Settles what to keep when this device and the server each hold a copy of a record, with one
 * overload for each kind. Apart from the tournament's, each overload gets the server's copy
 * through OnServer, returns a lone copy as it is, and otherwise chooses one side or builds a new
 * record from both. Lists whose elements have a key go through ResolveConflictMerge with a merger
 * that pairs the elements and settles each pair; achievements are paired by position. The server's
 * list goes in first, and some mergers depend on that order.
 */
#include "profile/cloud/Merges.h"

#include "foundation/core/KoruDebug.h"
#include "profile/cloud/KoruCloudSyncFileIOSync.h"
#include "records/ProtoIO.h"
#include "records/models/LegacyRecords.h"
#include "records/models/PlayerModel.h"
#include "records/models/goods/OwnedItemsDAO.h"

using namespace KoruResolveConflict;
using ProtoModels::PlayerModel;

namespace {

// Null stands for a server without this file, so callers have one pointer to test.
template<class T>
std::shared_ptr<T> OnServer(const KoruCloudSyncFileIOSync& sync, const std::string& fileKey) {
    const auto bytes = sync.GetServerBytes(fileKey);
    return bytes ? ProtoIO::LoadFromByteStream<T>(*bytes) : nullptr;
}

// ---- Elements of lists ----

struct ScoreDAOMerger : IMergeInterface<ProtoModels::ScoreDAO> {
    using Score = ProtoModels::ScoreDAO;
    bool MyEquals(const Score& item1, const Score& item2) const override {
        return item1.tournamentType == item2.tournamentType;
    }
    // Each count is settled by itself: 3 gold and 1 silver against 2 gold and 4 silver make 3 gold
    // and 4 silver. A sum would count twice what both sides already know.
    Element MyResolver(const Element& item1, const Element& item2) const override {
        return std::make_shared<Score>(Score{item1->tournamentType,
                                             ResolveConflictTakeMax(item1->gold, item2->gold),
                                             ResolveConflictTakeMax(item1->silver, item2->silver),
                                             ResolveConflictTakeMax(item1->bronze, item2->bronze)});
    }
};

struct OwnedItemDAOMerger : IMergeInterface<ProtoModels::OwnedItemDAO> {
    using Item = ProtoModels::OwnedItemDAO;
    bool MyEquals(const Item& item1, const Item& item2) const override { return item1.name == item2.name; }
    // The earlier item in the joined list stays, which is the server's as long as its own list
    // names each item once.
    Element MyResolver(const Element& item1, const Element&) const override { return item1; }
};

struct CarrerStageDAOMerger : IMergeInterface<ProtoModels::CarrerStageDAO> {
    using Stage = ProtoModels::CarrerStageDAO;
    bool MyEquals(const Stage& item1, const Stage& item2) const override { return item1.name == item2.name; }
    // The result may match neither side: 2 stars with a best score of 140 and 3 stars with 120
    // give 3 stars with 140.
    Element MyResolver(const Element& item1, const Element& item2) const override {
        return std::make_shared<Stage>(Stage{item1->name, ResolveConflictTakeMax(item1->stars, item2->stars),
                                             ResolveConflictTakeMax(item1->bestScore, item2->bestScore),
                                             ResolveConflictTakeMax(item1->timesPlayed, item2->timesPlayed)});
    }
};

struct CareerGroupDAOMerger : IMergeInterface<ProtoModels::CareerGroupDAO> {
    using Group = ProtoModels::CareerGroupDAO;
    bool MyEquals(const Group& item1, const Group& item2) const override { return item1.id == item2.id; }
    // A group is taken whole, so its fields stay together as one side had them. At equal counts
    // item2 stays, the later one in the joined list.
    Element MyResolver(const Element& item1, const Element& item2) const override {
        return item1->playedGames > item2->playedGames ? item1 : item2;
    }
};

// Records that are one list: a side without it has nothing to say.
template<class T, class E> std::shared_ptr<T> MergeLists(std::shared_ptr<T> local, std::shared_ptr<T> server,
                                                         RecordList<E> T::*list,
                                                         const IMergeInterface<E>& merger) {
    // An absent list counts like an absent record. The server is tested first, so when neither
    // side has a list the local record comes back, which may be null.
    if (!server || !((*server).*list).IsPresent()) return local;
    if (!local || !((*local).*list).IsPresent()) return server;
    // The new record gets this list alone; another field of such a record would keep its default
    // here unless it is carried over too. The merge wants the server's list first, the other way
    // round than the parameters of this function.
    auto merged = std::make_shared<T>();
    (*merged).*list = ResolveConflictMerge((*server).*list, (*local).*list, merger);
    return merged;
}

// ---- The player ----

template<class... Fields> void Take(PlayerModel& to, const PlayerModel& from, Fields... fields) {
    ((to.*fields = from.*fields), ...);
}
// A flag set on one side stays set, so a merge does not clear what either device has noted.
template<class... Fields>
void TakeEither(PlayerModel& to, const PlayerModel& server, const PlayerModel& local, Fields... fields) {
    ((to.*fields = server.*fields || local.*fields), ...);
}
// Each list comes whole from one side, the server's unless that is empty. Elements are not
// combined: [a] on the server and [a, b] here give [a].
template<class... Fields>
void TakeLists(PlayerModel& to, const PlayerModel& server, const PlayerModel& local, Fields... fields) {
    ((to.*fields = ResolveConflictTakeRemoteListIfNotEmpty(server.*fields, local.*fields)), ...);
}

// Starts from a new player. A field that no group below names keeps its default, so a new field of
// PlayerModel must be put into one of them to survive a merge.
std::shared_ptr<PlayerModel> Merge(const PlayerModel& server, const PlayerModel& local) {
    using P = PlayerModel;
    auto merged = std::make_shared<P>();
    TakeEither(*merged, server, local, &P::shownTutorial, &P::playerRatedApp, &P::shownMainMenuTutorial,
               &P::playerLikedFacebookPage, &P::starsForCoinsTipShown, &P::leagueTutorialShown,
               &P::spinTutorialShown, &P::multiplayerMatchPlayed, &P::lookChosen);
    Take(*merged, server, &P::coinCount, &P::score, &P::leagueGamesPlayed, &P::arcadeGamesPlayed,
         &P::creationTime, &P::numBalls, &P::multiplayerWins, &P::multiplayerLoses,
         &P::timeStartedCollectingPoints, &P::countryPoints, &P::rankingsScore, &P::competitionStart,
         &P::competitionEnd, &P::usedCourt, &P::usedLook, &P::usedCameraView, &P::skillPoints, &P::name,
         &P::flag, &P::lastTimeTookEnergy, &P::energy, &P::energyDrinkCount, &P::energyDrinkGiven,
         &P::version, &P::eloRating, &P::idNum, &P::timeToNextDailyCoins, &P::DailyCoinsCount,
         &P::practiceModeGamesPlayed, &P::x01ModeGamesPlayed, &P::aroundTheClockGamesPlayed,
         &P::aiGamesPlayed, &P::passAndPlayGamesPlayed, &P::pid);
    // The amounts since the last sync are this device's own. They are copied as they stand and
    // also serve as the addends further down.
    Take(*merged, local, &P::lastBallsDelivery, &P::purchases, &P::notificationsOff, &P::coinsSinceLastSync,
         &P::dollarsSinceLastSync, &P::gamesWonSinceLastSync);
    TakeLists(*merged, server, local, &P::skills, &P::trainings, &P::trainingsCooldown,
              &P::trainingsToDisplay, &P::look, &P::multiplayerMessages);
    merged->timeToNextFreeCoins =
        ResolveConflictTakeMax(server.timeToNextFreeCoins, local.timeToNextFreeCoins);
    // The server's balance is the base and the change made here comes on top; local.coins itself
    // plays no part. With 500 on the server, a change of -120 gives 380; with 100 it gives 0,
    // since a balance is held at zero or above.
    merged->coins = std::max(0, server.coins + local.coinsSinceLastSync);
    merged->lumoDollars = std::max(0, server.lumoDollars + local.dollarsSinceLastSync);
    merged->gamesWon = server.gamesWon + local.gamesWonSinceLastSync;
    return merged;
}

} // namespace

namespace ProtoModelExtensions {

std::shared_ptr<PlayerModel> DefaultConflictResolution(std::shared_ptr<PlayerModel> local, Sync& sync,
                                                       const std::string& fileKey) {
    const auto server = OnServer<PlayerModel>(sync, fileKey);
    // Merging needs both sides. With one missing the other is returned unchanged, and with neither
    // the result is null.
    return server && local ? Merge(*server, *local) : server ? server : local;
}

std::shared_ptr<ProtoModels::LeagueDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::LeagueDAO> local, Sync& sync,
                          const std::string& fileKey) {
    // The helper returns a reference to one of its arguments, possibly the temporary from
    // OnServer. Returning by value copies the pointer while that temporary still lives.
    return ResolveConflictTakeRemoteClassIfNotNull(OnServer<ProtoModels::LeagueDAO>(sync, fileKey), local);
}

// Nobody has said what two tournaments have in common: the one that is played here goes on.
std::shared_ptr<ProtoModels::TournamentDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::TournamentDAO> local, Sync&, const std::string&) {
    return local;
}

std::shared_ptr<ProtoModels::TournamentScoreDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::TournamentScoreDAO> local, Sync& sync,
                          const std::string& fileKey) {
    using Scores = ProtoModels::TournamentScoreDAO;
    // A tournament type known to one side alone keeps its entry as it is; one known to both gets
    // the larger counts.
    return MergeLists(std::move(local), OnServer<Scores>(sync, fileKey), &Scores::participants,
                      ScoreDAOMerger());
}

std::shared_ptr<ProtoModels::OwnedItemsDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::OwnedItemsDAO> local, Sync& sync,
                          const std::string& fileKey) {
    using Items = ProtoModels::OwnedItemsDAO;
    // Gives the union by name, so an item owned on either side is kept once.
    return MergeLists(std::move(local), OnServer<Items>(sync, fileKey), &Items::ownedItems,
                      OwnedItemDAOMerger());
}

std::shared_ptr<ProtoModels::CareerDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::CareerDAO> local, Sync& sync,
                          const std::string& fileKey) {
    using Career = ProtoModels::CareerDAO;
    // Groups pair up by id, and of each pair the one with more games played stays.
    return MergeLists(std::move(local), OnServer<Career>(sync, fileKey), &Career::groups,
                      CareerGroupDAOMerger());
}

std::shared_ptr<ProtoModels::CarrerDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::CarrerDAO> local, Sync& sync,
                          const std::string& fileKey) {
    const auto server = OnServer<ProtoModels::CarrerDAO>(sync, fileKey);
    if (!server || !local) return server ? server : local;
    auto merged = std::make_shared<ProtoModels::CarrerDAO>();
    merged->flag = server->flag;
    merged->name = server->name;
    // Stages pair up by name. An empty list on one side yields the other's stages unchanged.
    merged->stages = ResolveConflictMerge(server->stages, local->stages, CarrerStageDAOMerger());
    return merged;
}

// Both sides list the same achievements in the same order; one may know more of them.
std::shared_ptr<ProtoModels::AchivementsDAO>
DefaultConflictResolution(std::shared_ptr<ProtoModels::AchivementsDAO> local, Sync& sync,
                          const std::string& fileKey) {
    const auto server = OnServer<ProtoModels::AchivementsDAO>(sync, fileKey);
    if (!server || !server->achivements.IsPresent()) {
        KoruDebug::DebugLog("Resolver: returning local achievements");
        return local;
    }
    if (!local || !local->achivements.IsPresent()) {
        KoruDebug::DebugLog("Resolver: returning remote achievements");
        return server;
    }
    auto merged = std::make_shared<ProtoModels::AchivementsDAO>();
    const auto &theirs = server->achivements, &ours = local->achivements;
    // Runs to the longer length. With 3 on the server and 5 here, 0 to 2 are merged and 3 and 4
    // come from this device.
    for (size_t i = 0; i < std::max(theirs.size(), ours.size()); i++) {
        if (i >= theirs.size() || i >= ours.size()) {
            merged->achivements.Add(i < theirs.size() ? theirs[i] : ours[i]);
            continue;
        }
        const auto larger = [&](int32_t ProtoModels::AchivementDAO::*steps) {
            return ResolveConflictTakeMax((*theirs[i]).*steps, (*ours[i]).*steps);
        };
        using A = ProtoModels::AchivementDAO;
        A& both = merged->achivements.AddNew();
        // The name is the server's and is not compared with ours, so the pairing rests on the
        // common order alone.
        both.name = theirs[i]->name;
        both.numStepsCompleted = larger(&A::numStepsCompleted);
        both.numStepsReported = larger(&A::numStepsReported);
        both.numStepsSync = larger(&A::numStepsSync);
        both.numTimesCompleted = larger(&A::numTimesCompleted); // what was completed stays so
    }
    return merged;
}

} // namespace ProtoModelExtensions
