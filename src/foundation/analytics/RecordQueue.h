#pragma once

#include "foundation/analytics/CustomEvent.h"
#include "foundation/records/Kept.h"
#include "records/models/server/EventLog.h"

#include <functional>
#include <memory>

// Takes batches of records to whoever collects them. What a game ships says to whom; without one nothing is
// collected at all.
class RecordStream {
public:
    virtual ~RecordStream() = default;
    // Each record by itself, in ASCII. Answers in a later frame with the status, 0 when nobody answered.
    virtual void PutBatch(const std::vector<std::string>& records,
                          std::function<void(int status)> onAnswer) = 0;
    virtual void Update() {} // once per frame
};

// Records wait in "analytics.bytes" until a batch of them has arrived: neither a lost connection nor the end
// of the game loses one. Of too many the oldest go.
class RecordQueue {
public:
    explicit RecordQueue(std::unique_ptr<RecordStream> stream) : stream(std::move(stream)) {}

    float timeInterval = 5;    // the longest wait before a batch is sent
    size_t maxBeforeSend = 10; // so many are sent at once
    size_t maxPerBatch = 100;
    size_t maxRecordsLocalStack = 1000;
    float trashPercentage = 0.1f;
    float timeout = 30;

    void RecordEvent(const CustomEvent& event);
    void Consume(float seconds); // once per frame

    int SessionNum() const { return log->sessionNum; }
    void SetSessionNum(int count);

private:
    void MaintainStack();
    void ConsumeRows(size_t count);
    void OnAnswer(int status);

    const std::unique_ptr<RecordStream> stream;
    Kept<ProtoModels::EventLog> log{"analytics.bytes"};
    size_t inFlight = 0; // the first ones of the log
    int batch = 0;       // an answer to an earlier one comes too late
    float timer = 0;
    const std::shared_ptr<bool> life = std::make_shared<bool>();
};
