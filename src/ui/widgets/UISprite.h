#pragma once

#include "engine/widgets/Atlas.h"
#include "engine/widgets/Widget.h"

#include <array>

// Draws one picture of an atlas: plain, stretched between its borders, tiled, or only a part of it, as bars
// and clocks do. The most used widget of the game.
class UISprite : public Widget {
public:
    enum class Type {
        Simple,
        Sliced, // the borders keep their size
        Tiled,
        Filled,
        Advanced, // sliced, each part stretched, tiled or left out
        Reflection,
        SlicedAdvanced,
        SlicedShear,
        Spring,
        Circle,
        ScreenSpace
    };
    friend ENUM_NAMES(Type, Simple, Sliced, Tiled, Filled, Advanced, Reflection, SlicedAdvanced, SlicedShear,
                      Spring, Circle, ScreenSpace);
    enum class FillDirection {
        Horizontal,
        Vertical,
        Radial90,
        Radial180,
        Radial360,
        HorizontalSliced,     // a bar with whole ends, whose right one moves
        HorizontalSlicedFull, // a bar uncovered from the left, ends included
        VerticalSlicedFull
    };
    friend ENUM_NAMES(FillDirection, Horizontal, Vertical, Radial90, Radial180, Radial360, HorizontalSliced,
                      HorizontalSlicedFull, VerticalSlicedFull);
    enum class AdvancedType { Invisible, Sliced, Tiled };
    friend ENUM_NAMES(AdvancedType, Invisible, Sliced, Tiled);
    enum class UVType { Normal, SwapX, SwapY, SwapXY, Rotate90, Rotate270 };
    friend ENUM_NAMES(UVType, Normal, SwapX, SwapY, SwapXY, Rotate90, Rotate270);
    enum class TileType { TileBoth, TileX, TileY, TileNone, TileNumberOfTimes };
    friend ENUM_NAMES(TileType, TileBoth, TileX, TileY, TileNone, TileNumberOfTimes);
    enum class ShearSetupType { ConnectedShear, LeftRightSeparate };
    friend ENUM_NAMES(ShearSetupType, ConnectedShear, LeftRightSeparate);

    // ---- What it shows, from the interface's atlas unless another is given ----

    Atlas* GetAtlas() const { return atlas.Get(); }
    void SetAtlas(Atlas* value);
    const std::string& SpriteName() const { return spriteName; }
    void SetSpriteName(std::string_view name);
    // Without a name the first sprite of the atlas is taken, and its name.
    const AtlasSprite* GetAtlasSprite();
    void SetAtlasSprite(const AtlasSprite* sprite);
    bool isValid() { return GetAtlasSprite() != nullptr; }

    // ---- How ----

    Type GetType() const { return type; }
    void SetType(Type value) { Change(type, value); }
    void SetFillDirection(FillDirection value) { Refill(fillDirection, value); }
    bool isFillSliced() const { return fillDirection >= FillDirection::HorizontalSliced; }
    float FillAmount() const { return fillAmount; }
    void SetFillAmount(float value);
    void SetInvert(bool value) { Refill(invert, value); }
    bool FillsCenter() const { return centerType != AdvancedType::Invisible; }
    void SetFillCenter(bool value);
    UVType GetUVType() const { return uvType; }
    void SetUVType(UVType value) { Change(uvType, value); }

    TileType GetTileType() const { return tileType; }
    void SetTileOffset(float value) { Change(tileOffset, value); }

    // Times the widget's colour, in the kinds that shade: VerticalSlicedFull, SlicedAdvanced.
    void SetTopBottomAlpha(float topAlpha, float bottomAlpha);

    void SetSpriteSizeChange(Vector2 value) { Change(sizeChange, value); }
    Vector2 Shear() const { return shear; } // of a bar: how far the top of its end lies further right
    void SetShear(Vector2 value) { Change(shear, value); }
    ShearSetupType shearSetupType() const { return shearSetup; }
    void SetShearRight(float value) { shearRight = value; } // shows with the next change
    Vector2 leftRightShear() const {
        return {shear.x, shearSetup == ShearSetupType::LeftRightSeparate ? shearRight : shear.x};
    }

    void SetSpringStrength(float value) { Change(springStrength, value); }
    void SetTopSpringScale(float value) { Change(topSpringScale, value); }

    // A plain sprite shows only what lies inside this widget.
    Ref<Widget> windowWidget;

    Vector4 Border() const override;
    Vector4 DrawingDimensions() const override;
    std::shared_ptr<Material> GetMaterial() const override;
    int MinWidth() const override;
    int MinHeight() const override;
    void MakePixelPerfect() override;

    FIELDS(UISprite, Widget, atlas, spriteName, isDesaturated, isShiny, type, fillDirection, fillAmount,
           invert, fillCenter, fillBorder, uvType, tileType, colorTL, colorTR, colorBL, colorBR, sizeChange,
           shear, shearSetup, shearRight, springFadeOutHeight, topSpringScale, bottomSpringScale, tileTimesY,
           springSegmentation, tileOffset, springStrength, centerType, leftType, rightType, bottomType,
           topType, windowWidget)

protected:
    void OnInit() override;
    void OnFill(Geometry& geometry) override;
    void OnFieldsChanged() override;
    bool ShouldRecreateGeometryOnMove() const override {
        return type == Type::ScreenSpace || (type == Type::Simple && windowWidget);
    }

private:
    friend class SpriteFill;

    template<class T> void Change(T& field, T value) {
        if (field == value) return;
        field = value;
        MarkAsChanged();
    }
    template<class T> void Refill(T& field, T value) {
        if (field == value) return;
        field = value;
        RaiseChanged();
    }
    const AtlasSprite* Record() const; // the named one, or none
    float PixelSize() const { return atlas ? atlas->PixelSize() : 1; }

    Ref<Atlas> atlas;
    std::string spriteName;
    bool isDesaturated = false, isShiny = false;
    Type type = Type::Simple;
    FillDirection fillDirection = FillDirection::Radial360;
    float fillAmount = 1;
    bool invert = false;
    bool fillCenter = true; // content switches the centre off with it
    bool fillBorder = true; // SlicedAdvanced draws its edges
    UVType uvType = UVType::Normal;
    TileType tileType = TileType::TileBoth;
    Color colorTL, colorTR, colorBL, colorBR;
    Vector2 sizeChange, shear;
    ShearSetupType shearSetup = ShearSetupType::ConnectedShear;
    float shearRight = 0;
    int springFadeOutHeight = 0;
    float topSpringScale = 1, bottomSpringScale = 1, tileTimesY = 1;
    int springSegmentation = 10;
    float tileOffset = 0, springStrength = 0;
    AdvancedType centerType = AdvancedType::Sliced, leftType = AdvancedType::Sliced,
                 rightType = AdvancedType::Sliced, bottomType = AdvancedType::Sliced,
                 topType = AdvancedType::Sliced;
};
