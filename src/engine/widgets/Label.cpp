#include "engine/widgets/Label.h"

#include "engine/core/GameClock.h"
#include "engine/text/Casing.h"
#include "engine/widgets/GlyphPage.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ShownText.h"
#include "engine/widgets/Typeface.h"

#include <algorithm>
#include <cmath>

DESCRIBED(Label)

namespace {

constexpr float shrinkStep = 0.95f;
constexpr float scaleStep = 1.25f; // letters of a label that grows or shrinks are drawn anew at these steps
constexpr float roomPixels = 48;   // of the letters on labels that lie in the room
constexpr float symbolMiddle = 0.35f; // above the baseline: half the height of a capital

} // namespace

void Label::SetText(std::string_view value) {
    if (text == value) return;
    text = value;
    isLaid = false;
}

void Label::SaveOriginalFont() {
    if (!originalFont) originalFont = font;
}

Font* Label::OriginalFont() {
    SaveOriginalFont();
    return originalFont.Get();
}

const TextLayout& Label::Laid() const {
    const bool isTextSame = isLaid && static_cast<const TextStyle&>(*this) == laidStyle;
    const bool isRoomSame =
        fit == Fit::Grow || (Width() == laidWidth && (fit == Fit::Wrap || Height() == laidHeight));
    if (isTextSame && isRoomSame) return layout;
    laidWidth = Width(), laidHeight = Height();
    isNew = true;
    if (!isTextSame) {
        laidStyle = *this;
        isLaid = true;
        const TextSymbols* symbols = TextSymbols::Current();
        const auto& translate = *ShownText::translate;
        const std::string words = translate && !isLiteral ? translate(text) : text;
        const std::string shown = inCapitals ? Text::Upper(words) : words;
        layout.Set(isLiteral
                       ? MarkedText::Literal(shown)
                       : MarkedText::Read(shown, symbols ? symbols->Codes() : std::vector<std::string>{}),
                   font ? font.Get() : Font::Standard(), spacing, hasEvenDigits);
        layout.Break();
        naturalWidth = layout.Size().x * fontSize * sizeScale;
        hasSymbols = std::ranges::any_of(layout.Text().symbols, [](uint8_t symbol) { return symbol > 0; });
    }
    Fit();
    return layout;
}

void Label::Fit() const {
    size = fontSize * sizeScale;
    if (size <= 0) size = 1;
    const auto room = [this] { return static_cast<float>(Width()) / size; };
    switch (fit) {
    case Fit::Grow:
        return layout.Break(INFINITY, maxLines);
    case Fit::Wrap:
        return layout.Break(room(), maxLines);
    case Fit::OneLine:
        return layout.Break(room(), 1);
    case Fit::Shrink:
        break;
    }
    const float least = std::min(size, std::max(size * leastScale, leastSize));
    for (;; size = std::max(least, size * shrinkStep)) {
        const int lines = std::max(
            1, static_cast<int>(static_cast<float>(Height()) / (layout.LineHeight() * size) + 0.01f));
        layout.Break(room(), maxLines > 0 ? std::min(maxLines, lines) : lines);
        if (!layout.IsCut() || size <= least) return;
    }
}

float Label::NaturalWidth() const {
    Laid();
    return naturalWidth;
}

Vector2 Label::PrintedSize() const {
    const Vector2 parts = Laid().Size();
    return parts * size;
}

void Label::OnUpdate() {
    const Vector2 printed = PrintedSize();
    if (fit == Fit::Grow) SetWidth(static_cast<int>(std::ceil(printed.x)));
    if (fit == Fit::Grow || fit == Fit::Wrap) SetHeight(static_cast<int>(std::ceil(printed.y)));
    const float pixels = PixelsPerUnit();
    if (isNew || visibleCharacters != filledCharacters || pixels != filledPixels ||
        filledPage != GlyphPage::Generation())
        RaiseChanged();
    isNew = false;
    filledCharacters = visibleCharacters;
    filledPixels = pixels;
    filledPage = GlyphPage::Generation();
}

float Label::PixelsPerUnit() {
    const Panel* panel = GetPanel();
    if (panel && !panel->IsOnScreen()) return roomPixels / size;
    const float scale = GetTransform().WorldScale().y;
    const int frame = GameClock::Current().FrameCount();
    if (scale != seenScale) {
        seenScale = scale;
        scaledInFrame = frame;
    }
    // While it grows or shrinks, letters are drawn anew at a few steps only.
    const bool isSteady = scaledInFrame != frame || std::fabs(scale - 1) < 0.001f;
    const float drawn = isSteady || scale <= 0
                            ? scale
                            : std::pow(scaleStep, std::ceil(std::log(scale) / std::log(scaleStep) - 0.01f));
    return std::clamp(drawn, 0.25f, 4.0f) / InterfaceRoot::UnitsPerPixel();
}

std::shared_ptr<Material> Label::GetMaterial() const {
    Laid();
    const TextSymbols* symbols = hasSymbols ? TextSymbols::Current() : nullptr;
    return symbols && symbols->atlas ? symbols->atlas->SpriteMaterial() : GlyphPage::GetMaterial();
}

Vector2 Label::LineStart(size_t line) const {
    const Rect rect = LocalRect();
    const Vector2 pivot = PivotOffset();
    const float free = rect.width - layout.Lines()[line].width * size;
    const float side = alignment == Alignment::Left     ? 0
                       : alignment == Alignment::Center ? 0.5f
                       : alignment == Alignment::Right  ? 1
                                                        : pivot.x;
    const float top = rect.yMax() - (rect.height - layout.Size().y * size) * (1 - pivot.y);
    const float lines = static_cast<float>(line) * layout.LineHeight() + layout.Baseline();
    return {rect.x + free * side, top - lines * size};
}

Rect Label::CaretAt(size_t character) const {
    const TextLayout& laid = Laid();
    if (laid.Lines().empty()) return {LocalRect().x, LocalRect().Center().y, 0, size};
    size_t line = laid.Lines().size() - 1;
    float x = laid.Lines()[line].width;
    for (size_t l = 0; l < laid.Lines().size(); l++)
        for (size_t i = laid.Lines()[l].first; i < laid.Lines()[l].end; i++) {
            const TextLayout::Item& item = laid.Items()[i];
            if (item.character < character) {
                line = l, x = item.x + item.advance;
            } else if (item.character == character) {
                line = l, x = item.x;
                l = laid.Lines().size() - 1;
                break;
            }
        }
    const Vector2 start = LineStart(line);
    return {start.x + x * size, start.y - 0.25f * size, 0, size};
}

Color32 Label::ColorAt(const TextLayout::Item& item, float gradient, float alpha) const {
    const uint8_t place = layout.Text().colors[item.character];
    Color shade = place == 0 ? GetColor() : layout.Text().palette[place];
    if (useGradient) shade = shade * Lerp(gradientBottom, gradientTop, gradient);
    return (shade * alpha).WithAlpha(alpha).ToBytes(); // letters are premultiplied
}

void Label::OnFill(Geometry& geometry) {
    Laid();
    if (hasSymbols) AddSymbols(geometry);
    if (effect != Effect::None) AddLetters(geometry, true);
    AddLetters(geometry, false);
}

void Label::AddLetters(Geometry& geometry, bool isEffect) const {
    const float pixels = filledPixels, finalAlpha = FinalAlpha();
    const bool isOutline = isEffect && effect == Effect::Outline,
               isShadow = isEffect && effect == Effect::Shadow;
    const Vector2 move = isShadow ? Vector2{effectDistance.x, -effectDistance.y} : Vector2{};
    GlyphPage::Look look{size * pixels, 0, 0, 0};
    if (isOutline) look.outline = std::max(std::fabs(effectDistance.x), std::fabs(effectDistance.y)) * pixels;
    if (isShadow) look.blur = effectSoftness * pixels;

    for (size_t line = 0; line < layout.Lines().size(); line++) {
        const Vector2 start = LineStart(line) + move;
        const float baseline = std::round(start.y * pixels);
        for (size_t i = layout.Lines()[line].first; i < layout.Lines()[line].end; i++) {
            const TextLayout::Item& item = layout.Items()[i];
            const float fade =
                visibleCharacters < 0 ? 1 : Clamp01(visibleCharacters - static_cast<float>(item.character));
            if (!item.typeface || fade == 0) continue;
            // To a quarter of a pixel, for which the page has pictures of their own.
            const float pen = std::round((start.x + (item.x + item.offset.x) * size) * pixels * 4) / 4;
            look.shift = pen - std::floor(pen);
            const GlyphPage::Place place = GlyphPage::Find(*item.typeface, item.glyph, look);
            if (place.IsEmpty()) continue;
            const Vector2 origin{std::floor(pen), baseline + std::round(item.offset.y * size * pixels)};
            const Vector2 min = (origin + place.min) / pixels, max = (origin + place.max) / pixels;
            const float alpha = finalAlpha * fade;
            const float height = size * 0.72f;
            const auto shade = [&](float y) {
                if (isEffect)
                    return (effectColor * (effectColor.a * alpha)).WithAlpha(effectColor.a * alpha).ToBytes();
                return ColorAt(item, Clamp01((y - start.y) / height), alpha);
            };
            const Color32 low = shade(min.y), high = useGradient ? shade(max.y) : low;
            const float lowSlant = fontSlant * (min.y - start.y), highSlant = fontSlant * (max.y - start.y);
            geometry.Add({min.x + lowSlant, min.y, 0}, place.uvMin, low);
            geometry.Add({min.x + highSlant, max.y, 0}, {place.uvMin.x, place.uvMax.y}, high);
            geometry.Add({max.x + highSlant, max.y, 0}, place.uvMax, high);
            geometry.Add({max.x + lowSlant, min.y, 0}, {place.uvMax.x, place.uvMin.y}, low);
        }
    }
}

void Label::AddSymbols(Geometry& geometry) const {
    const TextSymbols* symbols = TextSymbols::Current();
    if (!symbols || !symbols->atlas) return;
    const Atlas& atlas = *symbols->atlas;
    for (size_t line = 0; line < layout.Lines().size(); line++)
        for (size_t i = layout.Lines()[line].first; i < layout.Lines()[line].end; i++) {
            const TextLayout::Item& item = layout.Items()[i];
            const uint8_t number = layout.Text().symbols[item.character];
            const AtlasSprite* sprite =
                item.typeface || number == 0 ? nullptr : symbols->SpriteOf(number - 1u);
            const float fade =
                visibleCharacters < 0 ? 1 : Clamp01(visibleCharacters - static_cast<float>(item.character));
            if (!sprite || fade == 0) continue;
            const float height = symbols->height * size;
            const float width =
                height * static_cast<float>(sprite->width) / static_cast<float>(sprite->height);
            const Vector2 start = LineStart(line);
            const Vector2 min{start.x + (item.x + item.offset.x) * size,
                              start.y + symbolMiddle * size - height / 2};
            const Rect uv =
                atlas.ToCoordinates(static_cast<float>(sprite->x), static_cast<float>(sprite->y),
                                    static_cast<float>(sprite->width), static_cast<float>(sprite->height));
            const float alpha = FinalAlpha() * fade, tint = atlas.IsPremultiplied() ? alpha : 1;
            geometry.AddQuad(min, min + Vector2{width, height}, {uv.x, uv.y}, {uv.xMax(), uv.yMax()},
                             Color{tint, tint, tint, alpha}.ToBytes());
        }
}
