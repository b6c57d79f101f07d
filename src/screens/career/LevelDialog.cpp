#include "screens/career/LevelDialog.h"

#include "career/CareerLeaderboard.h"
#include "career/PlayerCareerStages.h"
#include "cues/PoolCueConfig.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/switches/KoruTest.h"
#include "screens/career/CareerDetailsScreen.h"
#include "screens/career/StageGoals.h"
#include "screens/career/StageLeaderboard.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/navigation/UITabButton.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(LevelDialog)

namespace {

auto EnergyFor(const StageDefinition& stage) {
    return PoolCueConfig::instance()->GetEnergyRequired(std::max(1, stage.realEnergyRequired()));
}

} // namespace

void LevelDialog::ListOperations(OperationList& list) {
    UILayer::ListOperations(list);
    list.Add("OnPlay", &LevelDialog::OnPlay);
    list.Add("OnElitePlay", &LevelDialog::OnElitePlay);
}

void LevelDialog::Show(std::shared_ptr<StageDefinition> stage) {
    auto* dialog = NavigationManager::instance()->GetObject<LevelDialog>();
    if (!dialog) return;
    dialog->stage = std::move(stage);
    NavigationManager::instance()->PushModal(&dialog->Owner());
}

void LevelDialog::OnEnabled() {
    if (!stage) return;
    const auto& score = stage->stageScore();
    const StageGroupDefinition& group = stage->groupDefinition();
    leaderboard->Show(*stage->GetLeaderboard());
    Start(UITools::DoShowTop(leaderboard->pool.UsedObjects().front(), leaderboard->Get<ScrollView>()));
    SetStars(score.stars2, score.stars);
    achievements->Init(stage->stageChallenges(), {}, nullptr);
    Loc::ChangeText(topLabel, stage->L10NStageName().ToUpper());
    Loc::ChangeText(seasonLabel, group.L10NStageGroupName().ToUpper());
    UITools::ChangeText(starsOnSeasonLabel,
                        std::to_string(group.starsCollected()) + " / " + std::to_string(group.totalStars()));
    ShowNextStar();
    ShowCosts();
    UITools::SetActive(eliteModeButton, KoruTest::eliteModeEnabled());
    UITools::SetActive(eliteLock, !stage->isEliteModeEnabled());
    if (eliteModeButton)
        UITools::SetAlpha(eliteModeButton->Get<Widget>(), stage->isEliteModeEnabled() ? 1 : 0.6f);
}

void LevelDialog::SetStars(int eliteCount, int count) {
    for (int i = 0; i < static_cast<int>(stars.size()); i++)
        UITools::ChangeStyle(stars[static_cast<size_t>(i)], i < eliteCount ? "Star.Active.Elite"
                                                            : i < count    ? "Star.Active"
                                                                           : "Star.NotActive");
}

// The leaders come from the weakest on. The first star takes his score, the others those of the best.
void LevelDialog::ShowNextStar() {
    const auto& leaders = stage->leadOpponents();
    const int reached = stage->stageScore().stars;
    const bool hasNext = reached < std::min(3, static_cast<int>(leaders.size()));
    const auto& goals = stage->stageChallenges();
    const bool hasGoals = std::ranges::any_of(goals, [](const auto& goal) { return !goal.isCompleted(); });
    tabController->SelectTab((hasNext || !hasGoals ? leadsTab : achievementsTab).Get());
    if (!hasNext) {
        Loc::ChangeText(descriptionLabel,
                        hasGoals ? L10N("try to complete the achievements").ToSentence() : L10NString());
        return;
    }
    const int between = reached == 0 ? 0 : std::max(0, static_cast<int>(leaders.size()) - 3);
    const std::string& whom = leaders[static_cast<size_t>(reached + between)].opponentName;
    Loc::ChangeText(descriptionLabel,
                    (reached == 0
                         ? Loc::Format("beat {0}'s score to pass the level", whom)
                         : Loc::Format(Loc::StrPlural("beat {0}'s score to get {1} star", reached + 1,
                                                      "beat {0}'s score to get {1} stars"),
                                       whom, reached + 1))
                        .ToSentence());
}

void LevelDialog::ShowCosts() {
    const auto needed = EnergyFor(*stage);
    const bool isFree = EnergyManager::instance()->isFreeEnergy();
    for (const auto& part : {energy, eliteEnergy})
        UITools::SetActive(part, !isFree);
    for (const auto& label : {energyLabel, eliteEnergyLabel})
        UITools::ChangeText(label, needed.endEnergy);
    const SingleCurrencyPrice price = CareerDetailsScreen::EntryPrice(*stage);
    for (const auto& label : {priceLabel, elitePriceLabel}) {
        UITools::SetActive(Ref<Component>(label.Get()), !price.isFree());
        UITools::ChangeText(label, price.ToPriceString());
    }
    UITools::SetActive(lessLabel, !isFree && needed.reductionPercent > 0);
    Loc::ChangeText(lessLabel, needed.text);
}

void LevelDialog::OnElitePlay() {
    if (stage->isEliteModeEnabled()) return DoPlay(true);
    const int needed = KoruTest::numberOfStarsForEliteMode();
    if (needed == 1)
        return BrisaDialog::instance()->Tell(L10N("pass stage unlock elite").ToTitle(),
                                             L10N("Pass stage to unlock elite mode."));
    BrisaDialog::instance()->Tell(
        Loc::Format(Loc::StrPlural("get {0} star to unlock Elite", needed, "get {0} stars to unlock Elite"),
                    needed)
            .ToSentence(),
        Loc::Format(Loc::StrPlural("Win {0} star to unlock elite mode.", needed,
                                   "Win {0} stars to unlock elite mode."),
                    needed));
}

void LevelDialog::DoPlay(bool isEliteMode) {
    if (!CareerDetailsScreen::PayEntry(*stage)) return;
    NavigationManager::instance()->Pop();
    const auto params = stage->GetPoolGameParams();
    params->canPlayerChangeFPS = true;
    if (isEliteMode) params->SetEliteMode();
    if (setExtendedPlayer) params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->showRecordedStrikes = !stage->GetChallenge()->tableStates.empty() && !stage->isPassed();
    PoolGameScreen::Open(params);
}
