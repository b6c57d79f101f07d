#include "career/SideQuestDB.h"

#include "career/GoalRewards.h"
#include "career/PlayerCareer.h"
#include "career/StageParams.h"
#include "career/TrainingTasksManager.h"
#include "engine/core/GameClock.h"
#include "foundation/analytics/Analytics.h"
#include "play/PoolGameType.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "records/FindOrMake.h"

#include <algorithm>
#include <utility>

DESCRIBED(SideQuestDB)

using ProtoModels::SideQuestsDAO;
using QuestEvent = Analytics::SideQuestEvent;

void SideQuestDB::UpdateData() {
    for (const auto& quest : sideQuestsList)
        for (size_t i = 0; i < quest->stagesList.size(); i++)
            quest->stagesList[i]->Init(*quest, static_cast<int>(i));
}

void SideQuestStage::Init(SideQuest& owner, int position) {
    quest = &owner;
    index = position;
    if (isChallengeStage()) challenge = StageParams::OwnChallenge(challengeName, *this);
}

float SideQuest::completedProgress() const {
    const auto all =
        std::ranges::count_if(stagesList, [](const auto& page) { return page->isChallengeStage(); });
    const auto passed = std::ranges::count_if(stagesList, [](const auto& page) { return page->isPassed(); });
    return all > 0 ? static_cast<float>(passed) / static_cast<float>(all) : 0;
}

// ---- What was reached ----

const SideQuestsDAO::StageData* SideQuestStage::Find() const {
    const auto& stored = PlayerCareer::instance()->scoreDAO->sideQuestsDAO;
    if (!stored) return nullptr;
    for (const auto& known : stored->sideQuests)
        if (known->sideQuestId == quest->name)
            for (const auto& page : known->stages)
                if (page->stageId == id) return page.get();
    return nullptr;
}

const SideQuestsDAO::StageData& SideQuestStage::Data() const {
    using Quest = SideQuestsDAO::SideQuestData;
    using Page = SideQuestsDAO::StageData;
    PlayerCareer& career = *PlayerCareer::instance();
    return career.scoreDAO.Complete(career.sideQuestsDAO(), [this](auto& all) -> Page& {
        Quest& known = FindOrMake(all.sideQuests, &Quest::sideQuestId, quest->name, [] {});
        return FindOrMake(known.stages, &Page::stageId, id, [] {});
    });
}

void SideQuestStage::Change(const std::function<void(SideQuestsDAO::StageData&)>& edit) {
    PlayerCareer::instance()->scoreDAO.Change(Data(), edit);
}

int SideQuestStage::stars() const {
    const auto* data = Find();
    return data ? data->stars : 0;
}

bool SideQuestStage::isLootOpened() const {
    const auto* data = Find();
    return data && data->isBoxOpened;
}

bool SideQuestStage::isLocked() const {
    const auto& pages = quest->stagesList;
    return quest->isLocked() || !std::all_of(pages.begin(), pages.begin() + index,
                                             [](const auto& page) { return page->isDone(); });
}

int SideQuestStage::indexOfStageWithoutLootBoxes() const {
    const auto& pages = quest->stagesList;
    return static_cast<int>(std::count_if(pages.begin(), pages.begin() + index,
                                          [](const auto& page) { return page->isChallengeStage(); }));
}

// ---- A box ----

std::optional<Loot> SideQuestStage::OpenLootBox() {
    if (!isLootBoxStage() || !isActiveStage()) return {};
    const BoxDescriptor* box = LootBoxesDB::instance()->GetBox(lootBoxParams.boxType);
    if (!box) return {};
    Loot loot = box->CreateLoot(box->GetVariationOrDefault(lootBoxParams.subtype), lootBoxParams.season);
    loot.GiveLootToPlayer();
    Change([](SideQuestsDAO::StageData& data) { data.isBoxOpened = true; });
    QuestEvent(QuestEvent::EventType::OpenBox, quest, this, nullptr).Send();
    return loot;
}

// ---- A match ----

std::shared_ptr<PoolGameParams> SideQuestStage::GetPoolGameParams() {
    return StageParams::ForStage(shared_from_this(), *this);
}

void SideQuestStage::SendFailed(PoolMatch& match) {
    QuestEvent event(QuestEvent::EventType::Failed, quest, this, &match);
    event.prevStars = event.curStars = stars();
    event.Send();
}

void SideQuestStage::PoolMatchStart(PoolMatch& match) {
    Change([](SideQuestsDAO::StageData& data) {
        data.lastPlayedTimestamp = ToUnixSeconds(GameClock::Current().UtcNow());
        if (data.firstPlayedTimestamp == 0) data.firstPlayedTimestamp = data.lastPlayedTimestamp;
        FindOrMake(data.stats).timesPlayed++;
    });
    SendFailed(match); // unless more is heard of it
}

void SideQuestStage::KeepScore(const ChallengeScore& score) {
    Change([&](SideQuestsDAO::StageData& stored) {
        if (ChallengeScore{stored.points, stored.secondsPlayed}.IsLess(score)) {
            stored.points = score.points;
            stored.secondsPlayed = score.secondsPlayed;
        }
        stored.stars = std::max(stored.stars, GetStarCount(score));
    });
}

void SideQuestStage::PoolMatchAway(PoolMatch& match) {
    asItWas = [this, data = Data()] {
        PlayerCareer::instance()->scoreDAO.Note(Data(), [&](auto& anew) { anew = data; });
    };
    KeepScore(match.gameType->GetChallengeScore());
}

void SideQuestStage::PoolMatchBack() {
    if (const auto undo = std::exchange(asItWas, nullptr)) undo();
}

SideQuestStage::MatchContinueOption SideQuestStage::PoolMatchEnd(const PoolMatchEndParameters& end) {
    PoolMatchBack();
    PoolMatch& match = *end.match;
    Change([&](SideQuestsDAO::StageData& data) {
        FindOrMake(data.stats).totalCashSpent += match.gameType->cashSpent();
    });
    if (!end.isWon) {
        SendFailed(match);
        return MatchContinueOption::Continue;
    }
    const auto result = ResultOf(match, shared_from_this());
    result->stars = GetStarCount(result->score);
    const SideQuestsDAO::StageData& data = Data();
    result->prevScore = {data.points, data.secondsPlayed};
    result->prevStars = data.stars;
    result->isHighscore = result->prevScore.IsLess(result->score);
    result->skipLeaderboards = true;
    KeepScore(result->score);
    if (result->stars > 0) FinishGoals(match.starter->gameParams->stageChallenges, *result, 0);

    QuestEvent event(QuestEvent::EventType::Won, quest, this, &match);
    event.prevStars = result->prevStars;
    event.curStars = data.stars;
    event.Send();
    StageResults::Show(StageResults::Screen::PoolWinScreenAnim, result);
    return MatchContinueOption::StopExecution;
}

const SideQuestStage::Progress& SideQuestStage::GetStageChallengeDAO(const std::string& goal) {
    return PlayerCareer::instance()->scoreDAO.Complete(Data(), [&](auto& data) -> Progress& {
        return FindOrMake(data.challenges, &Progress::id, goal, [] {});
    });
}

void SideQuestStage::ChangeStageChallengeDAO(const std::string& goal,
                                             const std::function<void(Progress&)>& edit) {
    PlayerCareer::instance()->scoreDAO.Change(GetStageChallengeDAO(goal), edit);
}

void SideQuestStage::AddBonus(const StageChallengeSetup::PlayerSkillBonus& bonus) {
    TrainingTasksManager::instance()->AddBonus(bonus);
}
