/*
 * Fills two pools of rows from the lists cueConfig and careers, and marks the rows whose path is
 * the one in use. A click runs the function stored in the row, which passes the choice to
 * PoolCueConfig or CareerSelector and then calls Init again. The marks are thus worked out anew at
 * every filling and not kept here. The other operations open further screens.
 */
#include "screens/cues/ChangeCueConfigScreen.h"

#include "cues/PoolCueConfig.h"
#include "engine/core/Operations.h"
#include "play/stages/CareerSelector.h"
#include "profile/KoruPlayerSettings.h"
#include "screens/cues/ConfigureCueScreen.h"
#include "screens/cues/CueOfferScreen.h"
#include "screens/cues/CueShops.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

DESCRIBED(ChangeCueConfigProperty)
DESCRIBED(ChangeCueConfigScreen)

void ChangeCueConfigProperty::ListOperations(OperationList& list) {
    list.Add("OnUseClicked", &ChangeCueConfigProperty::OnUseClicked);
}

void ChangeCueConfigProperty::OnUseClicked() {
    // The function ends in the screen's Init, which can give this same row a new onUse. Running a
    // copy keeps the captured screen and entry alive until the call returns; run directly, the
    // function could be replaced while it is still at work.
    const auto use = onUse; // the list is filled anew meanwhile
    use();
}

void ChangeCueConfigProperty::Init(const std::string& displayName, bool isChosen,
                                   std::function<void()> newOnUse) {
    onUse = std::move(newOnUse);
    Loc::ChangeText(nameLabel, L10N(displayName).ToTitle());
    (isChosen ? activeStyle : notActiveStyle).Apply();
}

void ChangeCueConfigScreen::Open() { NavigationManager::Open<ChangeCueConfigScreen>(); }

void ChangeCueConfigScreen::ListOperations(OperationList& list) {
    list.Add("ConfigureCue", &ChangeCueConfigScreen::ConfigureCue);
    list.Add("ShowOffer", &ChangeCueConfigScreen::ShowOffer);
    list.Add("ShowMakers", &ChangeCueConfigScreen::ShowMakers);
    list.Add("ShowGroups", &ChangeCueConfigScreen::ShowGroups);
    list.Add("ShowCards", &ChangeCueConfigScreen::ShowCards);
    UILayer::ListOperations(list);
}

void ChangeCueConfigScreen::ConfigureCue() { ConfigureCueScreen::Open(); }
void ChangeCueConfigScreen::ShowOffer() { CueOfferScreen::Open(); }
void ChangeCueConfigScreen::ShowMakers() { PoolShopManufacturer::Open(); }
void ChangeCueConfigScreen::ShowGroups() { PoolCueShop::Open(); }
void ChangeCueConfigScreen::ShowCards() { CardCueShop::Open(); }

void ChangeCueConfigScreen::OnEnabled() {
    MenuSceneController::ShowEmptyTable();
    Init();
}

void ChangeCueConfigScreen::Init() {
    propertiesPool.ClearPool(false);
    const std::string catalogue = KoruPlayerSettings::instance()->selectedPoolCueConfig();
    // A row's function keeps a reference to its entry, so cueConfig must not be resized or
    // replaced while the rows can be clicked. The same holds for careers below.
    for (const CueConfig& config : cueConfig)
        if (auto* row = propertiesPool.NextElement<ChangeCueConfigProperty>())
            row->Init(config.displayName, config.configPath == catalogue, [this, &config] {
                PoolCueConfig::ChangeConfigPathToLoad(config.configPath);
                Init();
            });
    // Has to follow the loop, since only then is it known which rows found no entry.
    propertiesPool.HideUnused();
    careersPool.ClearPool(false);
    // A career is recognised by its stages path alone, so entries need different stages paths for
    // a single one to be marked.
    for (const CareerFiles& files : careers)
        if (auto* row = careersPool.NextElement<ChangeCueConfigProperty>())
            row->Init(files.displayName, files.stagesPath == CareerSelector::Active().stagesPath,
                      [this, &files] {
                          // Both paths change in one assignment, so the stages and the challenges
                          // come from the same entry.
                          CareerSelector::Active() = {files.stagesPath, files.challengesPath};
                          Init();
                      });
    careersPool.HideUnused();
}
