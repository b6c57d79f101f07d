/*
 * Ties a match to the time its screen is enabled. Show stores the parameters and pushes the
 * screen. Enabling it connects the widgets to the starter's ui and then starts the game, and
 * disabling it hides the items and destroys what the starter created.
 */
#include "screens/match/PoolGameScreen.h"

#include "aiming/AimingControls.h"
#include "engine/core/Scene.h"
#include "foundation/core/KoruApplication.h"
#include "play/PoolMatchUI.h"
#include "play/PoolStarter.h"
#include "players/OverPocketNominationManager.h"
#include "screens/match/MatchWidgets.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(PoolGameScreen)

PoolStarter* PoolGameScreen::starter() const { return GetScene().Find<PoolStarter>(); }

void PoolGameScreen::Show(std::shared_ptr<PoolGameParams> params) {
    // Must come before the owner is switched on, because OnEnabled reads the parameters.
    gameParams = std::move(params);
    Owner().SetActive(false); // over a match that runs, the next one begins with the showing too
    NavigationManager::instance()->Push(&Owner(), true);
    Owner().SetActive(true);
}

void PoolGameScreen::OnEnabled() {
    // Enabled before the first Show, the screen has no match to start and leaves everything alone.
    if (!gameParams) return;
    ConnectComponents();
    starter()->StartGame(gameParams);
    KoruApplication::SetTargetFrameRate(NavigationManager::instance()->desiredFrameRateForGameplay);
}

// Before the first turn, which begins inside this very call.
void PoolGameScreen::ConnectComponents() {
    for (const AimingControls* part : Owner().GetAllBelow<AimingControls>())
        part->GiveTo(*starter()->ui);
    ConnectMatchWidgets(*this, *starter()->ui);
    starter()->ui->overPocketNominationManager = overPocketNominationManager;
}

void PoolGameScreen::OnDisabled() {
    PoolStarter* hall = starter();
    if (!hall) return; // the game ends
    if (hall->ui) hall->ui->HideAllItems();
    hall->DestroyCreatedObjects();
}
