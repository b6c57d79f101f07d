#include "screens/menus/StartScreen.h"

#include "engine/core/Operations.h"
#include "play/PoolGameParams.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(StartScreen)

namespace {

// What the game offers, in the order of its buttons.
struct Offer {
    PoolGameParams::GameRules rules;
    RulesName rulesName;
    const char* table;
    int balls, lines;
    PoolGameParams::RedsConfiguration rack;
    PoolGameParams::PocketNominationType called;
};
using Rules = PoolGameParams::GameRules;
using Rack = PoolGameParams::RedsConfiguration;
using Called = PoolGameParams::PocketNominationType;
constexpr Offer offers[] = {
    {Rules::EightBall, RulesName::EightBallPoolRules, "Pool", 15, 5, Rack::Triangle, Called::EightBall},
    {Rules::EightBall, RulesName::NineBallRules, "Pool", 9, 5, Rack::Diamond, Called::NoNomination},
    {Rules::Snooker, RulesName::SnookerRules, "Snooker", 15, 5, Rack::Triangle, Called::NoNomination},
};

constexpr const char* opponentNames[] = {"Friend", "Beginner", "Amateur", "Pro", "Master"};

void ShowOnly(const std::vector<Ref<SceneObject>>& marks, int chosen) {
    for (size_t i = 0; i < marks.size(); i++)
        if (marks[i]) marks[i]->SetActive(static_cast<int>(i) == chosen);
}

} // namespace

void StartScreen::ListOperations(OperationList& list) {
    list.Add("ChooseGame", &StartScreen::ChooseGame);
    list.Add("ChooseOpponent", &StartScreen::ChooseOpponent);
    list.Add("Play", &StartScreen::Play);
}

void StartScreen::OnEnabled() { ChooseGame(game); }

void StartScreen::OnDisabled() {
    if (auto* menu = MenuSceneController::instance()) menu->StopCameraController();
}

void StartScreen::ChooseGame(int index) {
    game = index;
    ShowOnly(marks, game);
    if (opponents) opponents->SetActive(offers[game].rules == Rules::Snooker);
    ChooseOpponent(opponent);
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return;
    const Offer& offer = offers[game];
    const int table = menu->starter->GetTableConfigIndex(offer.table);
    menu->starter->ActivateTable(menu->starter->GetTableConfig(table));
    if (offer.rules == Rules::Snooker)
        menu->CreateBalls(Rack::Triangle, table, offer.balls);
    else
        menu->CreateBallsPool(table, offer.rulesName);
    menu->ShowPerspectiveCamera(MenuCameraPosition::PlayGameScreen, true);
}

void StartScreen::ChooseOpponent(int index) {
    opponent = index;
    ShowOnly(opponentMarks, opponent);
}

std::shared_ptr<PoolGameParams> StartScreen::Params() const {
    const Offer& offer = offers[game];
    auto params = std::make_shared<PoolGameParams>();
    params->matchRules = offer.rules;
    params->rulesName = offer.rulesName;
    params->useActionEightBall = true;
    params->numBalls = offer.balls;
    params->numLines = offer.lines;
    params->redsConfiguration = offer.rack;
    params->pocketNominationType = offer.called;
    params->format = PoolGameParams::Format::Clasic;
    params->tableConfigIndex = MenuSceneController::instance()->starter->GetTableConfigIndex(offer.table);
    params->myType = params->opponentType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->player1Name = KoruPlayerSettings::instance()->GetName();
    const bool isComputer = opponent > 0 && offer.rules == Rules::Snooker;
    params->player2Name = opponentNames[isComputer ? opponent : 0];
    if (isComputer) {
        params->opponentType = PoolGameParams::Opponent::AIPlayer;
        params->aiPlayerDefinitionName = params->player2Name;
    }
    return params;
}

void StartScreen::Play() {
    if (auto* match = NavigationManager::instance()->GetObject<PoolGameScreen>()) match->Show(Params());
}
