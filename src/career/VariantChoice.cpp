/*
 * Draws variants and options by weights that are kept in a local file and can be renewed over the
 * network. The constructor loads the file; Refresh may start one request, Update waits for it
 * without blocking, and Take adopts a newer version and writes the file. Without usable weights
 * each choice is equally likely.
 */
#include "career/VariantChoice.h"

#include "base/Random.h"
#include "engine/core/GameClock.h"
#include "engine/data/JsonRecord.h"
#include "records/KoruFileIO.h"

#include <algorithm>
#include <utility>

namespace {

constexpr const char* choiceFile = "aco.conf";

// Those that are missing count 1.
int DrawBy(const std::vector<float>* weights, int count) {
    const auto weight = [&](int i) {
        const auto at = static_cast<size_t>(i);
        return weights && at < weights->size() ? std::max(0.0f, (*weights)[at]) : 1.0f;
    };
    float total = 0;
    for (int i = 0; i < count; i++)
        total += weight(i);
    if (!(total > 0)) return Chance::Play().Range(0, count);
    float left = Chance::Play().Range(0.0f, total);
    int last = 0;
    for (int i = 0; i < count; i++) {
        if (weight(i) <= 0) continue;
        last = i;
        left -= weight(i);
        if (left < 0) break;
    }
    // Reached without a break when rounding leaves a rest; `last` is then still an entry with some
    // weight.
    return last;
}

template<class T> const T* At(const std::vector<T>& list, int index) {
    return index >= 0 && static_cast<size_t>(index) < list.size() ? &list[static_cast<size_t>(index)]
                                                                  : nullptr;
}

} // namespace

VariantChoice::VariantChoice() {
    // Read into a separate record, so that a file which fails halfway leaves the defaults
    // untouched.
    if (const auto stored = KoruFileIO::instance().ReadText(choiceFile))
        if (VariantWeights known; ReadRecord(*stored, known)) weights = std::move(known);
}

int VariantChoice::DrawVariant(int level, int count) const {
    const auto* known = At(weights.levels, level);
    return DrawBy(known ? &known->variants : nullptr, count);
}

int VariantChoice::DrawOption(int level, int set, int count) const {
    const auto* known = At(weights.levels, level);
    const auto* options = known ? At(known->options, set) : nullptr;
    return DrawBy(options ? &options->weights : nullptr, count);
}

void VariantChoice::Refresh(const std::string& address) {
    const auto& network = *HttpTransport::current;
    // The exchange stands last, so a call without network or with an unfit address does not use up
    // the one attempt.
    if (!network || !address.starts_with("https://") || std::exchange(hasAsked, true)) return;
    const Ticks since = GameClock::Current().UtcNow() - KoruFileIO::instance().LastWriteTimeUTC(choiceFile);
    // A file time in the future gives a negative age, and then it asks as well.
    if (since >= 0 && since < 24 * 3600 * ticksPerSecond) return;
    request = network->Begin(HttpQuery::Get(address));
}

void VariantChoice::Update() {
    if (!request || !request->isDone) return;
    const auto answer = std::exchange(request, nullptr);
    if (answer->error.empty()) Take(answer->Text());
}

void VariantChoice::Take(const std::string& json) {
    VariantWeights sent;
    if (!ReadRecord(json, sent)) return;
    if (sent.version > weights.version) weights = std::move(sent);
    KoruFileIO::instance().Write(choiceFile, RecordToJson(weights)); // also says when it was asked
}
