#include "screens/menus/ButtonDeveloper.h"

#include "boxes/LootBoxesBackend.h"
#include "career/PlayerCareer.h"
#include "cues/PoolCueConfig.h"
#include "cues/PoolCueDefinition.h"
#include "display/PoolGameScreen.h"
#include "economy/EnergyManager.h"
#include "economy/PlayerInventory.h"
#include "engine/core/Operations.h"
#include "foundation/localisation/KoruLocalise.h"
#include "match/OfferedGames.h"
#include "multiplayer/MultiplayerRooms.h"
#include "play/PoolStarter.h"
#include "profile/KoruPlayerSettings.h"
#include "profile/WalletManager.h"
#include "screens/editor/StagesEditorScreen.h"
#include "screens/energy/ConsumeChipScreen.h"
#include "screens/menus/AdjustmentLayerForShotAlign.h"
#include "screens/menus/InitialGameFlow.h"
#include "screens/menus/SandboxConfigurationScreen.h"
#include "screens/online/UnlockRoomsScreen.h"
#include "screens/social/LeaderboardsLayer.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"

DESCRIBED(ButtonDeveloper)
DESCRIBED(DeveloperDoor)
DESCRIBED(TranslationsToggleManager)

using Rules = PoolGameParams::GameRules;

void DeveloperDoor::ListOperations(OperationList& list) {
    list.Add("ShowDeveloper", &DeveloperDoor::ShowDeveloper);
}

void DeveloperDoor::ShowDeveloper() { NavigationManager::OpenModal<ButtonDeveloper>(); }

void ButtonDeveloper::ListOperations(OperationList& list) {
    list.Add("GetCa", &ButtonDeveloper::GetCa);
    list.Add("GetCo", &ButtonDeveloper::GetCo);
    list.Add("AllC", &ButtonDeveloper::AllC);
    list.Add("OnGiveFreeBox", &ButtonDeveloper::OnGiveFreeBox);
    list.Add("RemoveFreeBoxes", &ButtonDeveloper::RemoveFreeBoxes);
    list.Add("RemoveInfEnergy", &ButtonDeveloper::RemoveInfEnergy);
    list.Add("ShowBoard", &ButtonDeveloper::ShowBoard);
    list.Add("InsertChip", &ButtonDeveloper::InsertChip);
    list.Add("StartTutorial", &ButtonDeveloper::StartTutorial);
    list.Add("HitFreely", &ButtonDeveloper::HitFreely);
    list.Add("PlaySandbox", &ButtonDeveloper::PlaySandbox);
    list.Add("TestPhysics", &ButtonDeveloper::TestPhysics);
    list.Add("ShowRooms", &ButtonDeveloper::ShowRooms);
    list.Add("ShowStages", &ButtonDeveloper::ShowStages);
    list.Add("AlignShots", &ButtonDeveloper::AlignShots);
    list.Add("Close", &ButtonDeveloper::Close);
}

bool TranslationsToggleManager::IsOn() const { return KoruLocalise::authoring->isOn; }
void TranslationsToggleManager::Choose(bool isOn) { KoruLocalise::ShowTranslations(isOn); }

void ButtonDeveloper::ShowRooms() { NavigationManager::Open<UnlockRoomsScreen>(); }

void ButtonDeveloper::ShowStages() { NavigationManager::Open<StagesEditorScreen>(); }

void ButtonDeveloper::AlignShots() { NavigationManager::Open<AdjustmentLayerForShotAlign>(); }

void ButtonDeveloper::Close() { NavigationManager::instance()->Pop(); }

// -- Riches

void ButtonDeveloper::GetCa() {
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::korudollars, 100'000);
}

void ButtonDeveloper::GetCo() {
    KoruPlayerSettings::instance()->walletManager->AddCurrency(CurrencyType::coins, 100'000);
}

void ButtonDeveloper::AllC() {
    for (const PoolCueDefinition* cue : PoolCueConfig::instance()->GetCues(&PoolCueDefinition::isCollectable))
        cue->AddCardsToCollection(20'000, false);
}

void ButtonDeveloper::OnGiveFreeBox() {
    LootBoxSpace* space = LootBoxesBackend::instance()->FirstFreeSpace();
    const auto& boxes = LootBoxesDB::instance()->boxes;
    if (!space || boxes.empty()) return;
    space->PlaceBoxInSpace(boxes[index++ % boxes.size()].type, {}, Chance::Play().Range(0, 2), false, false);
}

void ButtonDeveloper::RemoveFreeBoxes() {
    for (LootBoxSpace& space : LootBoxesBackend::instance()->lootSpaces())
        if (space.isOccupied()) {
            space.StartOpeningBox();
            space.HurryUpTime();
        }
}

void ButtonDeveloper::RemoveInfEnergy() {
    OwnedItems& owned = PlayerInventory::instance()->owned;
    for (const char* item : {"FreeEnergy", "FreeEnergyLimited"})
        owned.RemoveAllItemsFromOwnedWithName(item);
    EnergyManager::instance()->SetEnergy(0);
}

void ButtonDeveloper::ShowBoard() {
    LeaderboardsLayer::Open(
        std::make_shared<LeaderboardsAdapter>(LeaderboardsAdapter::CreateTestSegmentedLeaderboard()));
}

void ButtonDeveloper::InsertChip() { ChipAnimationScreen::Show({}); }

// -- Modes

void ButtonDeveloper::StartTutorial() {
    KoruPlayerSettings& player = *KoruPlayerSettings::instance();
    player.ResetEverything();
    player.walletManager->SetCurrency(CurrencyType::coins, 80);
    player.walletManager->SetCurrency(CurrencyType::korudollars, 10);
    PlayerCareer::instance()->Reset();
    if (auto* flow = NavigationManager::instance()->GetObject<InitialGameFlow>()) flow->Restart();
}

namespace {

// People show how hard a pot is when the aim helps them as little as in the hardest rooms.
void HelpLittle(PoolGameParams& params) {
    params.aimingLineType = PoolGameParams::AimingType::CueControlled;
    params.aimLengthMult = 0.3f;
    params.aimingPressure = Chance::Play().Range(0.5f, 2.0f);
    params.canUseShear = true;
    if (const auto* room = MultiplayerRooms::instance()->FindRoomByType(MultiplayerRoomType::Pro))
        params.spreadDef = room->spreadDef;
    params.isEliteMode = true;
}

void Play(Rules rules, PoolGameParams::StageType stage = PoolGameParams::StageType::OpponentChallenge,
          int table = 0) {
    const auto params = ParamsOf(OfferedGame::EightBall, *MenuSceneController::instance()->starter);
    params->matchRules = rules;
    params->stageType = stage;
    params->tableConfigIndex = table;
    params->myType = PoolGameParams::Opponent::HumanPlayerExtendPos;
    params->pocketNominationType = PoolGameParams::PocketNominationType::NoNomination;
    params->matchRecorder = nullptr;
    if (rules == Rules::Sandbox) HelpLittle(*params);
    PoolGameScreen::Open(params);
}

} // namespace

void ButtonDeveloper::HitFreely() { Play(Rules::PoolHit); }
void ButtonDeveloper::PlaySandbox() { NavigationManager::Open<SandboxConfigurationScreen>(); }
void ButtonDeveloper::PlaySandboxOn(int table) {
    Play(Rules::Sandbox, PoolGameParams::StageType::OpponentChallenge, table);
}
void ButtonDeveloper::TestPhysics() { Play(Rules::EightBall, PoolGameParams::StageType::PhysicsTest); }
