// The player's club, with friends as a social network would know them.

#include "engine/data/SceneTemplate.h"
#include "pictures/Pictures.h"
#include "screens/social/MyTeamLayer.h"
#include "ui/navigation/NavigationManager.h"

namespace {

void ShowClub(int friends) {
    Scenes::Load("Main");
    MyTeamLayer::Open();
    auto* screen = NavigationManager::instance()->GetObject<MyTeamLayer>();
    constexpr const char* names[] = {"Mara", "Wilhelmina-Alexandrina-Konstantina", "Juno", "Oskar", "Ilse",
                                     "Tarik"};
    for (int i = 0; i < friends; i++) {
        const std::string name = names[i % 6];
        if (auto* tag = screen->teamMateTags.NextElement<TeamMateTag>())
            tag->Init(i + 1, name, "", 40 - 3 * i, false);
        auto one = std::make_shared<FriendsButton::Friend>();
        one->name = name;
        if (auto* button = screen->friends->friendButtons.NextElement<FriendsButton>()) {
            button->Init(one);
            button->Choose(i < 2);
        }
    }
}

const RegisteredPicture clubWithFriends("club", [](Scene&) { ShowClub(8); });
const RegisteredPicture clubAlone("club-alone", [](Scene&) { ShowClub(0); });

} // namespace
