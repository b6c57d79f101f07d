/*
 * Decides which picture of an atlas is shown, with which material and in what area, and leaves the
 * building of the geometry to SpriteFill. The sprite is kept by name and looked up in the atlas
 * whenever it is needed, so no pointer to a record is held here. Setters compare first and report
 * a change only when there is one, while fields written directly pass through OnFieldsChanged.
 * Border feeds both DrawingDimensions and the least sizes.
 */
#include "ui/widgets/UISprite.h"

#include "base/Log.h"
#include "ui/widgets/SpriteFill.h"

#include <cmath>
#include <utility>

DESCRIBED(UISprite)

namespace {

int Even(int length) { return length + (length & 1); }

} // namespace

void UISprite::OnInit() {
    // FillsCenter asks centerType alone, so a centre that content switched off is carried over to
    // it once, here.
    if (!fillCenter) centerType = AdvancedType::Invisible;
    fillCenter = true;
    if (!atlas) atlas = Assets::Find<Atlas>("InterfaceAtlas");
}

// Animations and changes of content write the fields directly.
void UISprite::OnFieldsChanged() {
    // Such writes go around the clamp in SetFillAmount.
    fillAmount = Clamp01(fillAmount);
    Widget::OnFieldsChanged();
}

// ---- What it shows ----

void UISprite::SetAtlas(Atlas* value) {
    if (atlas == value) return;
    // Comes before the assignment, while GetMaterial still answers from the old atlas.
    LeavePanel();
    atlas = value;
    GetAtlasSprite();
    MarkAsChanged();
}

void UISprite::SetSpriteName(std::string_view name) {
    if (spriteName == name) return;
    spriteName = name;
    RaiseChanged();
}

const AtlasSprite* UISprite::Record() const { return atlas ? atlas->Find(spriteName) : nullptr; }

const AtlasSprite* UISprite::GetAtlasSprite() {
    // With an empty name this getter writes: it takes over the first sprite's name and raises a
    // change. Record only looks.
    if (atlas && spriteName.empty() && !atlas->Sprites().empty()) SetAtlasSprite(&atlas->Sprites().front());
    return Record();
}

void UISprite::SetAtlasSprite(const AtlasSprite* sprite) {
    // None keeps the old name, yet still raises a change.
    if (sprite) spriteName = sprite->name;
    RaiseChanged();
}

std::shared_ptr<Material> UISprite::GetMaterial() const {
    if (!atlas) return nullptr;
    // Shiny wins over desaturated, and an atlas without the special material falls back to its
    // plain one.
    if (isShiny && atlas->ShinyMaterial()) return atlas->ShinyMaterial();
    if (isDesaturated && atlas->DesaturatedMaterial()) return atlas->DesaturatedMaterial();
    return atlas->SpriteMaterial();
}

// ---- How ----

// A bar that fills for hours is drawn anew only when somebody can see it.
void UISprite::SetFillAmount(float value) {
    // Compares places on a fixed grid, not the size of the step, so small steps still add up: 0.5
    // to 0.5001 stays at 2048 and draws nothing, 0.5002 reaches 2049 and does.
    const auto seen = [](float fill) { return std::lround(4096 * fill); };
    const float before = std::exchange(fillAmount, Clamp01(value));
    if (seen(fillAmount) != seen(before)) RaiseChanged();
}

void UISprite::SetFillCenter(bool value) {
    // A tiled centre already counts as filled and stays tiled when true is set.
    if (value != FillsCenter()) Change(centerType, value ? AdvancedType::Sliced : AdvancedType::Invisible);
}

void UISprite::SetTopBottomAlpha(float topAlpha, float bottomAlpha) {
    colorTL.a = colorTR.a = topAlpha;
    colorBL.a = colorBR.a = bottomAlpha;
    MarkAsChanged();
}

// ---- Measures ----

Vector4 UISprite::Border() const {
    // The other types have no border, even if the atlas gives one. The order is left, bottom,
    // right, top, as x, y, z, w.
    const bool hasBorder = type == Type::Sliced || type == Type::Advanced || type == Type::SlicedAdvanced ||
                           type == Type::SlicedShear || (type == Type::Filled && isFillSliced());
    const AtlasSprite* sprite = hasBorder ? Record() : nullptr;
    if (!sprite) return {};
    const auto& border = sprite->border;
    return {static_cast<float>(border.left), static_cast<float>(border.bottom),
            static_cast<float>(border.right), static_cast<float>(border.top)};
}

Vector4 UISprite::DrawingDimensions() const {
    const Rect whole = LocalRect();
    float x0 = whole.x, y0 = whole.y, x1 = whole.xMax(), y1 = whole.yMax();
    if (const AtlasSprite* sprite = Record()) {
        auto [left, right, top, bottom] = sprite->padding;
        float xScale = 1, yScale = 1;
        // In these types the picture stretches as a whole, so its padding stretches too; in the
        // others the padding keeps its size in pixels.
        const bool isScaled = type == Type::Simple || (type == Type::Filled && !isFillSliced()) ||
                              (type == Type::SlicedAdvanced && !fillBorder);
        if (isScaled) {
            const int w = sprite->width + left + right, h = sprite->height + top + bottom;
            if (w > 0) xScale = whole.width / static_cast<float>(w);
            if (h > 0) yScale = whole.height / static_cast<float>(h);
            right += w & 1, top += h & 1;
        }
        x0 += static_cast<float>(left) * xScale, x1 -= static_cast<float>(right) * xScale;
        y0 += static_cast<float>(bottom) * yScale, y1 -= static_cast<float>(top) * yScale;
    }
    // The region moves the edges only within what the borders leave, so a region shrunk to nothing
    // still has room for both. From 0 to 100 with borders of 20 together, a region from 0 to 0.5
    // gives 0 to 60, not 50.
    const Vector4 border = Border() * PixelSize(), region = DrawRegion();
    const float ends = border.x + border.z, caps = border.y + border.w;
    return {Lerp(x0, x1 - ends, region.x), Lerp(y0, y1 - caps, region.y), Lerp(x0 + ends, x1, region.z),
            Lerp(y0 + caps, y1, region.w)};
}

int UISprite::MinWidth() const {
    if (type != Type::Sliced && type != Type::Advanced) return Widget::MinWidth();
    const AtlasSprite* sprite = Record();
    const Vector4 border = Border();
    // Both borders must fit side by side: 10 and 10 at pixel size 1, with a padding of 1, make 21,
    // rounded up to 22.
    int least = static_cast<int>(std::lround(PixelSize() * (border.x + border.z)));
    if (sprite) least += sprite->padding.left + sprite->padding.right;
    return std::max(Even(least), Widget::MinWidth());
}

int UISprite::MinHeight() const {
    if (type != Type::Sliced && type != Type::Advanced) return Widget::MinHeight();
    const AtlasSprite* sprite = Record();
    const Vector4 border = Border();
    int least = static_cast<int>(std::lround(PixelSize() * (border.y + border.w)));
    if (sprite) least += sprite->padding.top + sprite->padding.bottom;
    return std::max(Even(least), Widget::MinHeight());
}

void UISprite::MakePixelPerfect() {
    // Not Record, so that a sprite without a name gets the first one and its size.
    const AtlasSprite* sprite = GetAtlasSprite();
    if (!sprite || !MainTexture() || (type != Type::Simple && type != Type::Filled)) return;
    const auto length = [&](int pixels) {
        return Even(static_cast<int>(std::lround(PixelSize() * static_cast<float>(pixels))));
    };
    SetWidth(length(sprite->width + sprite->padding.left + sprite->padding.right));
    SetHeight(length(sprite->height + sprite->padding.top + sprite->padding.bottom));
}

void UISprite::OnFill(Geometry& geometry) {
    // An empty name is a valid way to show nothing; only a name the atlas lacks is reported.
    if (const AtlasSprite* sprite = Record())
        SpriteFill(*this, *sprite, geometry).Run();
    else if (atlas && !spriteName.empty())
        Log::Error("There is no picture \"" + spriteName + "\" for \"" + Owner().name + "\"");
}
