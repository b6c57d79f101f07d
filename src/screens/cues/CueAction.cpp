/*
 * Works out from a cue's state what can be done with it, how long it must wait, how worn it is and
 * what to tell the player. NextCueAction returns a button's text and price together with a
 * function that pays and shows the outcome; nothing is paid until that function runs. The states
 * are checked in a fixed order, arrival before repair before upgrade, and TimeUntilReady keeps to
 * the same order so that the time shown belongs to the action offered. The functions hold the cue
 * by reference, so it must outlive the action.
 */
#include "screens/cues/CueAction.h"

#include "ai/PoolAIPlayers.h"
#include "cues/PoolCueConfig.h"
#include "economy/TimeProvider.h"
#include "foundation/core/KoruFormat.h"
#include "multiplayer/MultiplayerRooms.h"
#include "screens/cues/CueBoughtScreen.h"
#include "screens/cues/UpgradeCardDialog.h"

#include <algorithm>

namespace {

// Cues are repaired by the server's clock; while it doesn't know the time, by the device's.
const TimeProvider& RepairClock() {
    const TimeProvider& server = TimeProvider::Server();
    return server.IsTimeKnown() ? server : TimeProvider::Utc();
}

CueAction Announced(const char* text, SingleCurrencyPrice cost, const PoolCueDefinition& cue,
                    CueBoughtScreen::News news, std::function<bool()> pay) {
    // Wraps a payment so that the news appears only after it has succeeded. If pay returns false,
    // no screen is shown and the caller gets the false.
    return {L10N(text), cost, [&cue, news, pay = std::move(pay)] {
                if (!pay()) return false;
                CueBoughtScreen::Show(cue, news);
                return true;
            }};
}

L10NString HowLongUpgradeTakes(const PoolCueDefinition& cue) {
    const float hours = cue.GetUpgradeableParam(cue.currentLevel()).timeToUpgradeHours;
    // No duration means no note: the empty text tells the player of no wait. Otherwise hours
    // become seconds, so 1.5 hours are 5400.
    if (hours <= 0) return {};
    return Loc::Format(
        "The upgrade takes {0}. Until then it can't be played.",
        KoruFormat::FormatTimeSpanHuman(TimeSpan::FromSeconds(hours * 3600), "h", "m", "s", false, " ", 10));
}

L10NString WhereToFind(const PoolCueDefinition& cue) {
    const int left = cue.cardsLeftToOwn();
    // Names the lowest room for the cue's season, or leaves out the place if there is no such
    // room. The number of cards chooses between singular and plural.
    if (const RoomInfo* room = MultiplayerRooms::Active().MinRoomInfoForLootSeason(cue.SeasonInBoxes()))
        return Loc::Format(Loc::StrPlural("Collect {0} more card in {1} or higher!", left,
                                          "Collect {0} more cards in {1} or higher!"),
                           left, room->L10NRoomName());
    return Loc::Format(Loc::StrPlural("{0} more card makes it yours.", left, "{0} more cards make it yours."),
                       left);
}

} // namespace

CueAction RepairNow(const PoolCueDefinition& cue) {
    // The clock is chosen once, when the action is made, and the payment uses the same one. Price
    // and payment therefore can't follow different clocks if the server's time becomes known in
    // between.
    const TimeProvider& clock = RepairClock();
    return Announced(cue.repairType == CueRepairType::PayPrice ? "Repair" : "Repair now",
                     cue.priceToRepairNow(clock), cue, CueBoughtScreen::News::Repaired,
                     [&cue, &clock] { return cue.PayRepairNow(clock); });
}

std::optional<CueAction> NextCueAction(const PoolCueDefinition& cue, const std::string& place) {
    using News = CueBoughtScreen::News;
    if (!cue.isOwned()) {
        // A cue that isn't owned can be bought here only if it is premium and unlocked. The others
        // give no action, and CueAdvice explains how to get them.
        if (!cue.isPremium() || cue.isPremiumLocked()) return {};
        return Announced("Buy", cue.premiumPrice, cue, News::Bought, [&cue] {
            if (!cue.PayPremium()) return false;
            // A bought cue is taken into use at once, but only after the payment went through.
            cue.Use();
            return true;
        });
    }
    if (!cue.hasArrived())
        return Announced("Import now", cue.priceToImportNow(), cue, News::Arrived,
                         [&cue] { return cue.PayImportNow(); });
    if (cue.isBroken()) {
        // A repair at a price is paid for straight away. Other cues first start repairing, without
        // a price, and only at the next call, when the repair is running, is paying to end the
        // wait offered.
        if (cue.repairType == CueRepairType::PayPrice || cue.isBeingRepaired()) return RepairNow(cue);
        return CueAction{L10N("Start repairing"), {}, [&cue] {
                             cue.StartRepairing(RepairClock());
                             return true;
                         }};
    }
    // Reached only by a cue that isn't broken: a worn cue is offered its repair first, even if an
    // upgrade is running.
    if (cue.isUpgrading())
        return CueAction{L10N("Finish now"), cue.PriceToUpgradeNow(), [&cue] {
                             if (!cue.PayUpgradeNow()) return false;
                             UpgradeCardDialog::Show(cue);
                             return true;
                         }};
    if (cue.canBeUpgraded())
        return CueAction{L10N("Upgrade"), cue.currentUpgradeableParam().upgradePrice,
                         [&cue, place] {
                             if (!cue.PayUpgrade(place)) return false;
                             // An upgrade that takes time is still running here, so its dialog
                             // waits. One that was done at once shows it now.
                             if (!cue.isUpgrading()) UpgradeCardDialog::Show(cue);
                             return true;
                         },
                         HowLongUpgradeTakes(cue), true};
    return {};
}

std::optional<TimeSpan> TimeUntilReady(const PoolCueDefinition& cue) {
    // A moment that has already passed gives a wait of zero, not a negative one.
    const auto atLeastNone = [](TimeSpan left) { return TimeSpan{std::max<Ticks>(0, left.ticks)}; };
    if (!cue.isOwned()) return {};
    if (!cue.hasArrived()) return atLeastNone(cue.timeLeftUntilArrival());
    // For a broken cue the repair's time counts and a running upgrade is left out, as in
    // NextCueAction. A broken cue whose repair hasn't begun has no time to show.
    if (cue.isBroken() && cue.isBeingRepaired()) return cue.timeLeftUntilRepaired(RepairClock());
    if (!cue.isBroken() && cue.isUpgrading()) return atLeastNone(cue.timeLeftUntilUpgrade());
    return {};
}

float CueHealth(const PoolCueDefinition& cue) {
    // An intact cue loses health with each game: 15 games of a threshold of 60 leave 0.75. During
    // a repair the health rises with the time gone by: with 900 of 3600 seconds left it is 0.75
    // again.
    if (!cue.isBroken())
        return 1 - static_cast<float>(cue.collectableItem().numOfGamesSinceLastRepair) /
                       static_cast<float>(cue.cueBreakThreshold());
    if (!cue.isBeingRepaired()) return 0;
    // The time left is in ticks and the duration in seconds, so the duration is converted before
    // dividing.
    return 1 - static_cast<float>(cue.timeLeftUntilRepaired(RepairClock()).ticks) /
                   static_cast<float>(cue.secondsToRepairCue() * ticksPerSecond);
}

int MatchesTillWorn(const PoolCueDefinition& cue) {
    if (!cue.isOwned() || cue.isDefaultCue) return 0;
    // With a threshold of 60 and 15 games played, 45 are left. Games beyond the threshold give 0.
    return std::max(0, cue.cueBreakThreshold() - cue.collectableItem().numOfGamesSinceLastRepair);
}

L10NString CueAdvice(const PoolCueDefinition& cue) {
    // The first case that fits wins, so the order matters. Borrowed cues come first, whatever else
    // is true of them, and a lender who isn't found is named by his id.
    if (cue.isBorrowed()) {
        const std::string& id = cue.borrowDescription._borrowerID;
        const CareerPoolAIPlayer* lender = PoolAIPlayers::instance()->GetCareerPoolAIPlayer(id);
        return Loc::Format("{0} lends it to you: {1}", lender ? lender->playerName : id,
                           L10N(cue.borrowMessage()));
    }
    if (cue.isPremiumLocked()) return cue.premiumLockExplanation();
    // Where the catalogue has no card shop, a special cue is described by what makes it special.
    // This must come before the next check, which would otherwise send the player looking for its
    // cards.
    const bool isSoldWhole = !cue.isOwned() && !cue.config().isCardShopEnabled;
    if (isSoldWhole && cue.isSpecial()) return cue.specialDescriptionLabelText();
    if (!cue.isOwned() && !cue.isPremium()) return WhereToFind(cue);
    if (const auto left = TimeUntilReady(cue))
        return Loc::Format("Ready in {0}", KoruFormat::FormatTimeSpan(*left));
    if (cue.isOwned() && cue.isBroken()) return L10N("Worn out: it plays worse until it is repaired.");
    return cue.isSpecial() ? cue.specialDescriptionLabelText() : L10N(cue.description);
}

L10NString MissingCards(const PoolCueDefinition& cue) {
    if (!cue.isOwned() || cue.isMaxCollectableLevelReached()) return L10N("");
    // Counts the cards collected at the current level against those the next one needs: 7 of 10
    // leave 3 missing. None missing, or more than enough, gives an empty text.
    const int missing = cue.numCardsForNextUpgrade() - cue.collectableItem().currentLevelCollectedCount;
    if (missing < 1) return L10N("");
    return Loc::Format(
        Loc::StrPlural("Find {0} more card to upgrade!", missing, "Find {0} more cards to upgrade!"),
        missing);
}
