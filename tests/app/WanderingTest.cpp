#include "app/PlayedGame.h"
#include "base/Random.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/WidgetCollider.h"
#include "ui/navigation/NavigationManager.h"

#include <gtest/gtest.h>

// Somebody who presses whatever there is, and goes back now and then.

namespace {

std::string PathOf(const SceneObject& object) {
    return object.Parent() ? PathOf(*object.Parent()) + "/" + object.name : object.name;
}

class Wanderer : public PlayedGame {
public:
    struct Target {
        std::string path;
        Vector2 place;
    };
    std::vector<Target> Targets() {
        std::vector<Target> found;
        const Rect glass{1, 1, 1278, 718};
        for (const auto& root : GetScene().Roots())
            for (const WidgetCollider* collider : root->GetAllBelow<WidgetCollider>()) {
                if (!collider->IsActive() || !collider->Get<PointerListener>()) continue;
                const Rect area = collider->LocalRect();
                const Vector3 middle = collider->GetTransform().PointToWorld(
                    {area.x + area.width / 2, area.y + area.height / 2, 0});
                const Vector2 place{640 + middle.x, 360 + middle.y};
                if (glass.Contains(place) && Pointer::ObjectAt(place) == &collider->Owner())
                    found.push_back({PathOf(collider->Owner()), place});
            }
        return found;
    }
    void GoBack() {
        input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
        Frame();
        Frame();
    }
};

class Wandering : public testing::TestWithParam<uint64_t> {};

TEST_P(Wandering, NeverLeadsToAnErrorOrADeadEnd) {
    Wanderer game;
    Random chance(GetParam());
    std::string way;
    for (int step = 0; step < 250 && !game.app.IsQuitting(); step++) {
        const Log::Capture log;
        const auto targets = game.Targets();
        // On the last screen it would ask whether to leave the game.
        const bool canGoBack = NavigationManager::instance()->HistorySize() > 1;
        if (targets.empty() || (canGoBack && chance.Range(0, 6) == 0)) {
            way += "\n  back";
            game.GoBack();
        } else {
            const auto& chosen =
                targets[static_cast<size_t>(chance.Range(0, static_cast<int>(targets.size())))];
            way += "\n  " + chosen.path;
            const std::string& top = NavigationManager::instance()->TopLayer()->name;
            ASSERT_TRUE(chosen.path.find("/Menu/") != chosen.path.npos ||
                        chosen.path.find("/" + top + "/") != chosen.path.npos)
                << top << " does not cover what lies below" << way;
            game.Tap(chosen.place);
        }
        game.Frames(40);
        ASSERT_FALSE(log.Contains("error: ")) << log.lines.substr(log.lines.find("error: ")) << way;
        ASSERT_TRUE(NavigationManager::instance()->TopLayer()) << way;
    }
}

INSTANTIATE_TEST_SUITE_P(Evenings, Wandering, testing::Values(1, 2, 3));

} // namespace
