#include "economy/LockCondition.h"

#include "base/MathEx.h"
#include "profile/GameAchievementsConfig.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

namespace {

int Ask(const std::function<int()>& fact) { return fact ? fact() : 0; }

LockFacts::Count CuesOfSection(const LockCondition& lock) {
    const auto& owned = LockFacts::Provided().ownedCues;
    return owned ? owned(lock.cueManufacturerName, lock.cueSectionName) : LockFacts::Count{0, 1};
}

const ProtoModels::MultiplayerRoomsData::MultiplayerRoomData& Room(const LockCondition& lock) {
    return KoruPlayerSettings::instance()->GetOrCreateDataBackendForRoom(static_cast<int>(lock.roomType));
}

bool IsAchieved(const std::string& name) {
    const auto& all = GameAchievementsConfig::instance()->achievements;
    const auto known = std::ranges::find(all, name, &GameAchievementBase::name);
    return known != all.end() && known->numberOfTimesCompleted() > 0;
}

} // namespace

LockFacts& LockFacts::Provided() {
    static LockFacts facts;
    return facts;
}

int LockFacts::HighestSeasonReached() {
    const auto& boxes = KoruPlayerSettings::instance()->Model().lootCratesModel;
    return std::max(Ask(Provided().highestOpenStageGroup), boxes ? boxes->maxMultiplayerSeasonReached : 0);
}

int LockCondition::currentProgress() const {
    const LockFacts& facts = LockFacts::Provided();
    switch (lockType) {
    case LockConditionType::Stars:
        return Ask(facts.stars);
    case LockConditionType::EliteStars:
        return Ask(facts.eliteStars);
    case LockConditionType::Stage:
        return facts.isStagePassed && facts.isStagePassed(stageIndex);
    case LockConditionType::CollectAllCues:
    case LockConditionType::CollectXCues:
        return CuesOfSection(*this).current;
    case LockConditionType::Achievement:
        return static_cast<int>(std::ranges::count_if(achievementsToUnlock, IsAchieved));
    case LockConditionType::Level:
        return KoruPlayerSettings::instance()->GetRankInt();
    case LockConditionType::PlayGamesInRoom:
        return Room(*this).timesPlayed;
    case LockConditionType::WinGamesInRoom:
        return Room(*this).wonGames;
    case LockConditionType::MultiplayerTrophies:
        return static_cast<int>(KoruPlayerSettings::instance()->trophies());
    }
    return 0;
}

int LockCondition::totalProgress() const {
    switch (lockType) {
    case LockConditionType::Stars:
    case LockConditionType::EliteStars:
    case LockConditionType::MultiplayerTrophies:
        return numStarsToUnlock;
    case LockConditionType::Stage:
        return 1;
    case LockConditionType::CollectAllCues:
        return CuesOfSection(*this).total;
    case LockConditionType::CollectXCues:
        return cuesToUnlock;
    case LockConditionType::Achievement:
        return static_cast<int>(achievementsToUnlock.size());
    case LockConditionType::Level:
        return levelToUnlock;
    case LockConditionType::PlayGamesInRoom:
    case LockConditionType::WinGamesInRoom:
        return playsInRoomType;
    }
    return 0;
}

int LockCondition::starsStillNeededToUnlock() const {
    return std::max(0, totalProgress() - currentProgress());
}

float LockCondition::unlockProgress() const {
    const int total = totalProgress();
    return total > 0 ? Clamp01(static_cast<float>(currentProgress()) / static_cast<float>(total)) : 1;
}

// -- For the player's eyes

L10NString LockCondition::L10NStageNameToPass() const {
    const auto& name = LockFacts::Provided().stageName;
    return name ? name(stageIndex) : Loc::Format("Level {0}", stageIndex + 1);
}

L10NString LockCondition::lockExplanation(std::string_view careerName) const {
    const int missing = starsStillNeededToUnlock();
    const auto inRoom = [&](std::string_view one, std::string_view more) {
        const auto& name = LockFacts::Provided().roomName;
        const L10NString room = name ? name(roomType) : L10N(EnumText(roomType));
        return Loc::Format(Loc::StrPlural(one, missing, more), missing,
                           Loc::IsNullOrEmpty(room) ? L10N("another room") : room); // which is not open now
    };
    switch (lockType) {
    case LockConditionType::Stars:
        return Loc::Format(L10N("Collect {0} more {1} in {2} to unlock!"), missing, "(Star)",
                           L10N(careerName));
    case LockConditionType::EliteStars:
        return Loc::Format(L10N("Collect {0} more {1} in {2} to unlock!"), missing, "(EStar)",
                           L10N(careerName));
    case LockConditionType::Stage:
        return Loc::Format(L10N("Pass {0} in {1} to unlock!"), L10NStageNameToPass(), L10N(careerName));
    case LockConditionType::Level:
        return Loc::Format(L10N("Reach level {0} to unlock!"), levelToUnlock + 1); // as levels are shown
    case LockConditionType::PlayGamesInRoom:
        return inRoom("Play {0} more game in {1} to unlock!", "Play {0} more games in {1} to unlock!");
    case LockConditionType::WinGamesInRoom:
        return inRoom("Win {0} more game in {1} to unlock!", "Win {0} more games in {1} to unlock!");
    case LockConditionType::CollectAllCues:
    case LockConditionType::CollectXCues:
        return Loc::Format(Loc::StrPlural("Collect {0} more cue of {1} to unlock!", missing,
                                          "Collect {0} more cues of {1} to unlock!"),
                           missing, L10N(cueSectionName));
    case LockConditionType::Achievement:
        return Loc::Format(Loc::StrPlural("Complete {0} more achievement to unlock!", missing,
                                          "Complete {0} more achievements to unlock!"),
                           missing);
    case LockConditionType::MultiplayerTrophies:
        return Loc::Format(L10N("Win {0} more {1} to unlock!"), missing, "(Cup)");
    }
    return {};
}

L10NString LockCondition::shortLockExplanation() const {
    const int missing = starsStillNeededToUnlock();
    const auto counted = [&](std::string_view one, std::string_view more) {
        return Loc::Format(Loc::StrPlural(one, missing, more), missing);
    };
    switch (lockType) {
    case LockConditionType::Stars:
        return Loc::Format("{0} more (Star)", missing);
    case LockConditionType::EliteStars:
        return Loc::StrNotLoc(std::to_string(missing) + " (EStar)");
    case LockConditionType::Stage:
        return L10NStageNameToPass();
    case LockConditionType::CollectAllCues:
    case LockConditionType::CollectXCues:
        return counted("{0} cue", "{0} cues");
    case LockConditionType::Achievement:
        return counted("{0} achievement", "{0} achievements");
    case LockConditionType::Level:
        return Loc::Format(L10N("Level {0}"), levelToUnlock + 1);
    case LockConditionType::PlayGamesInRoom:
        return counted("{0} game", "{0} games");
    case LockConditionType::WinGamesInRoom:
        return counted("{0} win", "{0} wins");
    case LockConditionType::MultiplayerTrophies:
        return Loc::StrNotLoc(std::to_string(missing) + " (Cup)");
    }
    return {};
}
