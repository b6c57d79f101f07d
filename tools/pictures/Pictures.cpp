/*
 * Keeps the builders of pictures by name and puts the one asked for into the scene.
 * RegisteredPicture objects fill the map as the program starts, and ShowPicture looks there first,
 * then among the screen templates, and last tries the name as a scene. A scene loaded that way has
 * its roots switched on and its loose screens placed under an interface root. A name that fits
 * none of these gives false.
 */
#include "pictures/Pictures.h"

#include "engine/core/Application.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Layers.h"
#include "engine/widgets/Box.h"
#include "engine/widgets/InterfaceRoot.h"
#include "pictures/Moment.h"
#include "screens/menus/FirstLesson.h"
#include "ui/navigation/NavigationManager.h"

#include <algorithm>
#include <map>

namespace {
std::map<std::string, std::function<void(Scene&)>>& Builders() {
    // Made on first use, so pictures in other files can register in whatever order their statics
    // are built.
    static std::map<std::string, std::function<void(Scene&)>> builders;
    return builders;
}

// A screen drawn alone stands under the interface's root as in the game, and fills it.
void GiveInterface(Scene& scene) {
    if (scene.Find<InterfaceRoot>()) return;
    // Collected before anything is moved, because a new parent changes the list of roots being
    // walked.
    std::vector<SceneObject*> screens;
    for (const auto& root : scene.Roots())
        if (root->layer == Layers::ui && root->GetBelow<Box>()) screens.push_back(root.get());
    if (screens.empty()) return;
    SceneObject& interface = scene.Make("Interface");
    interface.Add<InterfaceRoot>();
    for (SceneObject* screen : screens) {
        screen->SetParent(&interface, SceneObject::Keep::Local);
        Box* box = screen->Get<Box>();
        // A box with anchors of its own keeps them.
        if (box && !box->IsAnchored()) box->AnchorTo(interface);
    }
}

// With the game behind it, for most ask it something.
void OpenScreen(const std::string& name) {
    Scenes::Load("Main");
    NavigationManager& screens = *NavigationManager::instance();
    for (auto& entry : screens.objects)
        if (entry.templateName == name) return screens.Push(screens.GetSceneObjectInTheScene(entry), true);
}
} // namespace

RegisteredPicture::RegisteredPicture(const std::string& name, std::function<void(Scene&)> build) {
    // A second picture of the same name replaces the first.
    Builders()[name] = std::move(build);
}

std::vector<std::string> RegisteredPicture::Names() {
    // The map is sorted, so the names come out in alphabetical order.
    std::vector<std::string> names;
    for (const auto& [name, build] : Builders())
        names.push_back(name);
    return names;
}

bool ShowPicture(const std::string& name) {
    Scene& scene = Application::Current().scene;
    // Set back before the builder runs, since a builder may raise it and the last picture's time
    // must not carry over.
    secondsToMoment = 1;
    FirstLesson::SetKnown(); // else the game would begin with it
    if (const auto found = Builders().find(name); found != Builders().end()) {
        found->second(scene);
        return true;
    }
    if (std::ranges::count(SceneTemplates::NamesIn("screens"), name)) return OpenScreen(name), true;
    if (!Scenes::Load(name)) return false;
    for (const auto& root : scene.Roots())
        root->SetActive(true); // screens are authored hidden
    GiveInterface(scene);
    return true;
}
