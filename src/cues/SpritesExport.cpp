#include "cues/SpritesExport.h"

#include "base/Files.h"
#include "base/Log.h"
#include "cues/PoolCueConfig.h"
#include "engine/render/Camera.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"

#include <algorithm>
#include <cmath>

DESCRIBED(SpritesExport)

SpritesExport::SpriteSetup::Size SpritesExport::SpriteSetup::screenshotSize() const {
    const Rect view = camera ? camera->view.viewport : Rect{0, 0, 1, 1};
    const float aspect = aspectWidth / aspectHeight;
    const auto atLeastOne = [](float length) { return std::max(1, static_cast<int>(std::lround(length))); };
    switch (sizeType) {
    case SizeType::FromHeightAndCamera:
        return {atLeastOne(view.width * static_cast<float>(resHeight) / view.height * aspect), resHeight};
    case SizeType::FrowWidthAndCamera:
        return {resWidth, atLeastOne(view.height * static_cast<float>(resWidth) / view.width / aspect)};
    case SizeType::Absolute:
        break;
    }
    return {resWidth, resHeight};
}

bool SpritesExport::TakeScreenshots(const std::string& path) {
    return std::ranges::all_of(spriteSetups,
                               [&](const SpriteSetup& setup) { return TakeSingleScreenshots(setup, path); });
}

void SpritesExport::HideAll() const {
    for (const SpriteSetup& setup : spriteSetups)
        for (const auto& object : setup.objects)
            if (object) object->SetActive(false);
}

bool SpritesExport::TakeSingleScreenshots(const SpriteSetup& setup, const std::string& path) {
    HideAll();
    for (const auto& object : setup.objects)
        if (object) object->SetActive(true);
    const std::string file = path + "/" + setup.filename;
    if (setup.modelCustomizationList.empty()) return Take(setup, file + ".png");
    return std::ranges::all_of(PoolCueConfig::instance()->cueDefinitions, [&](const auto& cue) {
        for (const auto& model : setup.modelCustomizationList)
            if (model) model->SetCue(cue);
        return Take(setup, file + "-" + cue.spriteName + ".png");
    });
}

bool SpritesExport::Take(const SpriteSetup& setup, const std::string& file) const {
    if (!setup.camera) return false;
    const auto [width, height] = setup.screenshotSize();
    const Camera::View view = setup.camera->view;
    const auto picture = std::make_shared<RenderTexture>(width, height, antialiasing);
    setup.camera->view.viewport = {0, 0, 1, 1};
    setup.camera->target = picture;
    Renderer::DrawOnce(*setup.camera);
    setup.camera->target = nullptr;
    setup.camera->view = view;
    std::string error;
    const bool isWritten = Files::WriteAtomically(file, picture->Read().EncodePng(), &error);
    if (!isWritten) Log::Error(error);
    return isWritten;
}
