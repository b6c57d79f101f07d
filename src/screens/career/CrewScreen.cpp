/*
 * Lays out the cities in one row, each followed by its crew, and keeps story and table in step
 * with whoever is in the middle. OnEnabled fills the row, listens for its centering and starts a
 * routine that moves to the right item one frame later. From then on each centering runs
 * SetScreenFromItem. The items hold plain pointers to the definitions in BossCities, which must
 * outlive them.
 */
#include "screens/career/CrewScreen.h"

#include "career/CityDefinition.h"
#include "engine/widgets/CenterOnChild.h"
#include "table/MenuSceneController.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

#include <utility>

DESCRIBED(CrewScreenItem)
DESCRIBED(CrewScreen)

void CrewScreenItem::Init(CityDefinition& newCity, BossDefinition* newBoss) {
    city = &newCity;
    boss = newBoss;
    const bool isReached = BossCities::instance()->IsCityReached(newCity);
    UITools::SetActive(bossParts, boss);
    UITools::SetActive(crewParts, !boss);
    UITools::SetActive(lockedWidget, !isReached);
    UITools::SetActive(passedParts, boss && isReached && boss->model().timesWon > 0);
    UITools::SetAlpha(face, isReached ? 1 : 0.45f);
    UITools::SetColor(crewColor, newCity.mainColor);
    if (!newCity.logoBigStyleName.empty()) UITools::ChangeStyle(crewSign, newCity.logoBigStyleName);
    UITools::ChangeText(nameLabel, boss ? boss->characterName : newCity.displayName);
    Loc::ChangeText(titleLabel, boss ? L10N(boss->title) : Loc::Empty());
    // A passed city counts its whole crew, any other the present run of wins: with 5 players, two
    // in a row read 2 / 5, and a passed city reads 5 / 5.
    const int beaten = newCity.isPassed() ? static_cast<int>(newCity.players.size()) : newCity.wonInARow();
    UITools::ChangeText(countLabel, std::to_string(beaten) + " / " + std::to_string(newCity.players.size()));
    if (!boss) return;
    UITools::ChangeStyle(Ref<Widget>(avatar.Get()), boss->introStyleName);
    // The plain sprite is used only for a boss without a style of his own.
    if (boss->introStyleName.empty()) UITools::ChangeSprite(avatar, boss->characterSpriteName);
}

void CrewScreen::Open() { NavigationManager::Open<CrewScreen>(); }

// It opens at whoever is to be played next.
void CrewScreen::OnEnabled() {
    // Forgotten on each opening, so that the first centered item sets up its table again, even for
    // the city shown last time.
    shownCity = nullptr;
    scrollableElements.ClearPool(false);
    SceneObject* focus = nullptr;
    float x = 0;
    const auto add = [&](CityDefinition& city, BossDefinition* boss) {
        auto* item = scrollableElements.NextElement<CrewScreenItem>();
        if (!item) return;
        item->Owner().transform.SetLocalPosition({x, 0, 0});
        item->Init(city, boss);
        x += distance;
        // Later matches replace earlier ones, so the focus ends on the last boss in a reached city
        // who is passed or selected. With three passed and the fourth selected, it is the fourth.
        // Without a match it stays null.
        if (BossCities::instance()->IsCityReached(city) && boss && (boss->isPassed() || boss->isSelected()))
            focus = &item->Owner();
    };
    for (const auto& city : BossCities::instance()->cityList) {
        add(*city, nullptr);
        for (BossDefinition& boss : city->players)
            add(*city, &boss);
    }
    scrollableElements.HideUnused();
    // The subscription lasts as long as this member holds it; OnDisabled empties it, and the
    // hidden screen no longer reacts.
    centering = row->onCenter.Subscribe([this] { SetScreenFromItem(); });
    Start(DoFocus(focus));
}

Routine CrewScreen::DoFocus(Ref<SceneObject> focus) {
    co_await NextFrame{}; // the row knows its place
    if (focus) row->CenterOn(*focus);
    // Called directly as well, so that story and table are filled even when there was nobody to
    // move to.
    SetScreenFromItem();
}

void CrewScreen::SetScreenFromItem() {
    const SceneObject* centered = row->CenteredObject();
    const auto* item = centered ? centered->Get<CrewScreenItem>() : nullptr;
    if (!item) return;
    for (const auto& other : scrollableElements.UsedObjects())
        UITools::SetActive(other->Get<CrewScreenItem>()->centeredRing, other.Get() == centered);
    const bool isReached = BossCities::instance()->IsCityReached(*item->city);
    const auto& story = item->city->introStory.storyList;
    // A city tells the first piece of its intro story, a boss the first of his trivia. An empty
    // list gives an empty text instead of reading its front.
    const std::string told = !item->boss ? story.empty() ? "" : story.front().text
                             : item->boss->triviaMessages.empty()
                                 ? ""
                                 : item->boss->triviaMessages.front().message;
    Loc::ChangeText(storyLabel, isReached ? L10N(told) : L10N("Nobody here knows you yet."));
    auto* menu = MenuSceneController::instance();
    // The exchange notes the new city and returns the old one, so moving among the crew of one
    // city does not set up the table again. Without a menu scene the city is not noted either.
    if (!menu || std::exchange(shownCity, item->city) == item->city) return;
    menu->SetUpStage(RulesName::EightBallPoolRules, item->city->tableIndex, item->city->arenaIndex);
    menu->ShowEmptyTable();
}
