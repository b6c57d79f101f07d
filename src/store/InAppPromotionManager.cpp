/*
 * Decides which promotions the player is offered at this moment and remembers what he did with
 * them. RequestServer turns the server's records into promotions and replaces the earlier list if
 * they can all be read. IsActive joins a promotion's timer, filters and bundle with its entry in
 * the seen log, which is found by the promotion's Id. SetSeen and Buy write to that log, so they
 * also affect when an offer ends and whether a free one is still there. Chosen gives back the
 * bundle that Buy noted for a product.
 */
#include "store/InAppPromotionManager.h"

#include "economy/PlayerInventory.h"
#include "engine/core/GameClock.h"
#include "engine/text/Numbers.h"
#include "foundation/analytics/Analytics.h"
#include "foundation/core/KoruUrlLink.h"
#include "foundation/records/SnookerProtoConverter.h"
#include "foundation/requests/ServerAppSettings.h"
#include "profile/KoruPlayerSettings.h"

#include <algorithm>

DESCRIBED(InAppPromotionDB)

// -- For whom

bool AccessFilter::IsPassed() const {
    const KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    const auto holds = [&] {
        switch (type) {
        case AccessFilterType::Own:
            return PlayerInventory::instance()->IsOwned(parameter);
        case AccessFilterType::AboveLevel:
            // The stored level counts from 0, so a parameter of 5 passes from 5.0 on, which the
            // player sees as level 6. A parameter that is no number counts as 0.
            return player.Model().rankLevelDouble >= Text::ToInt(parameter).value_or(0); // shown from 1 on
        case AccessFilterType::InState:
            return parameter == "Buyer"    ? !player.Model().purchases.empty()
                   : parameter == "Online" ? player.MultiplayerGamesPlayed() > 0
                                           : false;
        }
        return false;
    };
    // Turns the result round for opposite filters: Own then passes for those who don't have the
    // item. A state with an unknown name doesn't hold, so its opposite passes.
    return holds() != isOpposite;
}

// A list without conditions passes when joined by And, but fails when joined by Or.
bool FilterLists::IsPassed() const {
    const auto isPassed = [](const AccessFilter& filter) { return filter.IsPassed(); };
    return connectType == AccessFilter::FilterConnectionType::And ? std::ranges::all_of(conditions, isPassed)
                                                                  : std::ranges::any_of(conditions, isPassed);
}

// -- From the server

namespace {

using PromotionRecord = ProtoModels::Snooker::InAppPromotionDB::InAppPromotion;
using BundleRecord = ProtoModels::Snooker::InAppPromotionDB::InAppObject;

bool IsChosen(const ProtoModels::Snooker::InAppPromotionDAO::PromotionPersistentObject& offer,
              const std::string& productId) {
    // Both the noted offer and its bundle may be missing, so they are tested before the product is
    // compared.
    const auto& chosen = offer.promotionObject;
    return chosen && chosen->PromotionBundle && chosen->PromotionBundle->productId == productId;
}

// Turns a number from the server into an enumerator. It relies on values that run from 0 to last
// without gaps, so an enumerator added at the end has to be named in the calls as well. Anything
// outside throws, which makes RequestServer drop the whole answer.
template<class T> T Known(int32_t number, T last) {
    if (number < 0 || number > static_cast<int32_t>(last))
        throw SnookerProtoConverter::CantConvertException();
    return static_cast<T>(number);
}

InAppPromotion FromRecord(const PromotionRecord& record) {
    InAppPromotion promotion{.Id = record.Id.value_or(""),
                             // for whom it is, a text may say in a language that this game doesn't know
                             .inUse = record.inUse && record.filterString.value_or("").empty(),
                             .DisplayImageUrl = record.DisplayImageUrl.value_or(""),
                             .RedirectLink = record.RedirectLink.value_or(""),
                             .isTimeLimited = record.isTimeLimited,
                             .requireMinVersion = record.requireMinVersion};
    if (const auto bundle = SnookerProtoConverter::ToGame<InAppObject>(record.PromotionBundle.get()))
        promotion.PromotionBundle = *bundle;
    if (record.timer)
        promotion.timer = {record.timer->startTime.value_or(""), record.timer->endTime.value_or(""),
                           record.timer->durationHours};
    // Without filters the promotion is for everybody; IsActive takes an empty OrFilters that way.
    if (!record.filterInfo) return promotion;
    for (const auto& list : record.filterInfo->OrFilters) {
        FilterLists& filters = promotion.filterInfo.OrFilters.emplace_back();
        // This joins the conditions inside one list. Between the lists it is enough that one
        // passes.
        filters.connectType = Known(list->connectType, AccessFilter::FilterConnectionType::Or);
        for (const auto& filter : list->conditions)
            filters.conditions.push_back({Known(filter->type, AccessFilter::AccessFilterType::InState),
                                          filter->parameter.value_or(""), filter->isOpposite});
    }
    return promotion;
}

} // namespace

void InAppPromotionManager::RequestServer() {
    ServerAppSettings& server = *ServerAppSettings::instance();
    // Subscribed before the request goes out, so that a quick answer isn't missed.
    answers = server.onRequestComplete.Subscribe([this](ServerRequest&) {
        const auto sent = ServerAppSettings::instance()->GetObject<ProtoModels::Snooker::InAppPromotionDB>(
            ServerAppSettings::PromotionPositionName, ServerAppSettings::PromotionFileType);
        if (!sent) return;
        // Built aside and moved in at the end: if the third record can't be converted, the first
        // two are dropped with it and the old list remains whole.
        std::vector<InAppPromotion> list;
        try {
            for (const auto& record : sent->promotionList)
                list.push_back(FromRecord(*record));
        } catch (const SnookerProtoConverter::CantConvertException&) {
            return; // of a later version; what there was stays
        }
        fromServer = std::move(list);
        onChange();
    });
    server.RequestServer();
}

// -- When

const InAppPromotionManager::Log::PromotionPersistentObject*
InAppPromotionManager::Find(const InAppPromotion& promotion) const {
    // Null means that nothing has been noted for this Id. An offer that reuses an old Id takes
    // over its counts and its first date.
    for (const auto& entry : seen->promotions)
        if (entry->promotionID == promotion.Id) return entry.get();
    return nullptr;
}

InAppPromotionManager::Log::PromotionPersistentObject&
InAppPromotionManager::Entry(Log& log, const InAppPromotion& promotion) const {
    for (const auto& entry : log.promotions)
        if (entry->promotionID == promotion.Id) return *entry;
    auto& entry = log.promotions.AddNew();
    entry.promotionID = promotion.Id;
    // Stamped once, when the entry is made. For a promotion without a start time this sets its
    // clock running, so make an entry only for something the player did.
    entry.ticksWhenFirstSeen = GameClock::Current().UtcNow();
    return entry;
}

Ticks InAppPromotionManager::Start(const InAppPromotion& promotion) const {
    // A fixed start wins, then the moment of the first entry. Without either it is now, so an
    // unseen offer has its full time ahead.
    if (const auto start = Text::ToTicks(promotion.timer.startTime, Text::dateAndTime)) return *start;
    const auto* entry = Find(promotion);
    return entry ? entry->ticksWhenFirstSeen : GameClock::Current().UtcNow();
}

std::optional<Ticks> InAppPromotionManager::End(const InAppPromotion& promotion) const {
    if (!promotion.isTimeLimited) return {};
    // A fixed end wins over the duration.
    if (const auto end = Text::ToTicks(promotion.timer.endTime, Text::dateAndTime)) return end;
    constexpr int longest = 100 * 365 * 24; // in numbers that the clock can hold
    // An offer first seen on Monday at noon with durationHours of 48 ends on Wednesday at noon.
    // The limit is 100 * 365 * 24 = 876000 hours.
    return Start(promotion) + 3600 * ticksPerSecond * std::min(promotion.timer.durationHours, longest);
}

bool InAppPromotionManager::IsActive(const InAppPromotion& promotion) const {
    const Ticks start = Start(promotion);
    const auto end = End(promotion);
    const Ticks now = GameClock::Current().UtcNow(); // last: who has not seen it yet begins with it
    const auto* entry = Find(promotion);
    // Applies to offers with a bundle: it is gone when the shop may not display it, or when it is
    // free and has been taken once.
    const bool isGone = promotion.hasBundle() &&
                        (!promotion.PromotionBundle.canBeDisplayedInShop() ||
                         (promotion.PromotionBundle.freeItem && entry && entry->timesCounterPurchase > 0));
    // An offer needs a bundle to buy or a link to follow. The end itself is outside the time, and
    // a start date matters only where there is an end.
    return promotion.inUse && !isGone && (promotion.hasBundle() || !promotion.RedirectLink.empty()) &&
           (!end || (start <= now && now < *end)) &&
           (promotion.filterInfo.OrFilters.empty() ||
            std::ranges::any_of(promotion.filterInfo.OrFilters,
                                [](const FilterLists& list) { return list.IsPassed(); }));
}

// The pointers lead into the list that All returns, so don't keep them beyond a change of that
// list.
std::vector<const InAppPromotion*> InAppPromotionManager::Active() const {
    std::vector<const InAppPromotion*> active;
    for (const InAppPromotion& promotion : All())
        if (IsActive(promotion)) active.push_back(&promotion);
    return active;
}

// -- What the player does

void InAppPromotionManager::SetSeen(const InAppPromotion& promotion) {
    // Looked up before the change, because Entry adds what is missing and the offer would then
    // seem known.
    const bool isFirst = !Find(promotion);
    seen.Change([&](Log& log) {
        auto& entry = Entry(log, promotion);
        entry.isSeen = true;
        entry.timesCounterSeen++;
        entry.timestampWhenLastSeen = ToUnixSeconds(GameClock::Current().UtcNow());
    });
    if (isFirst) Analytics::PromotionFirstSeenEvent(promotion.Id).Send();
}

void InAppPromotionManager::Buy(const InAppPromotion& promotion) {
    if (!IsActive(promotion)) return; // another finger was faster
    Analytics::OpenPromotionEvent(promotion.Id).Send();
    InAppPurchase& store = *InAppPurchase::instance();
    // Replaces the subscription of an earlier Buy, so just the latest one is counted. The
    // promotion is copied into it, since the list may be replaced before the store answers.
    purchases =
        store.onPurchased.Subscribe([this, promotion](const InAppPurchase::PurchaseResponse& response) {
            // The event also reports other products and failed purchases.
            if (response.productId != promotion.PromotionBundle.productId || !response.success()) return;
            seen.Change([&](Log& log) { Entry(log, promotion).timesCounterPurchase++; });
        });
    // Leaves one entry at most with a bundle for this product. Otherwise Chosen, which takes the
    // first it finds, could return that of an older offer.
    ForgetChosen(promotion.PromotionBundle.productId);
    seen.Change([&](Log& log) {
        // Noted before BuyOffer, so that Chosen has an answer once the store reports back. The
        // bundle alone is stored, not the rest of the promotion.
        auto& chosen = Entry(log, promotion).promotionObject = std::make_shared<PromotionRecord>();
        chosen->PromotionBundle = SnookerProtoConverter::ToRecord<BundleRecord>(&promotion.PromotionBundle);
    });
    store.BuyOffer(promotion.PromotionBundle);
}

// The caller owns the result, which is converted afresh from the log; null when no offer with this
// product is noted.
std::unique_ptr<InAppObject> InAppPromotionManager::Chosen(const std::string& productId) const {
    for (const auto& entry : seen->promotions)
        if (IsChosen(*entry, productId))
            return SnookerProtoConverter::ToGame<InAppObject>(entry->promotionObject->PromotionBundle.get());
    return nullptr;
}

void InAppPromotionManager::ForgetChosen(const std::string& productId) {
    for (const auto& entry : seen->promotions)
        if (IsChosen(*entry, productId))
            seen.Change(*entry, [](auto& offer) { offer.promotionObject = nullptr; });
}

void InAppPromotionManager::FollowLink(const InAppPromotion& promotion) const {
    // Sends the same event as Buy, but leaves no mark in the seen log.
    Analytics::OpenPromotionEvent(promotion.Id).Send();
    KoruUrlLink(promotion.RedirectLink).Open();
}
