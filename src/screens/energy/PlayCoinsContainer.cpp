/*
 * Draws the player's energy as a row of chips, or as a single chip with a number where the row
 * can't tell it. Refresh runs frame by frame and asks the energy manager anew, so no copy of the
 * amount is kept here, just the places made at creation and whether a chip is on its way.
 * GetConsumedCoin tells where that chip starts, and SetLeaving takes it out of the row.
 */
#include "screens/energy/PlayCoinsContainer.h"

#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "screens/energy/EnergyDialog.h"
#include "ui/animation/TickProgressAnimation.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(PlayCoinsContainerCoin)
DESCRIBED(PlayCoinsContainer)

void PlayCoinsContainerCoin::Show(bool isFull, bool isComing) {
    UITools::SetColor(coin, isFull ? Color{} : Color{0.16f, 0.14f, 0.13f, 1});
    UITools::SetActive(coinTick, isComing);
}

void PlayCoinsContainer::ListOperations(OperationList& list) {
    list.Add("OnClickAddEnergy", &PlayCoinsContainer::OnClickAddEnergy);
}

void PlayCoinsContainer::OnClickAddEnergy() { EnergyDialog::Show(""); }

void PlayCoinsContainer::OnCreated() {
    for (int i = 0; i < EnergyControlConfig::instance()->totalCoin; i++)
        if (auto* coin = coinsPool.NextElement<PlayCoinsContainerCoin>()) coins.push_back(coin);
}

void PlayCoinsContainer::Refresh() {
    const EnergyManager& energy = *EnergyManager::instance();
    const bool isFree = energy.isFreeEnergy();
    const int owned = energy.ownedPlayCoins() - (isLeaving && !isFree);
    // Compares the amount before the leaving chip is taken off, as GetConsumedCoin does, so both
    // choose the same layout. With 5 places and 6 owned, one chip and a 5 stay on show while it
    // leaves.
    const bool isCounted = isFree || energy.ownedPlayCoins() > static_cast<int>(coins.size());
    for (int i = 0; i < static_cast<int>(coins.size()); i++) {
        UITools::SetActive(coins[static_cast<size_t>(i)], !isCounted || i == 0);
        // With 5 places and 3 owned, 0 to 2 are full, 3 ticks and 4 is dark. While one leaves, 2
        // is dark too and nothing ticks.
        coins[static_cast<size_t>(i)]->Show(isCounted || i < owned, !isCounted && i == owned && !isLeaving);
    }
    UITools::SetActive(Ref<Component>(amountDisplayLabel.Get()), isCounted);
    Loc::ChangeText(amountDisplayLabel,
                    isFree ? L10N("infinite").ToUpper() : Loc::StrNotLoc(std::to_string(owned)));
    ShowBubble(owned);
}

// How long it stays free, or until there is a chip again.
void PlayCoinsContainer::ShowBubble(int owned) {
    const EnergyManager& energy = *EnergyManager::instance();
    const bool isFree = energy.isFreeEnergy(), isForever = energy.isUnlimitedInfiniteEnergy();
    // The last chip on its way makes `owned` 0 already, so isLeaving holds the bubble back until
    // it has arrived.
    UITools::SetActive(bubbleContainer, isFree ? !isForever : owned < 1 && !isLeaving);
    if (isFree)
        return Loc::ChangeText(
            timeDisplayLabel,
            Loc::Format("ends in {0}", KoruFormat::FormatTimeSpan(energy.limitedEnergyTimespanLeft()))
                .ToSentence());
    const int seconds = static_cast<int>(energy.secToNextCoin());
    UITools::ChangeText(timeDisplayLabel, Text::Format("{0}:{1:00}", seconds / 60, seconds % 60));
}

Widget* PlayCoinsContainer::GetConsumedCoin() const {
    if (coins.empty()) return nullptr;
    const EnergyManager& energy = *EnergyManager::instance();
    const int owned = energy.ownedPlayCoins(), places = static_cast<int>(coins.size());
    const bool isCounted = energy.isFreeEnergy() || owned > places;
    // The last full place: 3 owned give index 2. None owned gives 0, not -1.
    return coins[static_cast<size_t>(isCounted ? 0 : std::max(0, owned - 1))]->coin.Get();
}

void PlayCoinsContainer::SetLeaving(bool isOnItsWay) {
    isLeaving = isOnItsWay;
    Refresh();
}
