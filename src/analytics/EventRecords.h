#pragma once

#include "foundation/analytics/Analytics.h"
#include "foundation/analytics/CustomEvent.h"

#include <string>

class AWSFirehoseAnalytics;

// Turns what happens to the player into records for the statistics. All share one small set of keys, so a key
// can mean different things: "level_times_played" of "star_rate" is the number of stars.
class EventRecords {
public:
    explicit EventRecords(AWSFirehoseAnalytics& sender);

private:
    // Matches.
    void OnStage(const Analytics::ChallengesEvent& event);
    void OnVariableStage(const Analytics::VariableStageEvent& event);
    void OnSideQuest(const Analytics::SideQuestEvent& event);
    void OnServerChallenge(const Analytics::ServerChallengeEvent& event);
    void OnOnlineEvent(const Analytics::OnlineEventsEvent& event);
    void OnBossPassed(const Analytics::BossStagePassedEvent& event);
    void OnBossPlayed(const Analytics::BossStagePlayedEvent& event);
    void OnPlayNow(const Analytics::PlayNowEvent& event);
    void OnCameraChanged(const Analytics::CameraChangedEvent& event);

    // Cues, boxes, energy and money.
    void OnCueBought(const Analytics::CueBoughtEvent& event);
    void OnCueOwned(const Analytics::CueOwnedEvent& event);
    void OnUpgradeAvailable(const Analytics::CueUpgradeAvailableEvent& event);
    void OnUpgrade(const Analytics::CueUpgradeEvent& event);
    void OnUpgradeNow(const Analytics::CueUpgradeNowEvent& event);
    void OnChalkBought(const Analytics::ChalkBoughtEvent& event);
    void OnLootBox(const Analytics::LootboxEvent& event);
    void OnEnergy(const Analytics::EnergyDialogEvent& event);
    void OnPurchase(const Analytics::IAPEvent& event);

    // Other players.
    void OnLobby(const Analytics::MultiplyerLobbyEvent& event);
    void OnRoomStart(const Analytics::MultiplayerStartEvent& event);
    void OnRoomEnd(const Analytics::MultiplayerEndEvent& event);
    void OnBattleStart(const Analytics::OnlineBattlingStartEvent& event);
    void OnBattleWon(const Analytics::OnlineBattlingWinEvent& event);

    // Links, promotions, ratings.
    void OnLink(const Analytics::OpenLinkEvent& event);
    void OnPromotion(const Analytics::OpenPromotionEvent& event);
    void OnPromotionSeen(const Analytics::PromotionFirstSeenEvent& event);
    void OnPromotionBought(const Analytics::PurchasePromotionEvent& event);
    void OnAchievement(const Analytics::AchievementCompleteEvent& event);
    void OnStars(const Analytics::StarRateEvent& event);

    // An event with one or two names and nothing else.
    void Record(const std::string& eventName, const CustomEvent::Pairs<std::string>& attributes,
                const CustomEvent::Pairs<double>& metrics = {});
    template<class E>
    void RecordUpgrade(const std::string& eventName, const E& event, const std::string& place);

    AWSFirehoseAnalytics& sender;
    KoruNotificationCenter::EventDispatcher listeners;
};
