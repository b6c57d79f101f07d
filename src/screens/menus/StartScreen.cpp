#include "screens/menus/StartScreen.h"

#include "engine/core/Operations.h"
#include "match/OfferedGames.h"
#include "play/PoolGameParams.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/match/PoolGameScreen.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(StartScreen)

namespace {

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
    ChooseOpponent(opponent);
    MenuSceneController* menu = MenuSceneController::instance();
    if (!menu) return;
    const auto params = ParamsOf(static_cast<OfferedGame>(game), *menu->starter);
    const int table = params->tableConfigIndex;
    menu->starter->ActivateTable(menu->starter->GetTableConfig(table));
    if (params->rulesName == RulesName::SnookerRules)
        menu->CreateBalls(params->redsConfiguration, table, params->numBalls);
    else
        menu->CreateBallsPool(table, params->rulesName);
    menu->ShowPerspectiveCamera(MenuCameraPosition::PlayGameScreen, true);
}

void StartScreen::ChooseOpponent(int index) {
    opponent = index;
    ShowOnly(opponentMarks, opponent);
}

std::shared_ptr<PoolGameParams> StartScreen::Params() const {
    const auto offered = static_cast<OfferedGame>(game);
    auto params = ParamsOf(offered, *MenuSceneController::instance()->starter);
    params->myType = params->opponentType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->player1Name = KoruPlayerSettings::instance()->GetName();
    params->player2Name = opponentNames[opponent];
    if (opponent > 0) {
        params->opponentType = offered == OfferedGame::Snooker ? PoolGameParams::Opponent::AIPlayer
                                                               : PoolGameParams::Opponent::PoolAIPlayer;
        params->aiPlayerDefinitionName = params->careerPoolPlayerAINameId = params->player2Name;
    }
    return params;
}

void StartScreen::Play() {
    if (auto* match = NavigationManager::instance()->GetObject<PoolGameScreen>()) match->Show(Params());
}
