/*
 * Declares the online event requests and the data each carries until its address is built. Callers
 * fill in the event and the score or recording, while kinds that derive from NonceSetRequest get
 * their nonce through SetNonce just before they are sent. GetUrl then puts the fields together, so
 * changes made after it no longer reach the server.
 */
#pragma once

#include "foundation/requests/ServerRequest.h"
#include "records/models/career/Lead.h"
#include "records/models/match/RecMatch.h"
#include "records/models/server/OnlineEvent.h"
#include "records/models/server/ServerMessages.h"

// Online events: a challenge that everybody may play while it runs.

class OnlineEventsRequest : public ProtoRequest<ProtoModels::OnlineEventsList> {
public:
    bool showUnpublished = false, includeOld = false;
    std::string GetUrl() override;
};

class EventLeadRequest : public ProtoRequestPid<ProtoModels::EventLeads> {
public:
    explicit EventLeadRequest(std::string eventId) : eventId(std::move(eventId)) {}
    // Fixed for the life of the request: another event needs another object.
    const std::string eventId;
    std::string GetUrl() override;
};

// Who reports a score, and which.
class ReportedScore {
public:
    ReportedScore(int rank, std::string name, std::string countryFlag)
        : rank(rank), name(std::move(name)), countryFlag(std::move(countryFlag)) {}
    const int rank;
    const std::string name, countryFlag;

    // Sets both values together. Until it is called, a report carries 0 for each.
    void SetScore(int points, double seconds) {
        s = points;
        s2 = seconds;
    }
    void SetImageUrl(std::string url) { imageUrl = std::move(url); }
    int score1() const { return s; }
    double score2() const { return s2; }

protected:
    int s = 0;
    double s2 = 0;
    std::string imageUrl;
};

// Needs player id and nonce.
class EventScoreUpdateRequest : public ProtoRequestPid<ProtoModels::UpdateLeadResponse>,
                                public NonceSetRequest,
                                public ReportedScore {
public:
    using ReportedScore::ReportedScore;
    // The inherited constructor takes only rank, name and flag, so `eventId` starts empty and the
    // caller has to assign it before sending.
    std::string eventId, nonce;

    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;
};

// The recording of a run that placed. Needs player id and nonce.
class UploadLeadDataRequest : public ProtoRequestPid<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    // `eventId` and `dataId` are the caller's to assign; `nonce` arrives through SetNonce.
    std::string eventId, dataId, nonce;

    void AddData(const ProtoModels::Snooker::RecMatch& recording) {
        // Turned into text at once: later changes to the recording are not uploaded, and a second
        // call replaces the first.
        data = ProtoIO::SerializeToByte64(recording);
    }
    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;
    // The recording travels as the body, which makes this a POST. GetUrl reads the same `data`, so
    // address and body belong to one recording.
    HttpQuery CreateQuery() override { return HttpQuery::PostText(GetUrl(), data); }

private:
    std::string data; // Base64
};

// `playerId` is whose replay is liked. Needs a nonce.
class LikeReplayRequest : public ProtoRequest<ProtoModels::StatusMessage>, public NonceSetRequest {
public:
    LikeReplayRequest(std::string eventId, std::string playerId)
        : eventId(std::move(eventId)), playerId(std::move(playerId)) {}
    const std::string eventId, playerId;
    std::string nonce;

    void SetNonce(const std::string& value) override { nonce = value; }
    std::string GetUrl() override;
};

// The recording that somebody left with his score.
class LeaderboardDataRequest : public ProtoBase64DataRequest<ProtoModels::Snooker::RecMatch> {
public:
    using ProtoBase64DataRequest::ProtoBase64DataRequest;
    // `replayId` may be a full address or just a name; with a full one `eventId` plays no part.
    LeaderboardDataRequest(const std::string& eventId, const std::string& replayId);
};
