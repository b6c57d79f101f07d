#pragma once

#include "foundation/records/Kept.h"
#include "records/models/LegacyRecords.h"
#include "records/models/server/ServerMessages.h"

// Presents that the server was asked for and that it has not answered yet. It gives each only once; when its
// answer is lost on the way, this is how the player still gets what is his.
class Claims {
public:
    // True when an earlier question about it has had no answer.
    bool Begin(const std::string& id);
    // Whether it is to be paid now. Pay in the same frame.
    bool End(const std::string& id, bool wasOpen, bool wasSent, const ProtoModels::StatusMessage* answer);

private:
    Kept<ProtoModels::MailMessages> open{"mailClaims.bytes"};
};
