#include "backend/mail/Claims.h"

#include <algorithm>

bool Claims::Begin(const std::string& id) {
    if (std::ranges::any_of(open->messages, [&](const auto& claim) { return claim->action == id; }))
        return true;
    open.Change([&](ProtoModels::MailMessages& record) { record.messages.AddNew().action = id; });
    return false;
}

bool Claims::End(const std::string& id, bool wasOpen, bool wasSent,
                 const ProtoModels::StatusMessage* answer) {
    if (!answer && (wasSent || wasOpen)) return false; // the server may have given it: ask again
    open.Change([&](ProtoModels::MailMessages& record) {
        std::erase_if(record.messages.Elements(), [&](const auto& claim) { return claim->action == id; });
    });
    return answer && (answer->success || (wasOpen && answer->message == "already_read"));
}
