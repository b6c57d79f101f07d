#pragma once

#include "foundation/localisation/L10NString.h"
#include "records/models/career/Lead.h"
#include "records/models/career/UserChallengeDetails.h"

#include <algorithm>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class WalletManager;

// Leaderboards as a server sends them, of whatever kind, behind one face for screens. They share the answer's
// records and never change them.
class LeaderboardsAdapter {
public:
    using Ranking = ProtoModels::Lead::Leaderboard::Ranking;
    using Prize = ProtoModels::Lead::Leaderboard::Prize;

    // 0 is the top, -1 is nowhere. A server may send any number.
    static int PlaceOf(const auto& player) { return std::clamp(player.leaderboardIndex, -1, 1'000'000'000); }

    // What a prize is worth in all, in whole coins, cash and tokens.
    struct ClientPrize {
        explicit ClientPrize(std::shared_ptr<const Prize> prize);

        std::shared_ptr<const Prize> prize; // may be none
        int coins = 0, tokens = 0, cash = 0;

        void Pay(WalletManager& wallet) const;
        int index() const { return prize ? prize->prize_rank : 0; }
        std::string name() const { return prize ? prize->name.value_or("") : ""; }
        L10NString L10NName() const { return prize ? L10N(name()) : L10NString(); }
    };

    class SingleLeaderboardAdapter {
    public:
        virtual ~SingleLeaderboardAdapter() = default;
        virtual std::string name() const { return {}; }
        virtual bool isEmpty() const { return true; }
        virtual std::shared_ptr<const Ranking> player() const { return nullptr; } // the player's own entry
        virtual std::vector<ClientPrize> prizes() const { return {}; }
        virtual std::optional<ClientPrize> winnings() const { return {}; }
        bool isPlayerRanked() const { return player() && player()->leaderboardIndex >= 0; }
    };

    // Places in one list.
    class SingleNonSegmentedLeaderboard : public SingleLeaderboardAdapter {
    public:
        explicit SingleNonSegmentedLeaderboard(
            std::shared_ptr<const ProtoModels::Lead::Leaderboard> leaderboard)
            : leaderboard(std::move(leaderboard)) {}
        const std::shared_ptr<const ProtoModels::Lead::Leaderboard> leaderboard;

        std::string name() const override { return leaderboard->name.value_or(""); }
        bool isEmpty() const override { return leaderboard->rankings.empty(); }
        std::shared_ptr<const Ranking> player() const override { return leaderboard->player; }
        std::vector<ClientPrize> prizes() const override;
        std::optional<ClientPrize> winnings() const override { return ClientPrize(leaderboard->winnings); }
    };

    // Where a player stands among stages: 2.5 is half way through the third from below.
    struct PlayerRankState {
        float progress = -1;
        bool isRanked = false;
        int index = 0; // the place, 0 is the top

        int stageLevel() const;
        float progressPercentage() const { return progress - static_cast<float>(stageLevel()); }
    };

    // Places cut into ranges, each a stage of its own. Of each range only some players are known.
    class SingleSegmentedLeaderboard : public SingleLeaderboardAdapter {
    public:
        using Record = ProtoModels::Lead::SegmentedLeaderboard;
        explicit SingleSegmentedLeaderboard(std::shared_ptr<const Record> leaderboard);
        const std::shared_ptr<const Record> leaderboard;

        // A range from its best place to its last.
        struct RangeBoundary {
            int64_t score = 0;
            int index = 0;
            bool isKnown = false;
        };
        struct RankRangeDescriptor {
            RangeBoundary topBoundary, bottomBoundary;
            int rankRangeIndex = 0;

            bool Holds(int place) const {
                return topBoundary.index <= place && place <= bottomBoundary.index;
            }
            float InverseLerpIndexPreferTop(float index) const;
            float InverseLerpScorePreferTop(int64_t score) const;
            int LerpIndex(float t) const;
        };
        // None when the answer does not tell where each range ends.
        const std::optional<std::vector<RankRangeDescriptor>>& rankRangeDescriptorList() const {
            return descriptors;
        }

        std::string name() const override { return leaderboard->name.value_or(""); }
        bool isEmpty() const override;
        std::shared_ptr<const Ranking> player() const override { return leaderboard->player; }
        std::optional<ClientPrize> winnings() const override { return ClientPrize(leaderboard->winnings); }

        int GetRankRangeIndexForPlayer(const std::string& playerId) const; // -1: in none
        bool isCurrentPlayerRanked() const;
        int getCurrentPlayerRankIndex() const; // the place; -1 without an entry

        PlayerRankState getPlayerRankStateByIndex() const;
        // Where so many more coins would bring him. None when that can't be told.
        std::optional<PlayerRankState> getPlayerRankStateByScore(int64_t additionalCoins) const;

        // Stages count from below, ranges from the top.
        int convertFromListIndex2StageLevel(int listIndex) const;
        std::string getStageName(int stageIndex) const;

    private:
        std::optional<std::vector<RankRangeDescriptor>> MakeDescriptors() const;
        PlayerRankState StateIn(const RankRangeDescriptor& range, float fraction, int place) const;

        std::optional<std::vector<RankRangeDescriptor>> descriptors;
    };

    // The best of a challenge that a player made.
    class ServerChallengeLeaderboard : public SingleLeaderboardAdapter {
    public:
        using Entry = ProtoModels::UserChallengeDetails::userchallengeleaderboard;
        using Body = ProtoModels::UserChallengeDetails::UserChallengeBody;
        ServerChallengeLeaderboard(const Body& body, std::string playerId);
        ServerChallengeLeaderboard(const RecordList<Entry>& list, std::string playerId);

        std::vector<std::shared_ptr<Ranking>> rankings;

        std::string name() const override { return name_; }
        bool isEmpty() const override { return rankings.empty(); }
        std::shared_ptr<const Ranking> player() const override;
        static std::shared_ptr<Ranking> CreateRanking(const Entry& entry, int index);

    private:
        std::string name_, playerId;
    };

    explicit LeaderboardsAdapter(const ProtoModels::CombinationLeads& leads);
    explicit LeaderboardsAdapter(const ProtoModels::EventLeads& leads);
    explicit LeaderboardsAdapter(const ProtoModels::Lead& lead);

    static LeaderboardsAdapter CreateTestSegmentedLeaderboard(); // made up, to look at screens

    std::vector<std::shared_ptr<SingleLeaderboardAdapter>> leaderboards;
    int competitionIndex = 0;
    int64_t compEndTimestamp = 0; // seconds from the answer to the end

    SingleLeaderboardAdapter* firstLeaderboard() const {
        return leaderboards.empty() ? nullptr : leaderboards.front().get();
    }
    SingleSegmentedLeaderboard* firstSegmentedLeaderboard() const; // the first one, if it is such
};
