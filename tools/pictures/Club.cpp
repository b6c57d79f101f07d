// The player's club, with friends as a social network would know them.

#include "engine/data/SceneTemplate.h"
#include "foundation/localisation/L10NString.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "screens/social/MyTeamLayer.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/tools/UITools.h"

namespace {

// After the server that is not there has failed to answer.
Routine DoFill(MyTeamLayer& screen, int friends) {
    // The pools are filled only after this wait, so what the screen does in its first half second
    // cannot overwrite the rows made here.
    co_await Seconds(0.5f);
    // Names are dealt out by i % 6, so with 8 friends the seventh is Mara again and the eighth has
    // the long name.
    constexpr const char* names[] = {"Mara", "Wilhelmina-Alexandrina-Constance", "Juno", "Oskar", "Ilse",
                                     "Tarik"};
    // With no friends the pool keeps whatever the screen itself put there.
    if (friends > 0) screen.teamMateTags.ClearPool(false); // the player comes last
    for (int i = 0; i < friends; i++) {
        const std::string name = names[i % 6];
        // The two numbers fall with the row: 40 and 12 for the first friend, 19 and 5 for the
        // eighth.
        if (auto* tag = screen.teamMateTags.NextElement<TeamMateTag>())
            tag->Init(i, name, "", 40 - 3 * i, 12 - i, false);
        auto one = std::make_shared<FriendsButton::Friend>();
        one->name = name;
        if (auto* button = screen.friends->friendButtons.NextElement<FriendsButton>()) {
            button->Init(one);
            button->Choose(i < 2);
        }
    }
    if (friends > 0) {
        // Friends take the indices 0 to friends - 1, so the player's row gets the next one, and
        // only this row passes true.
        screen.teamMateTags.NextElement<TeamMateTag>()->Init(friends, "You", "", 13, 1, true);
        Loc::ChangeText(screen.headerLabel, Loc::Format("Club Members: {0}", friends + 1));
    }
    // Comparing the pool's address picks the scroll view that belongs to it. A pool without used
    // rows is skipped, as it has no first row to scroll to.
    for (const auto* pool : {&screen.teamMateTags, &screen.friends->friendButtons})
        if (!pool->UsedObjects().empty())
            screen.Start(UITools::DoShowTop(pool->UsedObjects().front(), pool == &screen.teamMateTags
                                                                             ? screen.memberView
                                                                             : screen.friends->friendView));
    if (friends > 0) Loc::ChangeText(screen.friends->message, Loc::StrNotLoc(""));
    if (friends > 0 && screen.emptyParts) screen.emptyParts->SetActive(false);
}

void ShowClub(int friends) {
    Scenes::Load("Main");
    // This has to stay above the half second that DoFill waits, or the rows would come too late.
    secondsToMoment = 2;
    MyTeamLayer::Open();
    auto* screen = NavigationManager::instance()->GetObject<MyTeamLayer>();
    screen->Start(DoFill(*screen, friends));
}

const RegisteredPicture clubWithFriends("club", [](Scene&) { ShowClub(8); });
const RegisteredPicture clubAlone("club-alone", [](Scene&) { ShowClub(0); });

} // namespace
