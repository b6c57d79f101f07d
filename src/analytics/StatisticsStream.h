#pragma once

#include "foundation/analytics/RecordQueue.h"

#include <memory>
#include <string>

class HttpTransfer;

// Posts batches to an address as JSON: the stream's name and each record in Base64. The variable
// POOL_STATISTICS_KEY holds the key, if the collector wants one; it goes nowhere but there, and not at all
// where others could read it on its way.
class StatisticsStream : public RecordStream {
public:
    StatisticsStream(std::string address, std::string name)
        : address(std::move(address)), name(std::move(name)) {}

    void PutBatch(const std::vector<std::string>& records, std::function<void(int status)> onAnswer) override;
    void Update() override;

private:
    const std::string address, name;
    std::shared_ptr<HttpTransfer> transfer;
    std::function<void(int)> onDone;
};
