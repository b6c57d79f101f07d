#include "records/RecordRegistry.h"

#include "records/RecordType.h"
#include "records/models/ANNComitee.h"
#include "records/models/AppRateDAO.h"
#include "records/models/CareerProgressDAO.h"
#include "records/models/CloudSyncData.h"
#include "records/models/EventLog.h"
#include "records/models/FriendsProfiles.h"
#include "records/models/InAppAdsModel.h"
#include "records/models/InAppPromotionDB.h"
#include "records/models/LegacyRecords.h"
#include "records/models/LocalStages.h"
#include "records/models/MultiplayerRooms.h"
#include "records/models/OnlineChallengesDAO.h"
#include "records/models/OnlineEvent.h"
#include "records/models/OwnedItemsDAO.h"
#include "records/models/PlayerModel.h"
#include "records/models/PlayerSkillDataDB.h"
#include "records/models/PoolGameState.h"
#include "records/models/Positions.h"
#include "records/models/RequestCache.h"
#include "records/models/RoomIntroMessage.h"
#include "records/models/ServerMessages.h"
#include "records/models/SnookerState.h"

#include <algorithm>
#include <cctype>
#include <set>

using namespace ProtoModels;

namespace {

// Records that no other record holds. The tables of these lead to all the others.
const RecordType* const roots[] = {&FBModels::Response::recordType,
                                   &ABTestData::recordType,
                                   &AnalyticsDAO::recordType,
                                   &ANNComitee::recordType,
                                   &AppRateDAO::recordType,
                                   &CareerDAO::recordType,
                                   &CareerProgressDAO::recordType,
                                   &CareerProgressDAO::SubStage::Score::recordType,
                                   &CareerScoreDAO::recordType,
                                   &CarrerDAO::recordType,
                                   &CloudSyncData::recordType,
                                   &CloudSyncInfo::recordType,
                                   &CompetitionMessage::recordType,
                                   &CurrencyExchange::recordType,
                                   &DecoratingRooms::recordType,
                                   &EventLeads::recordType,
                                   &EventLog::recordType,
                                   &FBLogin::recordType,
                                   &FBPlayerProfile::recordType,
                                   &FriendsProfiles::recordType,
                                   &GameplayAchievementsDAO::recordType,
                                   &InAppAdsLogModel::recordType,
                                   &InAppAdsModel::recordType,
                                   &InvitableFriends::recordType,
                                   &Lead::SegmentedLeaderboard::RankRange::Prizes::recordType,
                                   &LeaderboardUpdateResponse::recordType,
                                   &LeagueDAO::recordType,
                                   &MailMessages::recordType,
                                   &Match3Stages::recordType,
                                   &MessageDetails::recordType,
                                   &MessageList::recordType,
                                   &OnlineChallengesDAO::recordType,
                                   &OnlineEventMessageList::recordType,
                                   &OnlineEventsData::recordType,
                                   &OnlineEventsData::StageStats::recordType,
                                   &OnlineEventsList::recordType,
                                   &OwnedItemsDAO::recordType,
                                   &Pid::recordType,
                                   &PlayedGamesTracker::recordType,
                                   &PlayerInfoStats::recordType,
                                   &PlayerModel::recordType,
                                   &PlayerPositions::recordType,
                                   &PlayerSkillDataDB::recordType,
                                   &PlayerTrainingStats::TrainingStage::TrainingTask::recordType,
                                   &PoolGameTypeOnlineSerialization::PoolGameState::recordType,
                                   &Positions::recordType,
                                   &Promotions::recordType,
                                   &RequestCache::recordType,
                                   &RequestsBackendStorage::recordType,
                                   &RoomDecoration::recordType,
                                   &ServerMessages::recordType,
                                   &SnapshotSyncInfo::recordType,
                                   &Snooker::InAppPromotionDAO::recordType,
                                   &Snooker::InAppPromotionDB::recordType,
                                   &Snooker::LocalStages::recordType,
                                   &Snooker::MultiplayerRooms::recordType,
                                   &Snooker::RoomIntroMessage::recordType,
                                   &Snooker::State::recordType,
                                   &Snooker::Vector2::recordType,
                                   &StatusMessage::recordType,
                                   &TournamentCareerDAO::recordType,
                                   &TournamentDAO::recordType,
                                   &TournamentScoreDAO::recordType,
                                   &UpdateLeadResponse::recordType,
                                   &UserChallengeDetails::recordType,
                                   &UserChallengeLeaderboardResponse::recordType,
                                   &UserChallengeList::recordType,
                                   &UserShotReviews::recordType,
                                   &WinningsDAO::recordType};

void Collect(const RecordType& type, std::set<const void*>& known,
             std::vector<RecordRegistry::Entry>& entries) {
    if (!known.insert(&type).second) return;
    entries.push_back({FullName(type.name), &type});
    for (const RecordField& field : type.fields) {
        if (field.record) Collect(*field.record, known, entries);
        if (field.enumeration && known.insert(field.enumeration).second)
            entries.push_back({FullName(field.enumeration->name), nullptr, field.enumeration});
    }
}

std::vector<RecordRegistry::Entry> CollectAll() {
    std::set<const void*> known;
    std::vector<RecordRegistry::Entry> entries;
    for (const RecordType* root : roots)
        Collect(*root, known, entries);
    std::ranges::sort(entries, [](const auto& a, const auto& b) {
        return std::ranges::lexicographical_compare(
            a.name, b.name, {}, [](unsigned char c) { return std::tolower(c); },
            [](unsigned char c) { return std::tolower(c); });
    });
    return entries;
}

} // namespace

std::span<const RecordRegistry::Entry> RecordRegistry::Entries() {
    static const std::vector<Entry> entries = CollectAll();
    return entries;
}

std::string FullName(std::string_view name) {
    std::string full;
    bool isNamespace = true;
    while (true) {
        const size_t end = name.find("::");
        const std::string_view part = name.substr(0, end);
        full += part;
        if (end == name.npos) return full;
        isNamespace = isNamespace && (part == "ProtoModels" || part == "FBModels" || part == "Snooker" ||
                                      part == "PoolGameTypeOnlineSerialization");
        full += isNamespace ? '.' : '/';
        name.remove_prefix(end + 2);
    }
}
