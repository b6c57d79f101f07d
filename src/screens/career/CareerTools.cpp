/*
 * Runs the window that pushes the career on by a stage, resets it, or jumps to a chosen level,
 * variant and option. Its buttons reach the methods by the names given in ListOperations. The
 * Change methods only add to the choice and leave it to ShowLevel to bring all three numbers into
 * range and show them. JumpToLevel is the one that stores the choice, and it uses the numbers as
 * indices, so ShowLevel must have run after each change.
 */
#include "screens/career/CareerTools.h"

#include "base/Random.h"
#include "career/PlayerCareerStages.h"
#include "career/VariableCareerConfig.h"
#include "engine/core/Operations.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/career/VariantCareerMainScreen.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(CareerTools)
DESCRIBED(CareerToolsDoor)

void CareerToolsDoor::ListOperations(OperationList& list) {
    list.Add("OpenTools", &CareerToolsDoor::OpenTools);
}

void CareerToolsDoor::OpenTools() { NavigationManager::OpenModal<CareerTools>(); }

void CareerTools::ListOperations(OperationList& list) {
    // Keeps the operations of the layer itself, which this override would otherwise drop.
    UILayer::ListOperations(list);
    list.Add("PassStages", &CareerTools::PassStages);
    list.Add("ResetCareer", &CareerTools::ResetCareer);
    list.Add("ChangeLevel", &CareerTools::ChangeLevel);
    list.Add("ChangeVariant", &CareerTools::ChangeVariant);
    list.Add("ChangeOption", &CareerTools::ChangeOption);
    list.Add("JumpToLevel", &CareerTools::JumpToLevel);
}

void CareerTools::OnEnabled() {
    // Starts at the level being played, if there is one. Variant and option stay from the last
    // time, and ShowLevel wraps them for this level.
    if (const VariableStage* current = VariableCareerConfig::instance()->CurrentStage())
        level = current->index;
    ShowStage();
    ShowLevel();
}

// ---- Stages ----

void CareerTools::ShowStage() {
    Loc::ChangeText(stageLabel,
                    Loc::Format("Stage {0} is next", PlayerCareer::instance()->maxStageReached() + 1));
}

void CareerTools::PassStages() {
    PlayerCareer& career = *PlayerCareer::instance();
    const auto& stages = PlayerCareerStages::instance()->stages;
    const int next = career.maxStageReached();
    // Past the last stage there is nothing left to pass.
    if (next >= static_cast<int>(stages.size())) return;
    career.scoreDAO.Change(career.GetStageScore(stages[static_cast<size_t>(next)]->stageId), [](auto& score) {
        // A draw never lowers an earlier result: a stage with 3 stars keeps them.
        score.stars = std::max(score.stars, Chance::Play().Range(1, 3));
    });
    career.SetMaxStageReached(next + 1);
    ShowStage();
}

void CareerTools::ResetCareer() {
    PlayerCareer::instance()->Reset();
    // Set, not added: whatever the player had, 25 coins remain.
    KoruPlayerSettings::instance()->walletManager->SetCurrency(CurrencyType::coins, 25);
    ShowStage();
}

// ---- Levels ----

void CareerTools::ShowLevel() {
    const auto& levels = VariableCareerConfig::instance()->stages;
    if (levels.empty()) return;
    const auto last = static_cast<int>(levels.size());
    // Wraps at both ends: with 10 levels, -1 becomes 9 and 10 becomes 0. One round is added first
    // because the remainder of a negative number is negative.
    level = (level + last) % last;
    const auto& all = levels[static_cast<size_t>(level)]->variants;
    // Same wrapping for the other two, with 0 when there is nothing to choose from, which also
    // avoids dividing by zero.
    const auto turn = [](int& chosen, size_t of) {
        const int count = static_cast<int>(of);
        chosen = count > 0 ? (chosen + count) % count : 0;
        return count;
    };
    // The variant must be in range before its options are looked up, as it serves as an index in
    // the next lines.
    const int count = turn(variant, all.size());
    const bool hasOptions = count > 0 && !all[static_cast<size_t>(variant)].optionSets.empty();
    const int choices =
        turn(option, hasOptions ? all[static_cast<size_t>(variant)].optionSets.front().options.size() : 0);
    UITools::SetActive(variants, count > 1);
    UITools::SetActive(options, choices > 1);
    Loc::ChangeText(levelLabel, Loc::Format("Level {0}", level + 1));
    Loc::ChangeText(variantLabel, Loc::Format("Variant {0} of {1}", variant + 1, count));
    Loc::ChangeText(optionLabel, Loc::Format("Option {0} of {1}", option + 1, choices));
}

void CareerTools::ChangeLevel(int by) {
    level += by;
    ShowLevel();
}

void CareerTools::ChangeVariant(int by) {
    variant += by;
    ShowLevel();
}

void CareerTools::ChangeOption(int by) {
    option += by;
    ShowLevel();
}

void CareerTools::JumpToLevel() {
    const auto& levels = VariableCareerConfig::instance()->stages;
    if (levels.empty()) return;
    PlayerCareer& career = *PlayerCareer::instance();
    // The index counts from zero, so the level shown as 5 is stored as 4, and four levels lie
    // behind the player.
    career.scoreDAO.Change(career.variantStages(), [this](auto& all) { all.maxStageReached = level; });
    VariableStage& chosen = *levels[static_cast<size_t>(level)];
    // The variant goes first, because the option is chosen from the sets of the selected one.
    chosen.SelectVariant(variant);
    if (!chosen.SelectedVariant().optionSets.empty()) chosen.SelectOption(0, option);
    // Closed before the career opens, so that this window does not stay beneath it.
    NavigationManager::instance()->Pop();
    VariantCareerMainScreen::Open();
}
