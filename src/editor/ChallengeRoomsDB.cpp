#include "editor/ChallengeRoomsDB.h"

#include <algorithm>

DESCRIBED(ChallengeRoomsDB)

const ChallengeRoomsDB::DifficultyDescriptor* ChallengeRoomsDB::GetDifficultyForRating(int rating) const {
    if (difficultyDescriptors.empty()) return nullptr;
    const auto found = std::ranges::find(difficultyDescriptors, rating, &DifficultyDescriptor::rating);
    return found == difficultyDescriptors.end() ? &difficultyDescriptors.back() : &*found;
}
