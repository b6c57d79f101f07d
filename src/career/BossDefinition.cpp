#include "career/BossDefinition.h"

#include "career/CityDefinition.h"
#include "career/PlayerCareerStages.h"
#include "profile/KoruPlayerSettings.h"
#include "records/FindOrMake.h"

#include <algorithm>

namespace {

const BossDefinition::Message* NearestMessage(const std::vector<BossDefinition::Message>& messages,
                                              int index) {
    const int last = static_cast<int>(messages.size()) - 1;
    return messages.empty() ? nullptr : &messages[static_cast<size_t>(std::clamp(index, 0, last))];
}

} // namespace

bool BossDefinition::ShotCommentator::IsTriggered(const ShotClassifierParameters& shot,
                                                  const HitInfo::Events* reached) const {
    const auto classifier = ShotClassifierFactory::Create(classifierType);
    if (!classifier) return false;
    if (!reached) return classifier->IsClassified(shot).isClassified;
    return std::ranges::any_of(*reached, [&](const CollisionEvent* event) {
        return classifier->IsClassifiedSpecificBall(*event, shot);
    });
}

const BossDefinition::ShotCommentator::Message* BossDefinition::ShotCommentator::GetMessage() {
    return said < messages.size() ? &messages[said++] : nullptr;
}

std::vector<BossDefinition::ShotCommentator*> BossDefinition::rankSortedCommentators() {
    std::vector<ShotCommentator*> sorted;
    for (ShotCommentator& each : shotCommentators)
        sorted.push_back(&each);
    std::ranges::stable_sort(sorted, {}, &ShotCommentator::rank);
    return sorted;
}

StageDefinition* BossDefinition::Challenge::stageDefinition() const {
    return PlayerCareerStages::instance()->GetStage(stageId);
}

const ProtoModels::CitiesData::CityPlayerData& BossDefinition::model() const {
    using Player = ProtoModels::CitiesData::CityPlayerData;
    KoruPlayerSettings& settings = *KoruPlayerSettings::instance();
    return settings.model.Complete(settings.GetOrCreateCityData(city->name), [this](auto& data) -> Player& {
        return FindOrMake(data.playersData, &Player::id, id, [] {});
    });
}

const ProtoModels::CareerProgressDAO::BossMatch& BossDefinition::series() const {
    using Match = ProtoModels::CareerProgressDAO::BossMatch;
    return PlayerCareer::instance()->progressDAO.Complete([&](auto& progress) -> Match& {
        return FindOrMake(progress.bossMatches, &Match::id, city->name + "/" + id, [] {});
    });
}

bool BossDefinition::isSelected() const { return city->wonInARow() == index_; }
bool BossDefinition::isPassed() const { return index_ < city->wonInARow(); }

BossDefinition::Challenge* BossDefinition::currentChallenge() {
    const auto next = static_cast<size_t>(model().challengesWon);
    return next < challenges.size() ? &challenges[next] : nullptr;
}

const BossDefinition::Message* BossDefinition::currentMessage() const {
    const auto& progress = model();
    return progress.timesWon == 0 ? NearestMessage(notPassed, progress.timesPlayed)
                                  : NearestMessage(passedMessages, progress.timesWon - 1);
}
const BossDefinition::Message* BossDefinition::currentWinMessage() const {
    return NearestMessage(winMessages, model().timesWon - 1);
}
const BossDefinition::Message* BossDefinition::currentLostMessage() const {
    return NearestMessage(lostMessages, model().timesPlayed - model().timesWon - 1);
}
