/*
 * Finds the records and enumerations of the game by following their tables, and makes the names
 * under which others see them. Collect starts at each root and goes down through the fields, so a
 * type that a listed record holds needs no line of its own, while one that no other record leads
 * to must be added to the roots. The result is sorted by name and built once, on the first call of
 * Entries. FullName serves the entries as well as the error messages of the serializer and the
 * text definition.
 */
#include "records/RecordRegistry.h"

#include "records/RecordTable.h"
#include "records/models/AppRateDAO.h"
#include "records/models/LegacyRecords.h"
#include "records/models/PlayerModel.h"
#include "records/models/career/CareerProgressDAO.h"
#include "records/models/career/LocalStages.h"
#include "records/models/goods/InAppAdsModel.h"
#include "records/models/goods/InAppPromotionDB.h"
#include "records/models/goods/OwnedItemsDAO.h"
#include "records/models/match/ANNComitee.h"
#include "records/models/match/LastGame.h"
#include "records/models/match/PlayerSkillDataDB.h"
#include "records/models/match/PoolGameState.h"
#include "records/models/match/Positions.h"
#include "records/models/match/SnookerState.h"
#include "records/models/rooms/MultiplayerRooms.h"
#include "records/models/rooms/RoomIntroMessage.h"
#include "records/models/server/CloudSyncData.h"
#include "records/models/server/EventLog.h"
#include "records/models/server/FriendsProfiles.h"
#include "records/models/server/OnlineChallengesDAO.h"
#include "records/models/server/OnlineEvent.h"
#include "records/models/server/RequestCache.h"
#include "records/models/server/ServerMessages.h"

#include <algorithm>
#include <cctype>
#include <set>

using namespace ProtoModels;

namespace {

// Records that no other record holds. The tables of these lead to all the others.
const RecordTable* const roots[] = {&FBModels::Response::recordTable,
                                    &ABTestData::recordTable,
                                    &AnalyticsDAO::recordTable,
                                    &ANNComitee::recordTable,
                                    &AppRateDAO::recordTable,
                                    &CareerDAO::recordTable,
                                    &CareerProgressDAO::recordTable,
                                    &CareerProgressDAO::SubStage::Score::recordTable,
                                    &CareerScoreDAO::recordTable,
                                    &CarrerDAO::recordTable,
                                    &CloudSyncData::recordTable,
                                    &CloudSyncInfo::recordTable,
                                    &CompetitionMessage::recordTable,
                                    &CurrencyExchange::recordTable,
                                    &DecoratingRooms::recordTable,
                                    &EventLeads::recordTable,
                                    &EventLog::recordTable,
                                    &FBLogin::recordTable,
                                    &FBPlayerProfile::recordTable,
                                    &FriendsProfiles::recordTable,
                                    &GameplayAchievementsDAO::recordTable,
                                    &InAppAdsLogModel::recordTable,
                                    &InAppAdsModel::recordTable,
                                    &InvitableFriends::recordTable,
                                    &Lead::SegmentedLeaderboard::RankRange::Prizes::recordTable,
                                    &LeaderboardUpdateResponse::recordTable,
                                    &LastGame::recordTable,
                                    &LeagueDAO::recordTable,
                                    &MailMessages::recordTable,
                                    &Match3Stages::recordTable,
                                    &MessageDetails::recordTable,
                                    &MessageList::recordTable,
                                    &OnlineChallengesDAO::recordTable,
                                    &OnlineEventMessageList::recordTable,
                                    &OnlineEventsData::recordTable,
                                    &OnlineEventsData::StageStats::recordTable,
                                    &OnlineEventsList::recordTable,
                                    &OwnedItemsDAO::recordTable,
                                    &Pid::recordTable,
                                    &PlayedGamesTracker::recordTable,
                                    &PlayerInfoStats::recordTable,
                                    &PlayerModel::recordTable,
                                    &PlayerPositions::recordTable,
                                    &PlayerSkillDataDB::recordTable,
                                    &PlayerTrainingStats::TrainingStage::TrainingTask::recordTable,
                                    &PoolGameTypeOnlineSerialization::PoolGameState::recordTable,
                                    &Positions::recordTable,
                                    &Promotions::recordTable,
                                    &RequestCache::recordTable,
                                    &RequestsBackendStorage::recordTable,
                                    &RoomDecoration::recordTable,
                                    &ServerMessages::recordTable,
                                    &SnapshotSyncInfo::recordTable,
                                    &Snooker::InAppPromotionDAO::recordTable,
                                    &Snooker::InAppPromotionDB::recordTable,
                                    &Snooker::LocalStages::recordTable,
                                    &Snooker::MultiplayerRooms::recordTable,
                                    &Snooker::RoomIntroMessage::recordTable,
                                    &Snooker::State::recordTable,
                                    &Snooker::Vector2::recordTable,
                                    &StatusMessage::recordTable,
                                    &TournamentCareerDAO::recordTable,
                                    &TournamentDAO::recordTable,
                                    &TournamentScoreDAO::recordTable,
                                    &UpdateLeadResponse::recordTable,
                                    &UserChallengeDetails::recordTable,
                                    &UserChallengeLeaderboardResponse::recordTable,
                                    &UserChallengeList::recordTable,
                                    &UserShotReviews::recordTable,
                                    &WinningsDAO::recordTable};

// Goes depth first and shares one set of known types between records and enumerations, which is
// why the set holds untyped pointers. A type is recognised by the address of its table, not by its
// name.
void Collect(const RecordTable& type, std::set<const void*>& known,
             std::vector<RecordRegistry::Entry>& entries) {
    // Marking the type before its fields are visited ends the recursion for records that contain
    // themselves, directly or through others. It also keeps a record that several others hold to a
    // single entry.
    if (!known.insert(&type).second) return;
    entries.push_back({FullName(type.name), &type});
    for (const RecordField& field : type.fields) {
        if (field.record) Collect(*field.record, known, entries);
        // An enumeration has no fields to follow, so it is entered here without another call. Its
        // record pointer stays null, and that is how users of an entry tell the two apart.
        if (field.enumeration && known.insert(field.enumeration).second)
            entries.push_back({FullName(field.enumeration->name), nullptr, field.enumeration});
    }
}

std::vector<RecordRegistry::Entry> CollectAll() {
    // Shared by all the roots, so a root that was already reached from an earlier one adds
    // nothing.
    std::set<const void*> known;
    std::vector<RecordRegistry::Entry> entries;
    for (const RecordTable* root : roots)
        Collect(*root, known, entries);
    // Collecting leaves the entries in the order of the roots and their fields. Sorting makes the
    // place of a type depend on the names alone, so the order of the roots can change freely;
    // adding or renaming a type still moves the places behind it.
    std::ranges::sort(entries, [](const auto& a, const auto& b) {
        // Both names need the projection to lower case, one for each side. With case, "ANN" would
        // come before "Ana"; without it, "ana" comes before "ann". The characters go through
        // unsigned char because tolower is undefined for negative values other than EOF.
        return std::ranges::lexicographical_compare(
            a.name, b.name, {}, [](unsigned char c) { return std::tolower(c); },
            [](unsigned char c) { return std::tolower(c); });
    });
    return entries;
}

} // namespace

std::span<const RecordRegistry::Entry> RecordRegistry::Entries() {
    // Built by the first caller, while others that arrive at the same time wait. The list does not
    // change afterwards, so spans and pointers to its entries stay good until the program ends.
    static const std::vector<Entry> entries = CollectAll();
    return entries;
}

// "ProtoModels::PlayerModel::UsageData" becomes "ProtoModels.PlayerModel/UsageData": the first
// part is a namespace and gets a dot, the second is not and gets a slash, and the last is added as
// it stands. A name without "::" comes back unchanged.
std::string FullName(std::string_view name) {
    std::string full;
    // Holds as long as every part so far was a namespace. Once a type has been passed it stays
    // false, so a nested type that shares its name with a namespace is still followed by a slash.
    bool isNamespace = true;
    while (true) {
        const size_t end = name.find("::");
        // When no separator is left, end is npos and this takes the whole rest.
        const std::string_view part = name.substr(0, end);
        full += part;
        if (end == name.npos) return full;
        // A new namespace for records has to be added here, or its types get a slash:
        // "Other::Thing" would become "Other/Thing". That changes the entry names and error
        // messages, but not the text definition, which turns slashes into dots.
        isNamespace = isNamespace && (part == "ProtoModels" || part == "FBModels" || part == "Snooker" ||
                                      part == "PoolGameTypeOnlineSerialization");
        full += isNamespace ? '.' : '/';
        // Steps over the part and the two colons after it.
        name.remove_prefix(end + 2);
    }
}
