// The shared pieces of the interface in all their states.

#include "engine/core/Scene.h"
#include "pictures/Pictures.h"
#include "ui/widgets/SpriteButton.h"

namespace {

const RegisteredPicture board("components", [](Scene& scene) {
    ShowPicture("pictures/Components");
    for (SpriteButton* button : scene.FindAll<SpriteButton>())
        if (button->Owner().tag == "pressed") button->SetState(ButtonColors::State::Pressed, true);
});

} // namespace
