#include "screens/career/BossScreen.h"

#include "career/CityDefinition.h"
#include "economy/EnergyManager.h"
#include "engine/core/Operations.h"
#include "engine/widgets/InterfaceRoot.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/energy/ConsumeChipScreen.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <algorithm>

DESCRIBED(BossPlayerCard)
DESCRIBED(BossScreen)

// ---- One of the crew ----

void BossPlayerCard::ListOperations(OperationList& list) {
    list.Add("Callback_OnClick", &BossPlayerCard::Callback_OnClick);
    list.Add("Callback_OnPlayNowClick", &BossPlayerCard::Callback_OnPlayNowClick);
}

void BossPlayerCard::Init(BossDefinition& newBoss, const BossDefinition* previous, BossScreen& owner) {
    boss = &newBoss;
    previousAIPlayer = previous;
    screen = &owner;
    const CityDefinition& city = *boss->city;
    const bool isSelected = boss->isSelected(), isPassed = boss->isPassed();
    const bool isLast = boss->index_ == static_cast<int>(city.players.size()) - 1;
    UITools::ChangeSprite(avatarSprite, boss->characterSpriteName);
    UITools::ChangeText(nameLabel, isSelected ? std::string() : boss->characterName);
    Loc::ChangeText(stateLabel, isSelected            ? Loc::Empty()
                                : isPassed            ? L10N("beaten")
                                : isLast || !previous ? L10N("the last one")
                                                      : Loc::Format("after {0}", previous->characterName));
    UITools::SetActive(passedParts, isPassed);
    UITools::SetActive(lockedParts, !isPassed && !isSelected);
    UITools::SetActive(selectedContainer, isSelected);
    UITools::SetAlpha(container, isPassed || isSelected ? 1 : 0.5f);
    UITools::SetScale(container, isSelected ? 1.6f : 1);
    UITools::SetActive(lineActive, previous && (isPassed || isSelected));
    UITools::SetActive(lineNotActive, previous && !isPassed && !isSelected);

    const SingleCurrencyPrice& price = boss->priceToPlayNow;
    UITools::SetActive(playNowWidget,
                       !isSelected && boss->index_ > 0 && boss->index_ == city.maxWonInARow() && !price.isFree());
    Loc::ChangeText(playNowLabel,
                    price.isFree() ? L10N("Play now") : Loc::Format("Play now\n{0}", price.ToPriceString()));
}

void BossPlayerCard::Callback_OnClick() {
    if (!boss || !screen) return;
    if (boss->isSelected()) return screen->StartGame();
    const bool isLast = boss->index_ == static_cast<int>(boss->city->players.size()) - 1;
    if (boss->isPassed()) screen->Say(L10N("Good luck!"));
    else if (isLast) screen->Say(L10N("Pass my crew to play with me!"));
    else if (previousAIPlayer) screen->Say(Loc::Format("Pass {0} to play with me!", previousAIPlayer->characterName));
    else screen->Say(L10N("Let's play!"));
}

void BossPlayerCard::Callback_OnPlayNowClick() {
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    if (wallet.CanBuyItemWithPrice(boss->priceToPlayNow)) {
        wallet.BuyItem(boss->priceToPlayNow);
        boss->city->SetWonInARow(boss->index_);
        screen->Init();
    } else if (auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>()) {
        shop->Show(boss->priceToPlayNow.currency, {}, [] {});
    }
}

// ---- The city ----

void BossScreen::ListOperations(OperationList& list) {
    list.Add("StartGame", &BossScreen::StartGame);
    list.Add("GoBack", &BossScreen::GoBack);
}

void BossScreen::GoBack() { NavigationManager::instance()->Pop(); }

void BossScreen::Open() {
    if (auto* screen = NavigationManager::instance()->GetObject<BossScreen>())
        NavigationManager::instance()->Push(screen, true);
}

void BossScreen::OnEnabled() {
    if (auto* menu = MenuSceneController::instance()) {
        menu->starter->DestroyCreatedObjects();
        menu->ShowPerspectiveCamera(MenuCameraPosition::StageMenu, true);
    }
    Init();
}

void BossScreen::Init() {
    CityDefinition* city = BossCities::instance()->currentCity();
    if (!city || !city->selectedPlayer()) return;
    UITools::ChangeText(titleLabel, city->displayName);
    UITools::ChangeText(countLabel, std::to_string(city->wonInARow()) + " / " + std::to_string(city->players.size()));
    ShowCards(*city);
    ShowSelected(*city);
}

void BossScreen::ShowCards(CityDefinition& city) {
    cardPool.ClearPool(false);
    const bool isNarrow = InterfaceRoot::Current() && InterfaceRoot::Current()->Width() < 1040;
    const float width = isNarrow ? 176 : cardPool.templateWidth() + padding;
    float x = -width * static_cast<float>(city.players.size() - 1) / 2;
    const BossDefinition* previous = nullptr;
    for (BossDefinition& boss : city.players) {
        if (auto* card = cardPool.NextElement<BossPlayerCard>()) {
            card->Owner().transform.SetLocalPosition({x, 0, 0});
            card->Init(boss, previous, *this);
        }
        previous = &boss;
        x += width;
    }
    cardPool.HideUnused();
}

void BossScreen::ShowSelected(CityDefinition& city) {
    BossDefinition& boss = *city.selectedPlayer();
    const auto* challenge = boss.currentChallenge();
    const auto* message = boss.currentMessage();
    if (challenge && challenge->isPlayerMessageDefined()) Say(L10N(challenge->playerMessage));
    else Say(message ? L10N(message->message) : L10N(city.isPassed() ? "Good luck!" : "Let's play!"));
    UITools::ChangeText(bossNameLabel, boss.characterName);
    const char* game = boss.rulesName == RulesName::SnookerRules   ? "Snooker"
                       : boss.rulesName == RulesName::NineBallRules ? "Nine-ball"
                                                                    : "Eight-ball";
    Loc::ChangeText(matchLabel, challenge ? L10N(challenge->challengeName) : L10N(game));
    UITools::SetActive(prize, boss.prize > 0 && boss.model().timesWon == 0);
    UITools::ChangeText(prizeLabel, "+" + std::to_string(boss.prize));
    UITools::ChangeText(chipsLabel, EnergyManager::instance()->isFreeEnergy() ? 0 : 1);
}

void BossScreen::Say(const L10NString& text) { Loc::ChangeText(bubbleLabel, text); }

// A match costs one chip.
void BossScreen::StartGame() {
    ConsumeChipScreen::Show([self = Ref(this)] {
        if (self) self->Begin(true);
    });
}

void BossScreen::StartGameWithCurrentCity() { Begin(false); }

void BossScreen::Begin(bool showsIntro) {
    CityDefinition* city = BossCities::instance()->currentCity();
    const auto params = city ? city->currentPlayerPoolGameParams() : nullptr;
    if (!params) return;
    if (!EnergyManager::instance()->isFreeEnergy()) EnergyManager::instance()->ConsumeCoin(1);
    params->showIntro = showsIntro && params->showIntro;
    params->VSBoardVisibility = false;
    params->applyCompleteAnimation = true;
    params->isChangingCuesEnabled = false;
    params->allowRestartInAIMode = false;
    params->skipFirstLabelMassage = true;
    PoolGameScreen::Open(params);
}
