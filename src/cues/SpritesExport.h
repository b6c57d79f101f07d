#pragma once

#include "cues/CueModelCustomization.h"

class Camera;

// Takes pictures of cues as solid things, each shot of every cue in the catalogue: `picture --cues FOLDER`.
class SpritesExport : public Component {
public:
    struct SpriteSetup {
        enum class SizeType { Absolute, FromHeightAndCamera, FrowWidthAndCamera };
        friend ENUM_NAMES(SizeType, Absolute, FromHeightAndCamera, FrowWidthAndCamera);
        struct Size {
            int width = 0, height = 0;
        };
        std::string filename;
        std::vector<Ref<SceneObject>> objects; // that only this shot shows
        Ref<Camera> camera;
        int resWidth = 480, resHeight = 320;
        SizeType sizeType = SizeType::Absolute; // the other length follows from the shape of the view
        float aspectWidth = 3, aspectHeight = 2;
        std::vector<Ref<CueModelCustomization>> modelCustomizationList; // none: one picture, of no cue
        FIELDS(SpriteSetup, NoBase, filename, objects, camera, resWidth, resHeight, sizeType, aspectWidth,
               aspectHeight, modelCustomizationList)

        Size screenshotSize() const;
    };
    std::vector<SpriteSetup> spriteSetups;
    int antialiasing = 4;
    FIELDS(SpritesExport, Component, spriteSetups, antialiasing)

    bool TakeScreenshots(const std::string& path); // false when a file can't be written

private:
    bool TakeSingleScreenshots(const SpriteSetup& setup, const std::string& path);
    bool Take(const SpriteSetup& setup, const std::string& file) const;
    void HideAll() const;
};
