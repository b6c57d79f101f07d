#include "backend/challenges/DownloadedChallenge.h"

#include "base/Log.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "records/RecordTable.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr size_t mostThings = 64; // of a kind, on one table
constexpr float farthest = 3;     // metres from the middle of a table
constexpr float largestNumber = 100'000;

// Every number in it, however deep, is one that can be reckoned with, and no list is endless.
bool IsSound(const RecordTable& table, const void* record) {
    const char* const start = static_cast<const char*>(record);
    return std::ranges::all_of(table.fields, [&](const RecordField& field) {
        const void* const value = start + field.offset;
        if (field.kind == FieldKind::Float && !field.isList) {
            const float number = *static_cast<const float*>(value);
            return std::isfinite(number) && std::fabs(number) <= largestNumber;
        }
        if (field.kind != FieldKind::Record) return true;
        if (!field.isList) {
            const void* const part = field.record->get(value);
            return !part || IsSound(*field.record, part);
        }
        const size_t size = field.record->size(value);
        if (size > mostThings) return false;
        for (size_t i = 0; i < size; i++)
            if (!IsSound(*field.record, field.record->get(field.record->at(value, i)))) return false;
        return true;
    });
}

bool IsOnTable(const BallSetting& ball) {
    return std::fabs(ball.position.x) <= farthest && std::fabs(ball.position.y) <= farthest &&
           std::fabs(ball.position.z) <= farthest && ball.realScale() >= 0.2f && ball.realScale() <= 5;
}

bool IsPlayable(const Challenge& challenge) {
    if (!challenge.cueBall || !IsOnTable(*challenge.cueBall)) return false;
    if (!std::ranges::all_of(challenge.balls, IsOnTable)) return false;
    return std::ranges::all_of(challenge.tableStates, [](const TableState& state) {
        return (!state.cueBall || IsOnTable(*state.cueBall)) && std::ranges::all_of(state.balls, IsOnTable);
    });
}

void ClampChoices(Challenge& challenge) {
    const auto clamp = [](auto& value, auto least, auto most) { value = std::clamp(value, least, most); };
    clamp(challenge.numCueBalls, 1, 99);
    clamp(challenge.tableConfigIndex, 0, 1);
    clamp(challenge.tablePhysicsIndex, 0, 1);
    clamp(challenge.arenaIndex, 0, 99);
    clamp(challenge.controlsIndex, 0, 1);
    clamp(challenge.energyRequired, 0, 100);
    clamp(challenge.rewindCost, 0, 1000);
    clamp(challenge.numRewinds, 0, 99);
    clamp(challenge.ballScale, 0.5f, 2.0f);
    clamp(challenge.timeoutSeconds, 5.0f, 3600.0f);
    clamp(challenge.totalChallengeTimeInSeconds, 10.0f, 36'000.0f);
    const int lastBall = std::max(0, static_cast<int>(challenge.balls.size()) - 1);
    clamp(challenge.firstAimBallIndex, 0, lastBall);
    clamp(challenge.firstSelectedBallIndex, 0, lastBall);
}

} // namespace

std::shared_ptr<Challenge> ReadDownloaded(const ProtoModels::Snooker::Challenge* record) {
    if (!record) return nullptr;
    std::shared_ptr<Challenge> challenge;
    try {
        if (IsSound(ProtoModels::Snooker::Challenge::recordTable, record))
            challenge = SnookerProtoConverter::ToGame<Challenge>(record);
    } catch (const SnookerProtoConverter::CantConvertException&) {
    }
    if (!challenge || !IsPlayable(*challenge)) {
        Log::Warning("A downloaded challenge can't be played");
        return nullptr;
    }
    ClampChoices(*challenge);
    return challenge;
}
