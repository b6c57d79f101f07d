/*
 * Plain records for special offers, in two trees that meet at one point. InAppPromotionDB holds
 * the offers: an offer points to its bundle, timer, filters and button settings, and lists its
 * widgets. InAppPromotionDAO holds the player's side, with counters and times for an offer and a
 * pointer to the offer itself. No method here checks or converts anything, so users must handle
 * null pointers and unset values themselves. Strings start as an empty string that is present, so
 * has_value() is true even for a field that nobody has filled.
 */
#pragma once

#include "records/Record.h"
#include "records/models/Geometry.h"

namespace ProtoModels::Snooker {

// One condition of a filter. isOpposite belongs to this condition alone, while connectType is kept
// one level up, in FilterLists, and so belongs to a whole group of conditions.
struct AccessFilter {
    int32_t type = 0;
    std::optional<std::string> parameter = "";
    bool isOpposite = false;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

struct TimerInfo {
    std::optional<std::string> startTime = "";
    std::optional<std::string> endTime = "";
    int32_t durationHours = 0;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// Special offers, as the server defines them.
struct InAppPromotionDB {
    // position, scale and color are null until set and need a check before use. A new widget has
    // isVisible false and textScale 0, not 1, so neither is a neutral default.
    struct UIWidgetSetting {
        int32_t settingType = 0;
        std::shared_ptr<InternalVector2> position;
        std::shared_ptr<InternalVector2> scale;
        bool isVisible = false;
        std::optional<std::string> styleName = "";
        float textSlant = 0;
        float textScale = 0;
        bool isTimer = false;
        bool isConnectedToPrice = false;
        std::optional<std::string> textExpression = "";
        std::optional<std::string> spriteName = "";
        std::shared_ptr<InternalColor> color;
        int32_t spriteType = 0;
        int32_t depth = 0;
        // Text in spite of its name, so it cannot be tested as a flag: has_value() is true from
        // the start, even while the string is empty.
        std::optional<std::string> isChanging = "";
        std::optional<std::string> visibilityExpression = "";
        float invokeIntervalSeconds = 0;
        std::optional<std::string> actionLinkURL = "";
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct InAppObject {
        std::optional<std::string> name = "";
        std::optional<std::string> productId = "";
        int32_t getsCoins = 0;
        int32_t getsDollars = 0;
        int32_t getsTokens = 0;
        RecordList<std::string> getsCues = emptyList;
        std::optional<std::string> buysItemString = "";
        bool isItemActive = false;
        int32_t item = 0;
        bool isConsumable = false;
        int32_t cost = 0;
        std::optional<std::string> currency = "";
        int32_t type = 0;
        std::optional<std::string> styleName = "";
        bool useOnlyTitle = false;
        std::optional<std::string> titleText = "";
        bool useDuration = false;
        // Hours, minutes and seconds are separate numbers and nothing here carries between them:
        // 90 in durationMinutes stays 90 and does not become 1 hour and 30 minutes.
        int32_t durationHours = 0;
        int32_t durationMinutes = 0;
        int32_t durationSec = 0;
        bool refilEnergyWithPurchase = false;
        float refilEnergyMult = 0;
        int32_t energyDrinks = 0;
        std::optional<std::string> bonusMessage = "";
        std::optional<std::string> bonusTagMessage = "";
        std::optional<std::string> energyMessage = "";
        int32_t getsChips = 0;
        std::optional<std::string> discountProductId = "";
        std::optional<std::string> prefabName = "";
        int32_t numStacks = 0;
        std::optional<std::string> overrideChipLineMessage = "";
        bool oneTimePurchase = false;
        bool freeItem = false;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct FilterLists {
        int32_t connectType = 0;
        RecordList<AccessFilter> conditions = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    // Filters nest two deep: OrFilters lists groups, and a group lists its AccessFilter
    // conditions. Either list may be empty, so code that evaluates them needs an answer for no
    // groups and for a group without conditions.
    struct FilterInfo {
        RecordList<FilterLists> OrFilters = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct PromotionUISetting {
        std::shared_ptr<InternalVector2> buttonPosition;
        std::shared_ptr<InternalVector2> buttonScale;
        bool buttonVisibility = false;
        std::optional<std::string> buttonStyle = "";
        std::shared_ptr<InternalVector2> timerPosition;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct InAppPromotion {
        std::optional<std::string> Id = "";
        bool inUse = false;
        // Null until set, like the other pointers of an offer. Copying an offer copies the
        // pointers alone, so both copies then share one bundle, timer and filter tree, and a
        // change through one shows in the other.
        std::shared_ptr<InAppObject> PromotionBundle;
        std::optional<std::string> DisplayImageUrl = "";
        std::optional<std::string> RedirectLink = "";
        std::optional<std::string> RequireVersion = "";
        bool isTimeLimited = false;
        std::shared_ptr<TimerInfo> timer;
        std::shared_ptr<FilterInfo> filterInfo;
        std::shared_ptr<PromotionUISetting> UISettings;
        std::optional<std::string> filterString = "";
        int32_t requireMinVersion = 0;
        bool canPurchase = false;
        bool isDisposable = false;
        std::optional<std::string> autoPromoteFilterString = "";
        std::optional<std::string> requireUpgradeExpression = "";
        std::optional<std::string> priorityExpression = "";
        bool useUIWidgetsSettings = false;
        RecordList<UIWidgetSetting> uiWidgets = emptyList;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<InAppPromotion> promotionList = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

// What the player has seen of them. Kept in "in_app_promotion.bytes".
struct InAppPromotionDAO {
    struct PromotionPersistentObject {
        std::optional<std::string> promotionID = "";
        // Named in ticks, while the later times are named timestamps. All are int64_t, so the
        // compiler does not catch a mix of the two.
        int64_t ticksWhenFirstSeen = 0;
        bool isSeen = false;
        // Shared ownership keeps the offer alive for as long as this record holds it, whatever
        // happens to promotionList.
        std::shared_ptr<InAppPromotionDB::InAppPromotion> promotionObject;
        bool isCurrentlyOnServer = false;
        int64_t timestampWhenGotData = 0;
        int64_t timestampWhenLastSeen = 0;
        int64_t timestampWhenLastAutoPromote = 0;
        int64_t timesCounterAutoPromotion = 0;
        int64_t timesCounterSeen = 0;
        int64_t timesCounterPurchase = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    struct ABBucket {
        std::optional<std::string> bucketName = "";
        int32_t bucketIndex = 0;
        Bytes unknownFields;

        static const RecordTable recordTable;
    };

    RecordList<PromotionPersistentObject> promotions = emptyList;
    int64_t lastRefreshTime = 0;
    RecordList<ABBucket> abBuckets = emptyList;
    Bytes unknownFields;

    static const RecordTable recordTable;
};

} // namespace ProtoModels::Snooker
