#include "screens/career/VariantCareerMainScreen.h"

#include "career/VariantChoice.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyControlConfig.h"
#include "economy/EnergyManager.h"
#include "economy/SingleCurrencyPrice.h"
#include "engine/core/Operations.h"
#include "engine/render/Screen.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/ScrollView.h"
#include "foundation/switches/KoruTest.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "play/display/CompleteAnimationScreen.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/career/CareerLine.h"
#include "screens/career/PlayGameScreen.h"
#include "screens/editor/TableFromAbove.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/BrisaDialog.h"
#include "ui/navigation/CurrencyShop.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(VariantCareerStageButton)
DESCRIBED(VariantCareerMainScreen)
DESCRIBED(FailedLifeDialog)

// ---- A level ----

void VariantCareerStageButton::ListOperations(OperationList& list) {
    list.Add("Callback_ButtonOnClick", &VariantCareerStageButton::Callback_ButtonOnClick);
}

void VariantCareerStageButton::Init(std::shared_ptr<VariableStage> newStage,
                                    VariantCareerMainScreen& screen) {
    stage = std::move(newStage);
    mainScreen = &screen;
    UITools::ChangeText(indexLabel, stage->index + 1);
    UITools::SetActive(activeParts, stage->isActive());
    UITools::SetActive(lockedParts, stage->isLocked());
    UITools::SetActive(passedParts, stage->isPassed());
}

void VariantCareerStageButton::Callback_ButtonOnClick() {
    if (mainScreen) mainScreen->Callback_OnPlayButtonClicked(*stage);
}

// ---- All levels ----

void VariantCareerMainScreen::ListOperations(OperationList& list) {
    list.Add("Callback_OnPlayClicked", &VariantCareerMainScreen::Callback_OnPlayClicked);
    list.Add("ShowFrames", &VariantCareerMainScreen::ShowFrames);
    UILayer::ListOperations(list);
}

namespace {

// After the last look at a won level.
Routine LeaveTable(PoolGameScreen& table) {
    while (!table.starter()->ui->completeAnimation->IfAnimationEnded())
        co_await NextFrame{};
    NavigationManager& all = *NavigationManager::instance();
    all.GoToOrPush(&table.Owner()); // something may have been opened over it
    all.Pop();
}

} // namespace

void VariantCareerMainScreen::Open() { NavigationManager::Open<VariantCareerMainScreen>(); }

void VariantCareerMainScreen::OnCreated() {
    auto& screens = *VariableCareerConfig::screens;
    screens.showWonStage = [screen = Ref(this)](VariableStage& stage) {
        if (screen) screen->SetDisplayWonStage(stage);
    };
    screens.leaveMatch = [] {
        if (auto* table = NavigationManager::instance()->GetObjectFromStack<PoolGameScreen>())
            table->Start(LeaveTable(*table));
    };
    screens.askForLife = [](std::function<void(bool)> onAnswer) {
        if (auto* dialog = NavigationManager::instance()->GetObject<FailedLifeDialog>())
            dialog->Show(std::move(onAnswer));
        else
            onAnswer(false);
    };
}

void VariantCareerMainScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable(MenuCameraPosition::VariantStageMenu);
    VariantChoice::instance()->Refresh(VariableCareerConfig::instance()->choiceUrl);
    Init();
}

void VariantCareerMainScreen::OnFrame(float seconds) {
    VariantChoice::instance()->Update();
    UILayer::OnFrame(seconds);
}

void VariantCareerMainScreen::ShowFrames() { PlayGameScreen::Open(); }

void VariantCareerMainScreen::Init() {
    const VariableCareerConfig& config = *VariableCareerConfig::instance();
    VariableStage* current = config.CurrentStage();
    if (!current) return;
    Loc::ChangeText(playLabel, Loc::Format("Level {0}", current->index + 1));
    const int moves = current->SelectedMoves();
    if (const auto position = current->SelectedVariant().challenge(); table && position) {
        table->SetCloth(*Color::FromHex("#17603F"));
        table->Show(*position);
    }
    Loc::ChangeText(rulesLabel,
                    EnergyManager::instance()->isFreeEnergy()
                        ? Loc::Format("Clear it in {0} moves.", moves)
                        : Loc::Format("Clear it in {0} moves. A lost level takes {1} energy.", moves,
                                      EnergyControlConfig::instance()->energyPointPerCoin()));
    buttonPool.ClearPool(false);
    linePool.ClearPool(false);
    const float half = buttonPool.templateWidth() / 2;
    // The row begins and ends at the edge of the screen, or beside a notch.
    const InterfaceRoot* root = InterfaceRoot::Current();
    const Screen::Margins& safe = Screen::Current().SafeArea();
    const float room = root ? root->Width() / 2 - half - std::max(safe.left, safe.right) : 0;
    const int atEachSide = static_cast<int>(room / distanceBetweenButtons);
    const int last = static_cast<int>(config.stages.size()) - 1;
    const int middle =
        std::clamp(current->index, std::min(atEachSide, last / 2), std::max(last - atEachSide, last / 2));
    SceneObject* focus = nullptr;
    for (const auto& stage : config.stages) {
        auto* button = buttonPool.NextElement<VariantCareerStageButton>();
        if (!button) return;
        const float x = static_cast<float>(stage->index) * distanceBetweenButtons;
        button->Owner().transform.SetLocalPosition({x, 0, 0});
        button->Init(stage, *this);
        if (stage->index == middle) focus = &button->Owner();
        if (stage->index == 0) continue;
        if (auto* line = linePool.NextElement<CareerLine>())
            line->Init({x - distanceBetweenButtons + half, 0, 0}, {x - half, 0, 0}, button->isUnlocked());
    }
    buttonPool.HideUnused();
    linePool.HideUnused();
    if (focus) UITools::CenterOnScroll(focus, scrollView, 8, false);
    ShowWonStage();
}

void VariantCareerMainScreen::ShowWonStage() {
    if (!wonStage) return;
    const int level = std::exchange(wonStage, nullptr)->index + 1;
    BrisaDialog::instance()->ShowYesNo(Loc::Format("Level {0} Pass", level), L10N("Play on?"),
                                       L10N("yes").ToTitle(), L10N("no").ToTitle(), [this](bool isYes) {
                                           NavigationManager::instance()->Pop();
                                           if (isYes) Callback_OnPlayClicked();
                                       });
}

bool VariantCareerMainScreen::HasLife() {
    const EnergyManager& energy = *EnergyManager::instance();
    if (energy.isFreeEnergy() || energy.ownedPlayCoins() >= 1) return true;
    (*VariableCareerConfig::screens).askForLife([screen = Ref(this)](bool tryAgain) {
        if (screen && tryAgain) screen->Callback_OnPlayClicked();
    });
    return false;
}

void VariantCareerMainScreen::Callback_OnPlayClicked() {
    if (VariableStage* current = VariableCareerConfig::instance()->CurrentStage(); current && HasLife())
        StartLevel(*current);
}

void VariantCareerMainScreen::Callback_OnPlayButtonClicked(VariableStage& stage) {
    if (stage.isLocked())
        BrisaDialog::instance()->ShowOk(L10N("Level Locked"), L10N("Pass previous levels to open this level"),
                                        L10N("OK"), [](bool) { NavigationManager::instance()->Pop(); });
    else if (HasLife())
        StartLevel(stage);
}

void VariantCareerMainScreen::StartLevel(VariableStage& stage) {
    const auto params = stage.GetPoolGameParams();
    params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->canPlayerChangeFPS = true;
    params->useTopView = KoruTest::preferTopView();
    if (KoruTest::isVariableElite()) {
        params->isEliteMode = true;
        params->aimingLineType = PoolGameParams::AimingType::CueControlled;
    }
    params->preferLowFirstPersonView = KoruTest::preferLowFirstPersonView();
    PoolGameScreen::Open(params);
}

// ---- No lives ----

namespace {
const SingleCurrencyPrice refillPrice{10, CurrencyType::korudollars};
}

void FailedLifeDialog::ListOperations(OperationList& list) {
    list.Add("Callback_OnTryAgain", &FailedLifeDialog::Callback_OnTryAgain);
    list.Add("Callback_OnCancel", &FailedLifeDialog::Callback_OnCancel);
}

void FailedLifeDialog::Show(std::function<void(bool)> newOnComplete) {
    onComplete = std::move(newOnComplete);
    NavigationManager::instance()->PushModal(&Owner());
}

// A life that comes back while the player waits is there at once.
void FailedLifeDialog::OnFrame(float seconds) {
    const EnergyManager& energy = *EnergyManager::instance();
    const bool hasLife = energy.ownedPlayCoins() > 0;
    UITools::SetActive(refillParts, !hasLife);
    Loc::ChangeText(headerLabel, L10N(hasLife ? "Play Now!" : "More Lives?"));
    Loc::ChangeText(buttonLabel,
                    hasLife ? L10N("Play") : Loc::Format("Refill {0}", refillPrice.ToPriceString()));
    const int left = static_cast<int>(energy.secToNextCoin());
    Loc::ChangeText(timeLabel, Loc::Format("{0}:{1:00}", left / 60, left % 60));
    UILayer::OnFrame(seconds);
}

void FailedLifeDialog::Answer(bool tryAgain) {
    NavigationManager::instance()->Pop();
    if (const auto answer = std::exchange(onComplete, nullptr)) answer(tryAgain);
}

void FailedLifeDialog::Callback_OnTryAgain() {
    WalletManager& wallet = *KoruPlayerSettings::instance()->walletManager;
    if (EnergyManager::instance()->ownedPlayCoins() < 1) {
        if (!wallet.CanBuyItemWithPrice(refillPrice)) {
            if (auto* shop = NavigationManager::instance()->GetObject<CurrencyShop>())
                shop->Show(refillPrice.currency,
                           Loc::Format("Refill Lives costs {0}", refillPrice.ToPriceString()),
                           [self = Ref(this)] {
                               if (self && refillPrice.isPlayerAbleToBuy()) self->Callback_OnTryAgain();
                           });
            return;
        }
        wallet.BuyItem(refillPrice);
        EnergyManager::instance()->FillEnergy();
    }
    Answer(true);
}

void FailedLifeDialog::Callback_OnCancel() { Answer(false); }
