#include "app/Game.h"

#include "backend/Backend.h"
#include "engine/data/SceneTemplate.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Interface.h"
#include "foundation/core/RecordFolder.h"

Game::Game(Application::Folders folders, Audio::Output sound, TimeSource& time)
    : audio(sound), application(std::move(folders), time) {
    application.AddPart(input);
    application.AddPart(audio);
    interface = std::make_unique<Interface>(application, input);
    renderer = std::make_unique<Renderer>(application);
    application.AddPart(saveWarning);
    RecordFolder::Open();
    ConnectBackend();
}

Game::~Game() = default;

bool Game::Start(const std::string& scene) { return Scenes::Load(scene); }

RenderTexture& Game::Picture() { return renderer->Picture(); }
