/*
 * Assigns field numbers to three groups of records. InAppPromotionDB covers the promotions with
 * their filters, widgets and offered goods; InAppPromotionDAO covers what is remembered about each
 * promotion; AccessFilter and TimerInfo stand outside both. Numbers are local to a record, so each
 * list starts again at 1.
 */
#include "records/models/goods/InAppPromotionDB.h"

#include "records/RecordTable.h"

using namespace ProtoModels::Snooker;

RECORD(AccessFilter, FIELD(1, type), FIELD(2, parameter), FIELD(3, isOpposite));
// The end and the duration are separate values, and neither is derived from the other here.
RECORD(TimerInfo, FIELD(1, startTime), FIELD(2, endTime), FIELD(3, durationHours));
// Some settings come in two forms with a number each: filterInfo (9) and filterString (11),
// RequireVersion (6) and requireMinVersion (12), UISettings (10) and uiWidgets (19). Filling in
// one form leaves the other as it was.
RECORD(InAppPromotionDB::InAppPromotion, FIELD(1, Id), FIELD(2, inUse), FIELD(3, PromotionBundle),
       FIELD(4, DisplayImageUrl), FIELD(5, RedirectLink), FIELD(6, RequireVersion), FIELD(7, isTimeLimited),
       FIELD(8, timer), FIELD(9, filterInfo), FIELD(10, UISettings), FIELD(11, filterString),
       FIELD(12, requireMinVersion), FIELD(13, canPurchase), FIELD(14, isDisposable),
       FIELD(15, autoPromoteFilterString), FIELD(16, requireUpgradeExpression), FIELD(17, priorityExpression),
       FIELD(18, useUIWidgetsSettings), FIELD(19, uiWidgets));
RECORD(InAppPromotionDB::UIWidgetSetting, FIELD(1, settingType), FIELD(2, position), FIELD(3, scale),
       FIELD(4, isVisible), FIELD(5, styleName), FIELD(6, textSlant), FIELD(7, textScale), FIELD(8, isTimer),
       FIELD(9, isConnectedToPrice), FIELD(10, textExpression), FIELD(11, spriteName), FIELD(12, color),
       FIELD(13, spriteType), FIELD(14, depth), FIELD(15, isChanging), FIELD(16, visibilityExpression),
       FIELD(17, invokeIntervalSeconds), FIELD(18, actionLinkURL));
// Related members are not always adjacent: getsCoins to getsCues are 3 to 6, but getsChips is 27,
// and discountProductId is 28 while productId is 2. The duration is split over hours, minutes and
// seconds at 18 to 20, with useDuration before them at 17.
RECORD(InAppPromotionDB::InAppObject, FIELD(1, name), FIELD(2, productId), FIELD(3, getsCoins),
       FIELD(4, getsDollars), FIELD(5, getsTokens), FIELD(6, getsCues), FIELD(7, buysItemString),
       FIELD(8, isItemActive), FIELD(9, item), FIELD(10, isConsumable), FIELD(11, cost), FIELD(12, currency),
       FIELD(13, type), FIELD(14, styleName), FIELD(15, useOnlyTitle), FIELD(16, titleText),
       FIELD(17, useDuration), FIELD(18, durationHours), FIELD(19, durationMinutes), FIELD(20, durationSec),
       FIELD(21, refilEnergyWithPurchase), FIELD(22, refilEnergyMult), FIELD(23, energyDrinks),
       FIELD(24, bonusMessage), FIELD(25, bonusTagMessage), FIELD(26, energyMessage), FIELD(27, getsChips),
       FIELD(28, discountProductId), FIELD(29, prefabName), FIELD(30, numStacks),
       FIELD(31, overrideChipLineMessage), FIELD(32, oneTimePurchase), FIELD(33, freeItem));
// Filters take two records: this one has the single member OrFilters, and FilterLists pairs a
// connectType with its conditions.
RECORD(InAppPromotionDB::FilterInfo, FIELD(1, OrFilters));
RECORD(InAppPromotionDB::FilterLists, FIELD(1, connectType), FIELD(2, conditions));
// The timer has just a position here, while the button also has a scale, a visibility and a style.
RECORD(InAppPromotionDB::PromotionUISetting, FIELD(1, buttonPosition), FIELD(2, buttonScale),
       FIELD(3, buttonVisibility), FIELD(4, buttonStyle), FIELD(5, timerPosition));
RECORD(InAppPromotionDB, FIELD(1, promotionList));
// Holds promotionObject beside promotionID, so an entry carries more than a reference. The first
// sighting is named in ticks and the last as a timestamp, so check the units before subtracting
// one from the other.
RECORD(InAppPromotionDAO::PromotionPersistentObject, FIELD(1, promotionID), FIELD(2, ticksWhenFirstSeen),
       FIELD(3, isSeen), FIELD(4, promotionObject), FIELD(5, isCurrentlyOnServer),
       FIELD(6, timestampWhenGotData), FIELD(7, timestampWhenLastSeen),
       FIELD(8, timestampWhenLastAutoPromote), FIELD(9, timesCounterAutoPromotion),
       FIELD(10, timesCounterSeen), FIELD(11, timesCounterPurchase));
RECORD(InAppPromotionDAO::ABBucket, FIELD(1, bucketName), FIELD(2, bucketIndex));
// There is one lastRefreshTime for the whole record, apart from the timestampWhenGotData of each
// promotion.
RECORD(InAppPromotionDAO, FIELD(1, promotions), FIELD(2, lastRefreshTime), FIELD(3, abBuckets));
