#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/LegacyRecords.h"
#include "records/models/career/Lead.h"
#include "records/models/match/Positions.h"
#include "records/models/server/ServerMessages.h"

// The weekly competition. `sR` is the player's displayed rating, `country` the name of his country in lower
// case.

// What the lists of players and of prizes ask alike.
struct LeaderboardQuestion {
    int sR;
    std::string country;
    std::string distAroundPlayer = "true", leadTotalEntries = "true";
    int topEntries = 5;
};

class LeaderboardsRequest : public ProtoRequestPid<ProtoModels::Lead>, public LeaderboardQuestion {
public:
    LeaderboardsRequest(int sR, std::string country) : LeaderboardQuestion{sR, std::move(country)} {}
    int comp = -1, e = 10; // sent from 0 on
    std::string GetUrl() override;
};

class SegmentedLeaderboardsRequest : public ProtoRequestPid<ProtoModels::CombinationLeads>,
                                     public LeaderboardQuestion {
public:
    SegmentedLeaderboardsRequest(int sR, std::string country) : LeaderboardQuestion{sR, std::move(country)} {}
    int comp = -1, e = 10;
    std::string GetUrl() override;
};

// What a match was worth. Needs player id and nonce.
class UpdateRequest : public ProtoRequestPid<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    UpdateRequest(int sR, std::string name, std::string country)
        : sR(sR), n(std::move(name)), c(std::move(country)) {}
    const int sR;
    const std::string n, c;
    int rank2 = 0;
    std::string room, nonce;

    void SetScore(int coins) { s = coins; }
    void SetImageUrl(std::string url) { imageUrl = std::move(url); }
    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;

private:
    int s = 0;
    std::string imageUrl;
};

class GetPrizesRequest : public ProtoRequestPid<ProtoModels::Lead>, public LeaderboardQuestion {
public:
    GetPrizesRequest(int sR, std::string country) : LeaderboardQuestion{sR, std::move(country)} {}
    std::string GetUrl() override;
};

class GetPrizesRequestCombinationLead : public ProtoRequestPid<ProtoModels::CombinationLeads>,
                                        public LeaderboardQuestion {
public:
    GetPrizesRequestCombinationLead(int sR, std::string country)
        : LeaderboardQuestion{sR, std::move(country)} {}
    std::string GetUrl() override;
};

// From then on the server forgets the prizes: they are on this device.
class AckPrizesRequest : public ProtoRequestPid<ProtoModels::StatusMessage> {
public:
    std::string GetUrl() override;
};

// Which competition runs, and until when.
class ActiveCompetitionRequest : public ProtoRequest<ProtoModels::CompetitionMessage> {
public:
    Ticks endTime = 0; // local
    TimeSpan timeSpanTillEndOfCompetition() const;

    std::string GetUrl() override;
    void ParseResponse(const Bytes& bytes) override;
    // The answer counts from now, so it is kept with the time that it meant, as long as that lasts.
    bool TryGetFromCache() override;
    void CacheResults(const HttpTransfer& query) override;
};

// Where other players stand.
class GetPlayerPositionsRequest : public ProtoRequestPid<ProtoModels::PlayerPositions> {
public:
    void AddData(const ProtoModels::PlayerPositions& players) { data = ProtoIO::SerializeToByte64(players); }
    std::string GetUrl() override;
    HttpQuery CreateQuery() override { return HttpQuery::PostText(GetUrl(), data); }

private:
    std::string data; // Base64
};

// Asks for the places of all players whose numbers lie in a range.
struct PlayerPositionRequestTest {
    static void Send(int startPid, int endPid, std::function<void(GetPlayerPositionsRequest&)> onComplete);
};

// Settings that the server has for this player, by name.
class AppDataPositionsRequest : public ProtoRequestPid<ProtoModels::Positions> {
public:
    explicit AppDataPositionsRequest(std::vector<std::string> names) : positionNames(std::move(names)) {}
    const std::vector<std::string> positionNames;
    std::string GetUrl() override;
};
