#include "analytics/EventRecords.h"

#include "analytics/AWSFirehoseAnalytics.h"
#include "backend/challenges/ServerChallenge.h"
#include "backend/events/OnlineEvent.h"
#include "career/PlayerCareerStages.h"
#include "career/SideQuestDB.h"
#include "career/VariableCareerConfig.h"
#include "cues/ChalkDefinitionDB.h"
#include "cues/PoolCueConfig.h"
#include "economy/EnergyControlConfig.h"
#include "engine/core/Guarded.h"
#include "engine/text/Numbers.h"
#include "foundation/core/ConfigBase.h"
#include "foundation/requests/KoruServerRequestsBackend.h"
#include "foundation/requests/MailRequests.h"
#include "foundation/switches/KoruTest.h"
#include "modes/VariantPoolChallengeGameType.h"
#include "multiplayer/MultiplayerProfileData.h"
#include "multiplayer/RoomInfo.h"
#include "play/PoolMatch.h"
#include "play/PoolStarter.h"
#include "profile/GameAchievementBase.h"
#include "screens/energy/EnergyDialog.h"
#include "store/InAppPurchase.h"

#include <cmath>

namespace {

using Settings = EnergyDialog::EnergyDialogSettings;

constexpr const char* cash = "korudollars";

std::string NameOf(const SingleCurrencyPrice& price) { return std::string(EnumText(price.currency)); }

std::string StateOf(const PoolMatch& match) {
    switch (match.gameState) {
    case PoolMatch::GameState::Playing:
        return "Playing";
    case PoolMatch::GameState::Restart:
        return "Restart";
    case PoolMatch::GameState::Exit:
        return "Exit";
    }
    return {};
}

void AddPrice(CustomEvent& record, const SingleCurrencyPrice& price) {
    record.AddMetric("spent_amount", price.cost);
    record.AddAttribute("currency_type", NameOf(price));
}

// How an attempt went; nothing for matches of another kind.
template<class Mode> void AddAttempt(CustomEvent& record, const PoolMatch* match) {
    const auto* mode = match ? dynamic_cast<const Mode*>(match->gameType.Get()) : nullptr;
    if (!mode) return;
    record.AddMetric("play_duration_sec", mode->state.secondsPlayed);
    record.AddMetric("rewinds_used", mode->state.rewinds);
    record.AddMetric("spent_amount", mode->state.totalCashSpend);
    record.AddAttribute("currency_type", cash);
    record.AddMetric("shots_played", mode->state.shotsPlayed);
    if constexpr (requires { mode->NumPotsLeftToPassStage(); })
        record.AddMetric("pots_left_to_pass_stage", mode->NumPotsLeftToPassStage());
}

const PoolChallengeGameType* AttemptOf(const PoolMatch* match) {
    return match ? dynamic_cast<const PoolChallengeGameType*>(match->gameType.Get()) : nullptr;
}

void AddHistory(CustomEvent& record, const StageDefinition& stage) {
    const auto& score = stage.stageScore();
    record.AddMetric("end_stars", score.stars);
    if (!score.stats) return;
    record.AddMetric("level_times_played", score.stats->timesPlayed);
    record.AddMetric("level_times_played_since_score_increase", score.stats->timesPlayedSinceScoreIncrease);
    record.AddMetric("level_total_cash_spent", score.stats->totalCashSpent);
}

void AddMatch(CustomEvent& record, const PoolMatch& match) {
    record.AddAttribute("level_state", StateOf(match));
    if (const auto* attempt = AttemptOf(&match)) record.AddMetric("start_stars", attempt->state.startStars);
    AddAttempt<PoolChallengeGameType>(record, &match);
    const StageDefinition* stage =
        match.starter && match.starter->gameParams ? match.starter->gameParams->stage.get() : nullptr;
    if (!stage) return;
    record.AddAttribute("level_name", stage->stageId);
    AddHistory(record, *stage);
}

void AddEnergyDialog(CustomEvent& record, const Settings& dialog) {
    record.AddAttribute("event_place", std::string(EnumText(dialog.callerType)));
    const auto* stage = dynamic_cast<const StageDefinition*>(dialog.stage);
    if (!stage) stage = PlayerCareerStages::instance()->ActiveStage();
    if (stage) record.AddAttribute("level_name", stage->stageId);
    record.AddAttribute("level_state", dialog.inAppBuy ? "in_app" : "none");
}

} // namespace

EventRecords::EventRecords(AWSFirehoseAnalytics& sender) : sender(sender) {
    const auto listen = [this](auto... handlers) { (listeners.AssignListener(this, handlers), ...); };
    listen(&EventRecords::OnStage, &EventRecords::OnVariableStage, &EventRecords::OnSideQuest,
           &EventRecords::OnServerChallenge, &EventRecords::OnOnlineEvent, &EventRecords::OnBossPassed,
           &EventRecords::OnBossPlayed, &EventRecords::OnPlayNow, &EventRecords::OnCameraChanged);
    listen(&EventRecords::OnCueBought, &EventRecords::OnCueOwned, &EventRecords::OnUpgradeAvailable,
           &EventRecords::OnUpgrade, &EventRecords::OnUpgradeNow, &EventRecords::OnChalkBought,
           &EventRecords::OnLootBox, &EventRecords::OnEnergy, &EventRecords::OnPurchase);
    listen(&EventRecords::OnLobby, &EventRecords::OnRoomStart, &EventRecords::OnRoomEnd,
           &EventRecords::OnBattleStart, &EventRecords::OnBattleWon);
    listen(&EventRecords::OnLink, &EventRecords::OnPromotion, &EventRecords::OnPromotionSeen,
           &EventRecords::OnPromotionBought, &EventRecords::OnAchievement, &EventRecords::OnStars);
    KoruNotificationCenter::instance()->AddEventDispatcher(listeners);
}

void EventRecords::Record(const std::string& eventName, const CustomEvent::Pairs<std::string>& attributes,
                          const CustomEvent::Pairs<double>& metrics) {
    CustomEvent record = sender.CreateEvent(eventName);
    for (const auto& [key, value] : attributes)
        record.AddAttribute(key, value.value_or(""));
    for (const auto& [key, value] : metrics)
        record.AddMetric(key, value.value_or(0));
    sender.RecordEvent(record);
}

// ---- Matches ----

void EventRecords::OnStage(const Analytics::ChallengesEvent& event) {
    using Type = Analytics::ChallengesEvent::EventType;
    const auto* stage = event.stage.As<StageDefinition>();
    const auto* match = event.match.As<PoolMatch>();
    if (!stage || !match || event.eventType == Type::End || event.eventType == Type::CueStarsIncrease) return;
    CustomEvent record = sender.CreateEvent(event.eventType == Type::Start ? "level_start"
                                            : event.eventType == Type::Won ? "level_pass"
                                                                           : "level_fail");
    record.AddAttribute("level_name", stage->stageId);
    record.AddAttribute("level_state", StateOf(*match));
    const PoolCueDefinition* cue = PoolCueConfig::instance()->GetUsedCue();
    const bool isWithCue = cue && ConfigBase::instance()->isCollectingWithStarsEnabled();
    const auto& params = match->starter->gameParams;
    if (const auto* attempt = AttemptOf(match))
        record.AddMetric("start_stars", isWithCue                       ? attempt->state.startStarsForCue
                                        : params && params->isEliteMode ? attempt->state.eliteStartStars
                                                                        : attempt->state.startStars);
    AddAttempt<PoolChallengeGameType>(record, match);
    AddHistory(record, *stage);
    if (isWithCue) record.AddMetric("end_stars", stage->StageScoreForCue(*cue).stars);
    record.AddAttribute("context", !params || !params->isEliteMode ? "normal"
                                   : params->isSuperEliteMode      ? "superelite"
                                                                   : "elite");
    if (cue) {
        record.AddAttribute("item_id", cue->cueName);
        if (KoruTest::isCueTypeAimType() && cue->isCollectable())
            record.AddAttribute("context", std::to_string(cue->currentUpgradeableParam().index));
    }
    sender.RecordEvent(record);
}

void EventRecords::OnVariableStage(const Analytics::VariableStageEvent& event) {
    using Type = Analytics::VariableStageEvent::EventType;
    if (event.eventType == Type::End || event.eventType == Type::CueStarsIncrease) return;
    CustomEvent record = sender.CreateEvent(event.eventType == Type::Start    ? "v_start"
                                            : event.eventType == Type::Won    ? "v_won"
                                            : event.eventType == Type::Failed ? "v_fail"
                                                                              : "v_buy_turns");
    if (const auto* level = event.stage.As<VariableStage>()) {
        const auto& variant = const_cast<VariableStage*>(level)->SelectedVariant();
        record.AddAttribute("level_name",
                            Text::Number(level->index, 6) + "_" + Text::Number(variant.index, 2));
        if (const auto challenge = variant.challenge()) record.AddAttribute("level_state", challenge->name);
        // What the weights of variants and options are learned from.
        std::string options;
        for (size_t set = 0; set < variant.optionSets.size(); set++)
            options +=
                (set > 0 ? "," : "") +
                std::to_string(const_cast<VariableStage*>(level)->SelectedOption(static_cast<int>(set)));
        record.AddAttribute("options", options);
        if (event.eventType != Type::Start) record.AddMetric("tries", level->TimesPlayed());
        AddAttempt<VariantPoolChallengeGameType>(record, event.match.As<PoolMatch>());
    }
    sender.RecordEvent(record);
}

void EventRecords::OnSideQuest(const Analytics::SideQuestEvent& event) {
    using Type = Analytics::SideQuestEvent::EventType;
    const auto* page = event.sideQuestStage.As<SideQuestStage>();
    const bool isRecorded =
        event.eventType == Type::Won || event.eventType == Type::Failed || event.eventType == Type::OpenBox;
    if (!page || !isRecorded) return;
    CustomEvent record = sender.CreateEvent(event.eventType == Type::Won      ? "sidequest_won"
                                            : event.eventType == Type::Failed ? "sidequest_fail"
                                                                              : "sidequest_box");
    record.AddAttribute("level_name", std::to_string(page->index));
    const auto* match = event.match.As<PoolMatch>();
    if (match) record.AddAttribute("level_state", StateOf(*match));
    if (AttemptOf(match)) record.AddMetric("start_stars", event.prevStars);
    AddAttempt<PoolChallengeGameType>(record, match);
    record.AddMetric("end_stars", event.curStars);
    sender.RecordEvent(record);
}

void EventRecords::OnServerChallenge(const Analytics::ServerChallengeEvent& event) {
    using Type = Analytics::ServerChallengeEvent::EventType;
    const auto* challenge = event.challenge.As<ServerChallenge>();
    const auto* match = event.match.As<PoolMatch>();
    if (!challenge || !match || (event.eventType != Type::Won && event.eventType != Type::Failed)) return;
    CustomEvent record =
        sender.CreateEvent(event.eventType == Type::Won ? "server_level_pass" : "server_level_fail");
    record.AddAttribute("level_name", challenge->challengeId());
    record.AddAttribute("level_state", StateOf(*match));
    AddAttempt<PoolChallengeGameType>(record, match);
    sender.RecordEvent(record);
}

void EventRecords::OnOnlineEvent(const Analytics::OnlineEventsEvent& event) {
    using Type = Analytics::OnlineEventsEvent::EventType;
    const auto* onlineEvent = event.onlineEvent.As<OnlineEvent>();
    const auto* match = event.match.As<PoolMatch>();
    if (!onlineEvent || !match || (event.eventType != Type::Won && event.eventType != Type::Failed)) return;
    CustomEvent record =
        sender.CreateEvent(event.eventType == Type::Won ? "online_level_pass" : "online_level_fail");
    record.AddAttribute("level_name", onlineEvent->eventId());
    record.AddAttribute("level_state", StateOf(*match));
    AddAttempt<PoolChallengeGameType>(record, match);
    sender.RecordEvent(record);
}

void EventRecords::OnBossPassed(const Analytics::BossStagePassedEvent& event) {
    Record("boss_pass",
           {{"level_name", std::to_string(event.cityIndex)}, {"item_id", std::to_string(event.playerIndex)}},
           {{"level_times_played", event.triesToPass}});
}

void EventRecords::OnBossPlayed(const Analytics::BossStagePlayedEvent& event) {
    Record("boss_played",
           {{"level_name", std::to_string(event.cityIndex)},
            {"item_id", std::to_string(event.playerIndex)},
            {"level_state", event.isWin ? "True" : "False"}},
           {{"level_times_played", event.playerTries},
            {"stages_passed", event.timesWon},
            {"rewinds_used", event.rewindsUsed},
            {"level_total_cash_spent", event.cashSpent}});
}

void EventRecords::OnPlayNow(const Analytics::PlayNowEvent& event) {
    Record("play_now",
           {{"level_name", std::to_string(event.cityIndex)}, {"item_id", std::to_string(event.playerIndex)}},
           {{"level_total_cash_spent", event.cashSpent}});
}

void EventRecords::OnCameraChanged(const Analytics::CameraChangedEvent& event) {
    CustomEvent record = sender.CreateEvent("camera_changed");
    record.AddAttribute("item_id", event.isTopView ? "topView" : "3D");
    if (const auto* match = event.match.As<PoolMatch>()) AddMatch(record, *match);
    sender.RecordEvent(record);
}

// ---- Cues, boxes, energy and money ----

void EventRecords::OnCueBought(const Analytics::CueBoughtEvent& event) {
    if (const auto* cue = event.cueConfig.As<PoolCueDefinition>())
        Record("cue_bought",
               {{"item_id", cue->cueName}, {"currency_type", std::string(EnumText(cue->priceCurrencyType))}},
               {{"spent_amount", cue->price}});
}

void EventRecords::OnCueOwned(const Analytics::CueOwnedEvent& event) {
    if (const auto* cue = event.cue.As<PoolCueDefinition>()) Record("cue_owned", {{"item_id", cue->cueName}});
}

void EventRecords::OnUpgradeAvailable(const Analytics::CueUpgradeAvailableEvent& event) {
    RecordUpgrade("cue_upgrade_available", event, {});
}
void EventRecords::OnUpgrade(const Analytics::CueUpgradeEvent& event) {
    RecordUpgrade("cue_upgrade", event, event.place);
}
void EventRecords::OnUpgradeNow(const Analytics::CueUpgradeNowEvent& event) {
    RecordUpgrade("cue_upgrade_speedup", event, event.place);
}

template<class E>
void EventRecords::RecordUpgrade(const std::string& eventName, const E& event, const std::string& place) {
    const auto* cue = event.cue.template As<PoolCueDefinition>();
    const auto* price = event.price.template As<SingleCurrencyPrice>();
    if (!cue || !price) return;
    Record(eventName,
           {{"level_name", std::to_string(event.level)},
            {"item_id", cue->cueName},
            {"currency_type", NameOf(*price)},
            {"event_place", place}},
           {{"spent_amount", price->cost}});
}

void EventRecords::OnChalkBought(const Analytics::ChalkBoughtEvent& event) {
    if (const auto* offer = event.offer.As<ChalkDefinitionDB::PricedOffer>())
        Record("chalk_bought", {{"item_id", offer->name}, {"currency_type", NameOf(offer->price)}},
               {{"spent_amount", offer->price.cost}});
}

void EventRecords::OnLootBox(const Analytics::LootboxEvent& event) {
    const bool isBought = event.eventType == Analytics::LootboxEvent::EventType::Bought;
    CustomEvent record = sender.CreateEvent(isBought ? "loot_buy" : "loot_speedup");
    record.AddAttribute("item_id", event.boxType);
    record.AddAttribute("level_state", std::to_string(event.season));
    if (const auto* price = event.price.As<SingleCurrencyPrice>()) AddPrice(record, *price);
    sender.RecordEvent(record);
}

void EventRecords::OnEnergy(const Analytics::EnergyDialogEvent& event) {
    using Type = Analytics::EnergyDialogEvent::EventType;
    const auto* dialog = event.settings.As<Settings>();
    if (!dialog || event.eventType == Type::Open) return;
    CustomEvent record = sender.CreateEvent(event.eventType == Type::Buy ? "energy_buy" : "energy_close");
    AddEnergyDialog(record, *dialog);
    if (const auto* pack = event.energyPackConfig.As<EnergyPackConfig>())
        record.AddAttribute("item_id", pack->name());
    record.AddMetric("spent_amount", event.spent);
    record.AddAttribute("currency_type", cash);
    sender.RecordEvent(record);
}

// The record waits until the server has said what the price is worth; without an answer it goes as it is.
void EventRecords::OnPurchase(const Analytics::IAPEvent& event) {
    const auto* response = event.response.As<InAppPurchase::PurchaseResponse>();
    const auto* product = event.inAppObject.As<InAppObject>();
    if (!product || (response && !response->success())) return;
    const KoruInAppPurchase& store = KoruInAppPurchase::instance();
    MonetizationEvent::Purchase purchase;
    purchase.Store = TypeName(typeid(store));
    purchase.ProductId = product->productId;
    purchase.ItemPriceFormatted = store.GetFormatedPrice(product->productId);
    const std::string code = store.GetPriceCurrencyCode(product->productId);
    purchase.Currency = code.empty() ? product->currency : code;
    purchase.ItemPrice = static_cast<float>(product->cost) / 100;
    if (const auto millionths = Text::ToInt(store.GetPriceAmountMicros(product->productId)))
        purchase.ItemPrice = static_cast<float>(*millionths) / 1'000'000;

    auto record = std::make_shared<MonetizationEvent>(purchase);
    sender.AddBaseAttributesToEvent(*record);
    record->AddAttribute("context", "unknown");
    if (const auto* cue = event.layerSettings.As<PoolCueDefinition>()) {
        record->AddAttribute("context", "cue");
        record->AddAttribute("item_id", cue->cueName);
    } else if (const auto* dialog = event.layerSettings.As<Settings>()) {
        record->AddAttribute("context", "energy");
        AddEnergyDialog(*record, *dialog);
    } else if (const auto* match = event.layerSettings.As<PoolMatch>()) {
        record->AddAttribute("context", "rewind");
        AddMatch(*record, *match);
    }
    const auto exchange =
        std::make_shared<ExchangeCurrencyRequest>(*purchase.ItemPrice, purchase.Currency.value_or(""));
    KoruServerRequestsBackend::instance()->ExecuteRequest(
        exchange, [self = Ref(&sender), record, exchange](ServerRequest&) {
            if (const auto answer = exchange->response()) {
                record->AddMetric("ItemPrice", answer->amount);
                record->AddAttribute("Currency", answer->currency.value_or(""));
            }
            if (self) self->RecordEvent(*record);
        });
}

// ---- Other players ----

void EventRecords::OnLobby(const Analytics::MultiplyerLobbyEvent& event) {
    const bool isFound = event.eventType == Analytics::MultiplyerLobbyEvent::EventType::MatchFound;
    CustomEvent record = sender.CreateEvent(isFound         ? "mult_match_found"
                                            : event.isPause ? "mult_lobby_exit"
                                                            : "mult_lobby_quit");
    const auto* params = event.gameParams.As<PoolGameParams>();
    if (params && params->player1Profile && params->player2Profile)
        record.AddMetric("shots_played", std::abs(std::floor(params->player1Profile->rankLevel()) -
                                                  std::floor(params->player2Profile->rankLevel())));
    record.AddMetric("play_duration_sec", event.timeToConnectSec);
    if (const auto* room = event.roomInfo.As<RoomInfo>())
        record.AddAttribute("level_name", std::string(EnumText(room->room)));
    sender.RecordEvent(record);
}

void EventRecords::OnRoomStart(const Analytics::MultiplayerStartEvent& event) {
    if (const auto* room = event.room.As<RoomInfo>())
        Record("multiplayer_match_start", {{"level_name", room->roomName}});
}

void EventRecords::OnRoomEnd(const Analytics::MultiplayerEndEvent& event) {
    if (const auto* room = event.room.As<RoomInfo>())
        Record("multiplayer_match_end",
               {{"level_name", room->roomName}, {"level_state", event.isWin ? "win" : "lose"}});
}

void EventRecords::OnBattleStart(const Analytics::OnlineBattlingStartEvent& event) {
    const auto* room = event.room.As<RoomInfo>();
    Record("online_battling_start", {{"level_name", room ? room->roomName : ""},
                                     {"item_id", event.opponentId},
                                     {"event_place", event.matchId}});
}

void EventRecords::OnBattleWon(const Analytics::OnlineBattlingWinEvent& event) {
    Record("online_battling_win", {{"item_id", event.opponentId}, {"event_place", event.matchId}});
}

// ---- Links, promotions, ratings ----

void EventRecords::OnLink(const Analytics::OpenLinkEvent& event) {
    Record("open_link", {{"event_place", event.linkUrl}});
}
void EventRecords::OnPromotion(const Analytics::OpenPromotionEvent& event) {
    Record("open_promotion", {{"item_id", event.promotionID}});
}
void EventRecords::OnPromotionSeen(const Analytics::PromotionFirstSeenEvent& event) {
    Record("promotion_seen", {{"item_id", event.promotionID}});
}
void EventRecords::OnPromotionBought(const Analytics::PurchasePromotionEvent& event) {
    Record("purchase_promotion", {{"item_id", event.promotionID}});
}

void EventRecords::OnAchievement(const Analytics::AchievementCompleteEvent& event) {
    const auto* feat = event.achievement.As<GameAchievementBase>();
    if (feat && feat->kind != GameAchievementBase::Kind::LeaguePlace)
        Record("achievement_complete", {{"item_id", feat->name}},
               {{"spent_amount", feat->numberOfTimesCompleted()}});
}

void EventRecords::OnStars(const Analytics::StarRateEvent& event) {
    Record("star_rate", {}, {{"level_times_played", event.rating}});
}
