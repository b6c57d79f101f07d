/*
 * Checks how analytics records are queued, sent in batches, kept on disk and written as JSON. A
 * collector takes the place of the network: it stores each batch and the callback for its answer,
 * so the test decides when and how the server replies. Consume passes time to the queue, and
 * destroying the queue saves what has not been confirmed.
 */
#include "foundation/analytics/RecordQueue.h"
#include "engine/TestGame.h"
#include "records/KoruFileIO.h"

#include <gtest/gtest.h>

namespace {

struct Collector : RecordStream {
    // References to the fixture's members, so batches and the pending answer outlast the queue
    // that owns this stream.
    std::vector<std::vector<std::string>>& batches;
    std::function<void(int)>& answer;
    Collector(std::vector<std::vector<std::string>>& batches, std::function<void(int)>& answer)
        : batches(batches), answer(answer) {}
    void PutBatch(const std::vector<std::string>& records, std::function<void(int)> onAnswer) override {
        batches.push_back(records);
        answer = std::move(onAnswer);
    }
};

struct Records : testing::Test {
    TestGame game;
    std::vector<std::vector<std::string>> batches;
    std::function<void(int)> answer;
    // Declared after batches and answer, which Start hands on by reference.
    std::unique_ptr<RecordQueue> queue = Start();

    std::unique_ptr<RecordQueue> Start() {
        return std::make_unique<RecordQueue>(std::make_unique<Collector>(batches, answer));
    }
    void Record(int count) {
        for (int i = 0; i < count; i++)
            queue->RecordEvent(CustomEvent("shot"));
    }
};

TEST_F(Records, GoInBatchesAndStayUntilTheyHaveArrived) {
    Record(9);
    // Nine records and four seconds are not enough for a batch; the tenth record sets it off.
    queue->Consume(4);
    EXPECT_TRUE(batches.empty());
    Record(1);
    queue->Consume(0.01f);
    ASSERT_EQ(batches.size(), 1u);
    EXPECT_EQ(batches[0].size(), 10u);

    // The game ends before the answer.
    queue.reset();
    // The queue is already gone, so this late answer must have no effect: the next queue loads the
    // same ten records and sends them again.
    answer(200);
    queue = Start();
    queue->Consume(6);
    ASSERT_EQ(batches.size(), 2u);
    EXPECT_EQ(batches[1], batches[0]);
    answer(500); // back to where they stood
    Record(240);
    queue->Consume(0.01f);
    // The first hundred of 250 records are on their way. After 31 s without an answer they go back
    // to the queue, so the batches below are 100, 100 and 50 and nothing is lost.
    queue->Consume(31); // nobody answers
    for (const size_t size : {100u, 100u, 50u}) {
        queue->Consume(0.01f);
        EXPECT_EQ(batches.back().size(), size);
        answer(200);
    }
    Record(1005);
    queue->Consume(0);
    queue = nullptr;
    const auto kept = ProtoIO::LoadFromFile<ProtoModels::EventLog>("analytics.bytes");
    // 1005 records went in and 905 are kept, so a long backlog does not survive whole.
    EXPECT_EQ(kept->events.size(), 905u);
}

TEST_F(Records, AreOneLineOfJson) {
    CustomEvent event;
    // Removes what a new event already carries, so the JSON starts out empty.
    event.attributeDictionary.clear();
    EXPECT_EQ(event.SerializeToJSON(), "{}");
    // An empty value is left out of the JSON, while adding a metric again replaces its value: x
    // ends as 13.
    event.AddAttribute("a", "");
    event.AddAttribute("who", "\"Ann\"\n");
    event.AddMetric("x", 12);
    event.AddMetric("y", 0.5);
    event.AddMetric("x", 13);
    EXPECT_EQ(event.SerializeToJSON(), R"({"attributes":{"who":"\"Ann\"\n"},"metrics":{"x":13,"y":0.5}})");

    const Log::Capture log;
    MonetizationEvent purchase({.ItemPrice = 2, .ProductId = "cash"});
    // Keeps the last five attributes; there must be at least that many. Only ProductId among them
    // has a value, so it alone is written, and the missing Currency is logged.
    purchase.attributeDictionary.erase(purchase.attributeDictionary.begin(),
                                       purchase.attributeDictionary.end() - 5);
    EXPECT_EQ(purchase.SerializeToJSON(), R"({"attributes":{"ProductId":"cash"},"metrics":{"ItemPrice":2}})");
    EXPECT_TRUE(log.Contains("attribute key is null Currency"));
}

} // namespace
