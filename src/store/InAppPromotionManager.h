#pragma once

#include "foundation/core/AppVersioning.h"
#include "foundation/core/AssetSingleton.h"
#include "foundation/core/Singleton.h"
#include "foundation/records/Kept.h"
#include "records/models/goods/InAppPromotionDB.h"
#include "store/InAppPurchase.h"

#include <optional>

// Whom an offer is for.
struct AccessFilter {
    enum class AccessFilterType { Own, AboveLevel, InState };
    friend ENUM_NAMES(AccessFilterType, Own, AboveLevel, InState);
    enum class FilterConnectionType { And, Or };
    friend ENUM_NAMES(FilterConnectionType, And, Or);

    AccessFilterType type = AccessFilterType::Own;
    std::string parameter; // an item, a level, or a state: "Buyer", "Online" after a match in a room
    bool isOpposite = false;
    FIELDS(AccessFilter, NoBase, type, parameter, isOpposite)

    bool IsPassed() const;
};

struct FilterLists {
    AccessFilter::FilterConnectionType connectType = AccessFilter::FilterConnectionType::And;
    std::vector<AccessFilter> conditions;
    FIELDS(FilterLists, NoBase, connectType, conditions)

    bool IsPassed() const;
};

// A special offer: a bundle, a link, or both, perhaps for a time.
struct InAppPromotion {
    struct TimerInfo {
        std::string startTime, endTime; // "12/24/2026 18:00:00", UTC
        int durationHours = 0;          // without an end; from when it was first seen, without a start
        FIELDS(TimerInfo, NoBase, startTime, endTime, durationHours)
    };
    struct FilterInfo {
        std::vector<FilterLists> OrFilters; // one of them is enough
        FIELDS(FilterInfo, NoBase, OrFilters)
    };
    std::string Id;
    bool inUse = true;
    InAppObject PromotionBundle; // without a productId there is none
    std::string DisplayImageUrl, RedirectLink;
    bool isTimeLimited = false;
    TimerInfo timer;
    FilterInfo filterInfo;
    int requireMinVersion = 0;
    FIELDS(InAppPromotion, NoBase, Id, inUse, PromotionBundle, DisplayImageUrl, RedirectLink, isTimeLimited,
           timer, filterInfo, requireMinVersion)

    bool hasBundle() const { return !PromotionBundle.productId.empty(); }
    bool needsUpdate() const { return requireMinVersion > AppVersioning::PromotionVersion(); }
};

// The offers that the game brings along, for players whose server names none.
class InAppPromotionDB : public AssetSingleton<InAppPromotionDB> {
public:
    std::vector<InAppPromotion> promotionList;
    FIELDS(InAppPromotionDB, DataAsset, promotionList)
};

// Which offers are there for this player, and what he has made of them.
class InAppPromotionManager : public Singleton<InAppPromotionManager> {
public:
    void RequestServer(); // `onChange` comes when it has answered
    Event<> onChange;

    const std::vector<InAppPromotion>& All() const {
        return fromServer ? *fromServer : InAppPromotionDB::instance()->promotionList;
    }
    std::vector<const InAppPromotion*> Active() const;
    std::optional<Ticks> End(const InAppPromotion& promotion) const; // none: it stays

    void SetSeen(const InAppPromotion& promotion);
    void Buy(const InAppPromotion& promotion); // what is free comes at once, and once
    // What the player has chosen last among the offers with this id. The store may tell of his purchase only
    // after a restart, when the offer itself is over.
    std::unique_ptr<InAppObject> Chosen(const std::string& productId) const;
    void ForgetChosen(const std::string& productId); // he wants the product of that id, or nothing
    void FollowLink(const InAppPromotion& promotion) const;

private:
    using Log = ProtoModels::Snooker::InAppPromotionDAO;
    const Log::PromotionPersistentObject* Find(const InAppPromotion& promotion) const;
    Log::PromotionPersistentObject& Entry(Log& log, const InAppPromotion& promotion) const;
    bool IsActive(const InAppPromotion& promotion) const;
    Ticks Start(const InAppPromotion& promotion) const;

    Kept<Log> seen{"in_app_promotion.bytes"};
    std::optional<std::vector<InAppPromotion>> fromServer;
    Subscription answers, purchases;
};
