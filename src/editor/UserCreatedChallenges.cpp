#include "editor/UserCreatedChallenges.h"

#include "base/Log.h"
#include "editor/UserChallenge.h"
#include "foundation/localisation/L10NString.h"
#include "foundation/records/SnookerProtoConverter.h"

#include <algorithm>

UserCreatedChallenges::UserCreatedChallenges() {
    Wrap();
    changing = localStages.onChange.Subscribe([this] { Wrap(); });
}

// One that this version can't read stays in the file, untouched.
void UserCreatedChallenges::Wrap() {
    std::vector<std::shared_ptr<UserChallenge>> wrapped;
    for (const auto& record : localStages->localStages) {
        const auto known =
            std::ranges::find(challenges, record.get(), [](const auto& one) { return &one->Data(); });
        try {
            wrapped.push_back(known != challenges.end() ? *known : std::make_shared<UserChallenge>(record));
        } catch (const SnookerProtoConverter::CantConvertException&) {
            Log::Error("A stage of the player's was made with a later version: " +
                       record->stageName.value_or(""));
        }
    }
    challenges = std::move(wrapped);
}

// The first number that is free.
std::shared_ptr<UserChallenge> UserCreatedChallenges::AddNew(const ChallengeRoomsDB::Room& room) {
    std::string name;
    const auto isTaken = [&] {
        return std::ranges::any_of(localStages->localStages,
                                   [&](const auto& record) { return record->stageName == name; });
    };
    for (int number = 1; name.empty() || isTaken(); number++)
        name = Loc::Format("My stage {0}", number).ToString();
    return AddNew(UserChallenge::NewRecord(name, room));
}

std::shared_ptr<UserChallenge>
UserCreatedChallenges::AddNew(std::shared_ptr<ProtoModels::Snooker::LocalStages::LocalStage> stage) {
    localStages.Change([&](auto& all) { all.localStages.Add(std::move(stage)); });
    return challenges.back();
}

void UserCreatedChallenges::Delete(const UserChallenge& challenge) {
    const auto* gone = &challenge.Data();
    localStages.Change([&](auto& all) {
        std::erase_if(all.localStages.Elements(), [&](const auto& record) { return record.get() == gone; });
    });
}
