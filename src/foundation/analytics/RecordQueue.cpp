#include "foundation/analytics/RecordQueue.h"

#include "engine/core/GameClock.h"
#include "foundation/core/KoruSupportMenu.h"

#include <algorithm>

namespace {

std::string InAscii(std::string text) {
    // One question mark for each letter, whatever bytes it has.
    std::erase_if(text, [](char c) { return (static_cast<uint8_t>(c) & 0xC0) == 0x80; });
    std::ranges::replace_if(
        text, [](char c) { return static_cast<uint8_t>(c) > 127; }, '?');
    return text;
}

} // namespace

void RecordQueue::RecordEvent(const CustomEvent& event) {
    log.Change([&](ProtoModels::EventLog& changed) {
        auto& record = changed.events.AddNew();
        record.time = GameClock::Current().UtcNow();
        record.dataJSON = event.SerializeToJSON();
    });
}

void RecordQueue::SetSessionNum(int count) {
    log.Change([=](ProtoModels::EventLog& changed) { changed.sessionNum = count; });
}

void RecordQueue::Consume(float seconds) {
    stream->Update();
    timer += seconds;
    if (inFlight > 0) {
        if (timer > timeout) OnAnswer(0);
        return;
    }
    MaintainStack();
    const size_t waiting = log->events.size();
    if (waiting == 0 || (timer < timeInterval && waiting < maxBeforeSend)) return;
    if (!KoruSupportMenu::instance()->isNetworkConnected()) return;
    timer = 0;
    ConsumeRows(std::min(waiting, maxPerBatch));
}

void RecordQueue::MaintainStack() {
    const size_t waiting = log->events.size();
    if (waiting <= maxRecordsLocalStack) return;
    const auto tooOld = static_cast<ptrdiff_t>(std::min(trashPercentage, 1.0f) * static_cast<float>(waiting));
    log.Change([=](ProtoModels::EventLog& changed) {
        auto& events = changed.events.Elements();
        events.erase(events.begin(), events.begin() + tooOld);
    });
}

void RecordQueue::ConsumeRows(size_t count) {
    std::vector<std::string> records;
    for (size_t i = 0; i < count; i++)
        if (log->events[i] && log->events[i]->dataJSON) records.push_back(InAscii(*log->events[i]->dataJSON));
    inFlight = count;
    stream->PutBatch(records, [this, sent = ++batch, lives = std::weak_ptr(life)](int status) {
        if (!lives.expired() && sent == batch && inFlight > 0) OnAnswer(status);
    });
}

// What did not arrive stands where it stood.
void RecordQueue::OnAnswer(int status) {
    const auto arrived = static_cast<ptrdiff_t>(status == 200 ? inFlight : 0);
    inFlight = 0;
    if (arrived > 0)
        log.Change([=](ProtoModels::EventLog& changed) {
            auto& events = changed.events.Elements();
            events.erase(events.begin(), events.begin() + arrived);
        });
}
