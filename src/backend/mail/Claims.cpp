#include "backend/mail/Claims.h"

#include "records/models/server/ServerMessages.h"

#include <algorithm>

bool Claims::IsOpen(const std::string& id) const {
    return std::ranges::any_of(open->messages, [&](const auto& claim) { return claim->action == id; });
}

std::vector<std::string> Claims::Open() const {
    std::vector<std::string> presents;
    for (const auto& claim : open->messages)
        if (claim->text && !claim->text->empty()) presents.push_back(*claim->text);
    return presents;
}

bool Claims::Begin(const std::string& id, OnEnd onEnd, const std::string& present) {
    const auto [question, isFirst] = onTheirWay.try_emplace(id, Question{.wasOpen = IsOpen(id)});
    question->second.onEnd.push_back(std::move(onEnd));
    if (isFirst && !question->second.wasOpen)
        open.Change([&](ProtoModels::MailMessages& record) {
            auto& claim = record.messages.AddNew();
            claim.action = id;
            claim.text = present;
        });
    return isFirst;
}

void Claims::End(const std::string& id, const ServerRequest& request, const std::function<void()>& pay) {
    const Question question = std::move(onTheirWay[id]);
    onTheirWay.erase(id);
    const auto answer = request.GetResponse<ProtoModels::StatusMessage>();
    // Without an answer the server may have given it, and it stays open.
    if (answer || !(request.wasSent || question.wasOpen)) Drop(id);
    const bool isPaid = answer &&
                        (answer->success || (question.wasOpen && answer->message == "already_read")) &&
                        paid.insert(id).second;
    if (isPaid) pay();
    for (const OnEnd& onEnd : question.onEnd)
        if (onEnd) onEnd(isPaid ? Result::Paid : answer ? Result::AlreadyRead : Result::Failed);
}

void Claims::Drop(const std::string& id) {
    if (!IsOpen(id)) return;
    open.Change([&](ProtoModels::MailMessages& record) {
        std::erase_if(record.messages.Elements(), [&](const auto& claim) { return claim->action == id; });
    });
}
