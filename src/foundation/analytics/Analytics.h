#pragma once

#include "base/EnumNames.h"
#include "foundation/analytics/Subject.h"
#include "foundation/core/KoruNotificationCenter.h"

#include <string>

// What happens to the player, as small events. Whoever sees it happen builds one and sends it:
//     Analytics::CueBoughtEvent(&cue).Send();
// All listeners run inside the call; nobody keeps the event. It may concern things of rooms above: those
// travel as Subjects, which a listener asks for by their class.
namespace Analytics {

struct EventBase : BusEvent {
    virtual void Send();
};

enum class Location { Achievements };

// ---- Achievements and the career ----

struct AchievementCompleteEvent : EventBase {
    explicit AchievementCompleteEvent(Subject achievement) : achievement(achievement) {}
    Subject achievement; // GameAchievementBase
};

// The first win against a boss.
struct BossStagePassedEvent : EventBase {
    BossStagePassedEvent(int cityIndex, int playerIndex, int triesToPass)
        : cityIndex(cityIndex), playerIndex(playerIndex), triesToPass(triesToPass) {}
    int cityIndex, playerIndex, triesToPass;
};

struct BossStagePlayedEvent : EventBase {
    int cityIndex = 0, playerIndex = 0, cityTries = 0, playerTries = 0, cashSpent = 0, rewindsUsed = 0;
    bool isWin = false;
    int timesWon = 0;
};

// The player pays to play the boss at once.
struct PlayNowEvent : EventBase {
    PlayNowEvent(int playerIndex, int cityIndex, int cashSpent)
        : playerIndex(playerIndex), cityIndex(cityIndex), cashSpent(cashSpent) {}
    int playerIndex, cityIndex, cashSpent;
};

struct ChallengesEvent : EventBase {
    enum class EventType { Start, End, Won, Failed, CueStarsIncrease };

    ChallengesEvent(EventType eventType, Subject stage, Subject match)
        : eventType(eventType), stage(stage), match(match) {}
    EventType eventType;
    Subject stage; // StageDefinition
    Subject match; // PoolMatch
    int prevStars = 0, curStars = 0;
    Subject cueToApply; // PoolCueDefinition
    bool isCueUpgraded = false;
};

struct VariableStageEvent : EventBase {
    enum class EventType { Start, End, Won, Failed, CueStarsIncrease, BuyMoreTurns };

    VariableStageEvent(EventType eventType, Subject stage, Subject match)
        : eventType(eventType), stage(stage), match(match) {}
    EventType eventType;
    Subject stage; // VariableCareerConfig's Stage
    Subject match; // PoolMatch
};

struct VariableCareerStagePassed : EventBase {
    explicit VariableCareerStagePassed(Subject stage) : stage(stage) {}
    Subject stage; // VariableCareerConfig's Stage
};

struct SideQuestEvent : EventBase {
    enum class EventType { Start, End, Won, Failed, CueStarsIncrease, OpenBox };

    SideQuestEvent(EventType eventType, Subject sideQuest, Subject sideQuestStage, Subject match)
        : eventType(eventType), sideQuest(sideQuest), sideQuestStage(sideQuestStage), match(match) {}
    EventType eventType;
    Subject sideQuest, sideQuestStage; // SideQuest and its SideQuestStage
    Subject match;                     // PoolMatch; none for a box
    int prevStars = 0, curStars = 0;
};

struct RewindEvent : EventBase {
    RewindEvent(Subject stage, int rewinds) : stage(stage), rewinds(rewinds) {}
    Subject stage; // StageDefinition
    int rewinds;
};

// ---- The match ----

struct CameraChangedEvent : EventBase {
    CameraChangedEvent(bool isTopView, Subject match) : isTopView(isTopView), match(match) {}
    bool isTopView;
    Subject match; // PoolMatch
};

// ---- Cues and chalk ----

struct ChalkBoughtEvent : EventBase {
    explicit ChalkBoughtEvent(Subject offer) : offer(offer) {}
    Subject offer; // PricedOffer
};

struct CueBoughtEvent : EventBase {
    explicit CueBoughtEvent(Subject cueConfig) : cueConfig(cueConfig) {}
    Subject cueConfig; // PoolCueDefinition
};

struct CueBuyCardEvent : EventBase {
    CueBuyCardEvent(Subject cue, Subject price, bool wasCueOwned)
        : cue(cue), price(price), wasCueOwned(wasCueOwned) {}
    Subject cue;   // PoolCueDefinition
    Subject price; // SingleCurrencyPrice
    bool wasCueOwned;
};

struct CueOwnedEvent : EventBase {
    CueOwnedEvent(Subject cue, bool isPurchased) : cue(cue), isPurchased(isPurchased) {}
    Subject cue; // PoolCueDefinition
    bool isPurchased;
};

struct CueUpgradeAvailableEvent : EventBase {
    CueUpgradeAvailableEvent(Subject cue, Subject price, int level) : cue(cue), price(price), level(level) {}
    Subject cue;   // PoolCueDefinition
    Subject price; // SingleCurrencyPrice
    int level;
};

struct CueUpgradeEvent : EventBase {
    CueUpgradeEvent(Subject cue, Subject price, int level, std::string place)
        : cue(cue), price(price), level(level), place(std::move(place)) {}
    Subject cue;   // PoolCueDefinition
    Subject price; // SingleCurrencyPrice
    int level;
    std::string place; // the screen
};

// A running upgrade is finished at once for a price.
struct CueUpgradeNowEvent : EventBase {
    CueUpgradeNowEvent(Subject cue, Subject price, int level, std::string place)
        : cue(cue), price(price), level(level), place(std::move(place)) {}
    Subject cue;   // PoolCueDefinition
    Subject price; // SingleCurrencyPrice
    int level;
    std::string place;
};

// ---- Economy ----

struct EnergyDialogEvent : EventBase {
    enum class EventType { Open, Buy, Close };

    EnergyDialogEvent(EventType eventType, Subject settings, int spent = 0, Subject energyPackConfig = {})
        : eventType(eventType), settings(settings), spent(spent), energyPackConfig(energyPackConfig) {}
    EventType eventType;
    Subject settings; // EnergyDialogSettings
    int spent;
    Subject energyPackConfig; // EnergyPackConfig
};

// After a purchase in the store.
struct IAPEvent : EventBase {
    IAPEvent(Subject response, Subject inAppObject, Subject layerSettings)
        : response(response), inAppObject(inAppObject), layerSettings(layerSettings) {}
    Subject response;      // PurchaseResponse
    Subject inAppObject;   // InAppObject
    Subject layerSettings; // CurrencyPurchaseLayer's Settings
};

struct LootboxEvent : EventBase {
    enum class EventType { Bought, Speedup };

    template<class BoxType, class Subtype>
    LootboxEvent(EventType eventType, BoxType boxType, Subtype subtype, int season, Subject price)
        : eventType(eventType), boxType(EnumText(boxType)), subtype(EnumText(subtype)), season(season),
          price(price) {}
    EventType eventType;
    std::string boxType, subtype; // their names
    int season;
    Subject price; // SingleCurrencyPrice
};

struct SourceEvent : EventBase {
    SourceEvent(Location location, Subject amount) : location(location), amount(amount) {}
    Location location;
    Subject amount; // SingleCurrencyPrice
};

// ---- Multiplayer and online events ----

struct MultiplayerStartEvent : EventBase {
    explicit MultiplayerStartEvent(Subject room) : room(room) {}
    Subject room; // RoomInfo
};

struct MultiplayerEndEvent : EventBase {
    MultiplayerEndEvent(Subject room, bool isWin) : room(room), isWin(isWin) {}
    Subject room; // RoomInfo
    bool isWin;
};

struct MultiplyerLobbyEvent : EventBase {
    enum class EventType { MatchFound, Quit };

    MultiplyerLobbyEvent(EventType eventType, Subject roomInfo, float timeToConnectSec, bool isPause,
                         Subject gameParams = {})
        : eventType(eventType), roomInfo(roomInfo), timeToConnectSec(timeToConnectSec), isPause(isPause),
          gameParams(gameParams) {}
    EventType eventType;
    Subject roomInfo; // RoomInfo
    float timeToConnectSec;
    bool isPause;       // left because the application was paused
    Subject gameParams; // PoolGameParams
};

struct OnlineBattlingStartEvent : EventBase {
    OnlineBattlingStartEvent(std::string opponentId, std::string matchId, Subject room)
        : opponentId(std::move(opponentId)), matchId(std::move(matchId)), room(room) {}
    std::string opponentId, matchId;
    Subject room; // RoomInfo
};

struct OnlineBattlingWinEvent : EventBase {
    OnlineBattlingWinEvent(std::string opponentId, std::string matchId)
        : opponentId(std::move(opponentId)), matchId(std::move(matchId)) {}
    std::string opponentId, matchId;
};

struct OnlineEventsEvent : EventBase {
    enum class EventType { Start, End, Won, Failed };

    OnlineEventsEvent(EventType eventType, Subject onlineEvent, Subject match)
        : eventType(eventType), onlineEvent(onlineEvent), match(match) {}
    EventType eventType;
    Subject onlineEvent; // OnlineEvent
    Subject match;       // PoolMatch
};

struct ServerChallengeEvent : EventBase {
    enum class EventType { Start, End, Won, Failed };

    ServerChallengeEvent(EventType eventType, Subject challenge, Subject match)
        : eventType(eventType), challenge(challenge), match(match) {}
    EventType eventType;
    Subject challenge; // ServerChallenge
    Subject match;     // PoolMatch
};

// ---- Promotions, links, ratings and friends ----

struct OpenLinkEvent : EventBase {
    explicit OpenLinkEvent(std::string linkUrl) : linkUrl(std::move(linkUrl)) {}
    std::string linkUrl;
};

struct OpenPromotionEvent : EventBase {
    explicit OpenPromotionEvent(std::string promotionID) : promotionID(std::move(promotionID)) {}
    std::string promotionID;
};

struct PromotionFirstSeenEvent : EventBase {
    explicit PromotionFirstSeenEvent(std::string promotionID) : promotionID(std::move(promotionID)) {}
    std::string promotionID;
};

struct PurchasePromotionEvent : EventBase {
    explicit PurchasePromotionEvent(std::string promotionID) : promotionID(std::move(promotionID)) {}
    std::string promotionID;
};

struct RateEvent : EventBase {
    enum class RateType { RateOpen, RateSuccess, RateLater, RateFail };

    explicit RateEvent(RateType rateType) : rateType(rateType) {}
    RateType rateType;
};

struct StarRateEvent : EventBase {
    explicit StarRateEvent(int rating) : rating(rating) {}
    int rating;
};

struct FBEvent : EventBase {
    enum class EventType { DialogOpen, LoginStart, LoginSuccess, LoginFail };

    explicit FBEvent(EventType eventType) : eventType(eventType) {}
    EventType eventType;
};

struct FBSendFriendRequestEvent : EventBase {
    explicit FBSendFriendRequestEvent(int friendCount) : friendCount(friendCount) {}
    int friendCount;
};

struct VideoShareOpen : EventBase {
    explicit VideoShareOpen(Subject video) : video(video) {}
    Subject video; // VideoManager's Video
};

struct VideoUploadEvent : EventBase {
    VideoUploadEvent(int videoId, Subject video) : videoId(videoId), video(video) {}
    int videoId;
    Subject video; // VideoManager's Video
};

} // namespace Analytics
