/*
 * Wraps the server's different answers in adapters with one interface, and turns prizes into
 * amounts that a wallet can take. The constructors choose an adapter by the kind of record;
 * challenge entries are instead copied into new Ranking records, so that screens read them like
 * the others. Prize amounts are added up once, when a ClientPrize is made, and Pay uses those
 * sums.
 */
#include "social/LeaderboardsAdapter.h"

#include "engine/text/Numbers.h"
#include "profile/WalletManager.h"

#include <algorithm>
#include <cmath>

namespace {

// Of texts like "coins=5,tokens=3"; a value that is no number counts as 0.
int RewardNamed(const std::string& name, const std::string& rewards) {
    for (size_t from = 0; from < rewards.size();) {
        // Without a further comma the piece runs to the end of the text, and from then passes the
        // size, which ends the loop. Asked for tokens in "coins=5,tokens=3", the first piece ends
        // at 7 and the second, from 8, gives 3.
        const size_t comma = std::min(rewards.find(',', from), rewards.size());
        const std::string piece = rewards.substr(from, comma - from);
        const size_t equals = piece.find('=');
        // A piece needs exactly one equals sign, so "coins=5=6" is passed over. The first piece
        // that fits decides; later ones of the same name are not added.
        if (equals != std::string::npos && piece.find('=', equals + 1) == std::string::npos &&
            piece.substr(0, equals) == name)
            return Text::ToInt(piece.substr(equals + 1)).value_or(0);
        from = comma + 1;
    }
    return 0;
}

template<class Leads> void AddBoth(LeaderboardsAdapter& adapter, const Leads& leads) {
    // Segmented ones go first because firstSegmentedLeaderboard looks at the front alone.
    for (const auto& leaderboard : leads.segmentedLeaderboards)
        adapter.leaderboards.push_back(
            std::make_shared<LeaderboardsAdapter::SingleSegmentedLeaderboard>(leaderboard));
    for (const auto& leaderboard : leads.nonSegmentedLeaderboards)
        adapter.leaderboards.push_back(
            std::make_shared<LeaderboardsAdapter::SingleNonSegmentedLeaderboard>(leaderboard));
}

} // namespace

LeaderboardsAdapter::LeaderboardsAdapter(const ProtoModels::CombinationLeads& leads)
    : competitionIndex(leads.competitionIndex), compEndTimestamp(leads.compEndTimestamp) {
    AddBoth(*this, leads);
}

// Event answers set neither index nor end time here; both stay 0.
LeaderboardsAdapter::LeaderboardsAdapter(const ProtoModels::EventLeads& leads) { AddBoth(*this, leads); }

LeaderboardsAdapter::LeaderboardsAdapter(const ProtoModels::Lead& lead)
    : competitionIndex(lead.competitionIndex), compEndTimestamp(lead.compEndTimestamp) {
    for (const auto& leaderboard : lead.leaderboards)
        leaderboards.push_back(std::make_shared<SingleNonSegmentedLeaderboard>(leaderboard));
}

LeaderboardsAdapter::SingleSegmentedLeaderboard* LeaderboardsAdapter::firstSegmentedLeaderboard() const {
    // An empty list gives null, and dynamic_cast passes null through.
    return dynamic_cast<SingleSegmentedLeaderboard*>(firstLeaderboard());
}

LeaderboardsAdapter::ClientPrize::ClientPrize(std::shared_ptr<const Prize> from) : prize(std::move(from)) {
    if (!prize) return;
    const std::string rewards = prize->rewards.value_or("");
    // Both sources count: 10 in prize_coins and "coins=5" in the text make 15. Tokens come from
    // the text alone.
    coins = prize->prize_coins + RewardNamed("coins", rewards);
    cash = prize->prize_cash + RewardNamed("korudollars", rewards);
    tokens = RewardNamed("tokens", rewards);
}

void LeaderboardsAdapter::ClientPrize::Pay(WalletManager& wallet) const {
    // A negative sum is paid as 0, so a prize can't take anything from the wallet. Tokens are paid
    // as diamonds.
    wallet.AddCurrency(CurrencyType::coins, std::max(0, coins));
    wallet.AddCurrency(CurrencyType::korudollars, std::max(0, cash));
    wallet.AddCurrency(CurrencyType::diamonds, std::max(0, tokens));
}

std::vector<LeaderboardsAdapter::ClientPrize>
LeaderboardsAdapter::SingleNonSegmentedLeaderboard::prizes() const {
    return {leaderboard->prizes.begin(), leaderboard->prizes.end()};
}

int LeaderboardsAdapter::PlayerRankState::stageLevel() const {
    // Floor, not a plain cast, which would turn -0.5 into stage 0.
    return static_cast<int>(std::floor(progress));
}

LeaderboardsAdapter::ServerChallengeLeaderboard::ServerChallengeLeaderboard(const Body& body,
                                                                            std::string playerId)
    : ServerChallengeLeaderboard(body.leaderboards, std::move(playerId)) {
    name_ = body.name.value_or("");
}

LeaderboardsAdapter::ServerChallengeLeaderboard::ServerChallengeLeaderboard(const RecordList<Entry>& list,
                                                                            std::string playerId)
    : playerId(std::move(playerId)) {
    // The place is the count of entries before this one: the server's order decides, and scores
    // are not compared.
    for (const auto& entry : list)
        rankings.push_back(CreateRanking(*entry, static_cast<int>(rankings.size())));
}

std::shared_ptr<const LeaderboardsAdapter::Ranking>
LeaderboardsAdapter::ServerChallengeLeaderboard::player() const {
    const auto found = std::ranges::find_if(
        rankings, [&](const auto& ranking) { return ranking->playerId.value_or("") == playerId; });
    return found == rankings.end() ? nullptr : *found;
}

std::shared_ptr<LeaderboardsAdapter::Ranking>
LeaderboardsAdapter::ServerChallengeLeaderboard::CreateRanking(const Entry& entry, int index) {
    const auto ranking = std::make_shared<Ranking>();
    ranking->leaderboardIndex = index;
    ranking->playerId = entry.player_id;
    ranking->scoreComposit = Text::Number(entry.score);
    ranking->replayLikes.reset(); // these runs can't be liked
    // Without player info an entry still has its place, id and scoreComposit; the fields below
    // keep their defaults.
    if (!entry.playerinfo) return ranking;
    ranking->country = entry.playerinfo->player_flag;
    ranking->imageUrl = entry.playerinfo->imageUrl;
    ranking->name = entry.playerinfo->player_name;
    ranking->replayId = entry.replayFile;
    ranking->score = std::to_string(entry.playerinfo->score1);
    ranking->score2 = Text::Number(entry.playerinfo->score2);
    return ranking;
}
