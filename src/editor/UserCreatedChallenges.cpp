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

bool UserCreatedChallenges::IsKept(const Record& stage) const {
    return std::ranges::count(localStages->localStages, &stage, &std::shared_ptr<Record>::get) > 0;
}

// One that this version can't read stays in the file, untouched. When the files of another device have taken
// the place of these, whoever lays or shows a stage goes on with the one of the same name.
void UserCreatedChallenges::Wrap() {
    std::vector<std::shared_ptr<UserChallenge>> wrapped, left = std::move(challenges);
    const auto take = [&left](const auto& isIt) {
        const auto found = std::ranges::find_if(left, isIt);
        if (found == left.end()) return std::shared_ptr<UserChallenge>();
        const auto taken = *found;
        left.erase(found);
        return taken;
    };
    for (const auto& record : localStages->localStages) {
        try {
            auto stage = take([&](const auto& one) { return &one->Data() == record.get(); });
            if (!stage && (stage = take([&](const auto& one) {
                               return one->Data().stageName == record->stageName && !IsKept(one->Data());
                           })))
                stage->Take(record);
            if (!stage) stage = std::make_shared<UserChallenge>(record);
            wrapped.push_back(stage);
        } catch (const SnookerProtoConverter::CantConvertException&) {
            Log::Error("A stage of the player's was made with a later version: " +
                       record->stageName.value_or(""));
        }
    }
    challenges = std::move(wrapped);
    std::ranges::move(left, std::back_inserter(displaced));
}

void UserCreatedChallenges::Change(const std::shared_ptr<Record>& stage,
                                   const std::function<void(Record&)>& edit) {
    const auto back = std::ranges::find(displaced, stage.get(), [](const auto& one) { return &one->Data(); });
    const bool isBack = back != displaced.end();
    if (isBack) {
        challenges.push_back(*back);
        displaced.erase(back);
    }
    localStages.Change([&](auto& all) {
        if (isBack) all.localStages.Add(stage);
        edit(*stage);
    });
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

std::shared_ptr<UserChallenge> UserCreatedChallenges::AddNew(std::shared_ptr<Record> stage) {
    localStages.Change([&](auto& all) { all.localStages.Add(std::move(stage)); });
    return challenges.back();
}

void UserCreatedChallenges::Delete(const UserChallenge& challenge) {
    const auto* gone = &challenge.Data();
    std::erase_if(challenges, [&](const auto& one) { return one.get() == &challenge; });
    localStages.Change([&](auto& all) {
        std::erase_if(all.localStages.Elements(), [&](const auto& record) { return record.get() == gone; });
    });
}
