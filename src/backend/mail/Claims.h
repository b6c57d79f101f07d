#pragma once

#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "foundation/requests/ServerRequest.h"
#include "records/models/LegacyRecords.h"

#include <functional>
#include <map>
#include <set>

// Presents that the server was asked for and that it has not answered yet. It gives each only once; when its
// answer is lost on the way, this is how the player still gets what is his. Letters and gifts share the file.
class Claims : public Singleton<Claims> {
public:
    enum class Result { Paid, AlreadyRead, Failed };
    using OnEnd = std::function<void(Result)>;

    // False while a question about it is on its way: there is to be no second one, and its answer is for
    // both. `present` comes back from `Open`, for what the server no longer tells once it is claimed.
    bool Begin(const std::string& id, OnEnd onEnd, const std::string& present = "");
    // Pays when it is to be paid, in the frame that closes the claim.
    void End(const std::string& id, const ServerRequest& request, const std::function<void()>& pay);
    void Drop(const std::string& id); // the player does not want it

    bool IsOnItsWay(const std::string& id) const { return onTheirWay.contains(id); }
    bool IsOpen(const std::string& id) const;
    std::vector<std::string> Open() const;

private:
    struct Question {
        bool wasOpen = false; // an earlier one had no answer
        std::vector<OnEnd> onEnd;
    };
    std::map<std::string, Question> onTheirWay;
    std::set<std::string> paid; // which an old list may still offer
    Kept<ProtoModels::MailMessages> open{"mailClaims.bytes"};
};
