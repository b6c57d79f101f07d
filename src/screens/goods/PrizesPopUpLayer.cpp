/*
 * Shows what the player has won in competitions, one entry for each prize, and tells the caller
 * when he has read it. Open fills the layer before it shows it, since the number of entries
 * decides whether there is anything to show. The caller's callback waits in onDone until OnDone
 * closes the layer, by the button or by going back.
 */
#include "screens/goods/PrizesPopUpLayer.h"

#include "engine/core/Operations.h"
#include "foundation/core/KoruFormat.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/SettingsUI.h"
#include "ui/tools/UISounds.h"
#include "ui/tools/UITools.h"

#include <array>
#include <utility>

DESCRIBED(WinningsEntry)
DESCRIBED(PrizesPopUpLayer)

void WinningsEntry::Init(const std::string& competition, const LeaderboardsAdapter::ClientPrize& prize,
                         int place) {
    constexpr int mostOnBadge = 999;
    const L10NString league = Loc::Format(L10N("{0} league").ToTitle(), competition);
    Loc::ChangeText(nameLabel, prize.name().empty() ? league : league + "\n" + prize.L10NName());
    // Places count from 0 here, so place 0 reads 1. From 999 on the badge is hidden.
    UITools::SetActive(badge, place < mostOnBadge);
    UITools::ChangeText(placeLabel, place + 1);
    UITools::SetColor(badge, SettingsUI::instance()->GetColorForPrize(prize.index()).colorFront);
    const auto show = [](const Ref<SceneObject>& container, const Ref<Label>& label, int amount) {
        UITools::SetActive(container, amount > 0);
        UITools::ChangeText(label, "+" + KoruFormat::FormatPriceLong(amount));
    };
    show(coins, coinsLabel, prize.coins);
    show(cash, cashLabel, prize.cash);
    show(tokens, tokensLabel, prize.tokens);
}

void PrizesPopUpLayer::ListOperations(OperationList& list) { list.Add("OnDone", &PrizesPopUpLayer::OnDone); }
void PrizesPopUpLayer::OnDone() {
    NavigationManager::instance()->Pop();
    // The layer is popped first, so a screen that the callback opens isn't the one taken away. The
    // callback is moved out before it runs, so a second OnDone can't call it again.
    if (const auto done = std::exchange(onDone, nullptr)) done();
}

void PrizesPopUpLayer::Open(const LeaderboardsAdapter& winnings, std::function<void()> whenRead) {
    NavigationManager* screens = NavigationManager::instance();
    auto* layer = screens ? screens->GetObject<PrizesPopUpLayer>() : nullptr;
    if (!layer || layer->Fill(winnings) == 0) return whenRead ? whenRead() : void();
    layer->onDone = std::move(whenRead);
    static constexpr std::array praise{"jolly good show!", "well done!", "good job!", "spiffing, old chap!",
                                       "nice one!"};
    Loc::ChangeText(layer->subHeader, Loc::Format("{0} {1}", L10N("congratulations!").ToSentence(),
                                                  L10N(KoruFormat::RandomFrom(praise)).ToSentence()));
    // A layer that is up already has just been filled anew and must not be pushed twice.
    if (!screens->ContainsLayer(&layer->Owner())) screens->PushModal(&layer->Owner());
    UISounds::Play("win");
}

int PrizesPopUpLayer::Fill(const LeaderboardsAdapter& winnings) {
    entries.ClearPool(false);
    for (const auto& leaderboard : winnings.leaderboards) {
        const auto prize = leaderboard->winnings();
        // Left out are boards without a prize, those where the player has no rank, and prizes
        // whose three amounts add up to 0.
        if (!prize || !leaderboard->isPlayerRanked() || prize->coins + prize->cash + prize->tokens == 0)
            continue;
        if (auto* entry = entries.NextElement<WinningsEntry>())
            entry->Init(leaderboard->name(), *prize, LeaderboardsAdapter::PlaceOf(*leaderboard->player()));
    }
    // Entries left from a longer list before this one would otherwise stay in sight.
    entries.HideUnused();
    return entries.usedCount();
}
