// Every kind of plain widget on one board.

#include "engine/core/Scene.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TableLayout.h"
#include "pictures/Pictures.h"

#include <array>

namespace {

// A sprite, sliced when it has a border.
class BoardSprite : public Widget {
public:
    std::string sprite;
    std::shared_ptr<Material> GetMaterial() const override { return TheAtlas().SpriteMaterial(); }

private:
    static Atlas& TheAtlas() { return *Assets::Find<Atlas>("InterfaceAtlas"); }
    void OnFill(Geometry& geometry) override {
        const Atlas& atlas = TheAtlas();
        const AtlasSprite* s = atlas.Find(sprite);
        if (!s) return;
        const Rect r = LocalRect();
        const float unit = s->HasBorder()
                               ? 1
                               : static_cast<float>(Width()) /
                                     static_cast<float>(s->width + s->padding.left + s->padding.right);
        const auto f = [](int v) { return static_cast<float>(v); };
        const auto b = [&](int v) { return f(v) * atlas.PixelSize(); };
        const float x0 = r.x + f(s->padding.left) * unit, x3 = r.xMax() - f(s->padding.right) * unit;
        const float y0 = r.y + f(s->padding.bottom) * unit, y3 = r.yMax() - f(s->padding.top) * unit;
        const std::array xs{x0, x0 + b(s->border.left), x3 - b(s->border.right), x3};
        const std::array ys{y0, y0 + b(s->border.bottom), y3 - b(s->border.top), y3};
        const Rect uv = atlas.ToCoordinates(f(s->x), f(s->y), f(s->width), f(s->height));
        const Rect in = atlas.ToCoordinates(f(s->x + s->border.left), f(s->y + s->border.top),
                                            f(s->width - s->border.left - s->border.right),
                                            f(s->height - s->border.top - s->border.bottom));
        const std::array us{uv.x, in.x, in.xMax(), uv.xMax()}, vs{uv.y, in.y, in.yMax(), uv.yMax()};
        for (size_t i = 0; i < 3; i++)
            for (size_t j = 0; j < 3; j++)
                if (xs[i] < xs[i + 1] && ys[j] < ys[j + 1])
                    geometry.AddQuad({xs[i], ys[j]}, {xs[i + 1], ys[j + 1]}, {us[i], vs[j]},
                                     {us[i + 1], vs[j + 1]}, VertexColor(true));
    }
};

BoardSprite& AddSprite(SceneObject& parent, const char* name, int width, int height, Vector3 at,
                       Color color = {}) {
    SceneObject& object = parent.AddChild(name);
    object.transform.SetLocalPosition(at);
    return object.Add<BoardSprite>([&](BoardSprite& sprite) {
        sprite.sprite = name;
        sprite.SetSize(width, height);
        sprite.SetColor(color);
    });
}

Label& AddLabel(SceneObject& parent, const char* text, float size, int width, int height, Vector3 at,
                const std::function<void(Label&)>& set = {}) {
    SceneObject& object = parent.AddChild("Label");
    object.transform.SetLocalPosition(at);
    return object.Add<Label>([&](Label& label) {
        label.SetText(text);
        label.fontSize = size;
        label.SetSize(width, height);
        label.SetPivot(Widget::Pivot::Left);
        label.SetColor(*Color::FromHex("F7F0E3"));
        if (set) set(label);
    });
}

void AddTexts(SceneObject& root) {
    SceneObject& texts = root.AddChild("Texts");
    AddSprite(texts, "panel", 560, 560, {-330, 60, 0});
    float y = 300;
    const auto line = [&](const char* text, float size, const std::function<void(Label&)>& set = {}) {
        AddLabel(texts, text, size, 500, static_cast<int>(size * 1.2f), {-580, y -= size * 0.6f + 6, 0}, set);
        y -= size * 0.6f;
    };
    const auto title = [](Label& label) { label.font = Assets::Find<Font>("TitleFont"); };
    line("Corner call", 34, title);
    line("Pot 3 balls in a row, [FFC45C]5 balls[-] left", 24);
    line("Игорь победил, счёт 3:1", 24);
    line("Η Ελένη παίζει τώρα", 24);
    line("请把母球放在线后，轮到你了", 24);
    line("(coins) 12,480  (Cash) 36  (diamonds) 8  (Token) 4", 24);
    line("(Star) (EStar) (Cup) (success)", 24);
    line("[FF0000](Cup)", 24, [](Label& label) { label.isLiteral = true; });
    line("SPACED CAPITALS", 26,
         [](Label& label) { label.spacing = 0.06f, label.font = Assets::Find<Font>("StrongFont"); });
    line("Outline and slant", 30, [](Label& label) {
        label.effect = Label::Effect::Outline, label.effectDistance = {2, 2}, label.fontSlant = 0.2f;
        label.effectColor = *Color::FromHex("B0442E");
    });
    line("Soft shadow, gradient", 30, [](Label& label) {
        label.effect = Label::Effect::Shadow, label.effectDistance = {0, 2}, label.effectSoftness = 6;
        label.useGradient = true, label.gradientBottom = *Color::FromHex("FFC45C");
    });
    line("A very long name that has to shrink and then ends", 24);
}

void AddList(SceneObject& root) {
    SceneObject& place = root.AddChild("ListPlace");
    place.transform.SetLocalPosition({160, 140, 0});
    AddSprite(place, "well", 380, 380, {0, 0, 0});
    SceneObject& list = place.AddChild("List");
    list.Add<Panel>([](Panel& panel) {
        panel.clipping = Panel::Clipping::SoftClip;
        panel.softness = {0, 24};
        panel.SetWindow({}, {360, 360});
    });
    list.Add<ScrollView>();
    for (int i = 0; i < 12; i++) {
        SceneObject& row = list.AddChild("Row");
        row.transform.SetLocalPosition({0, 150 - 68 * static_cast<float>(i), 0});
        AddSprite(row, "card", 340, 60, {});
        AddSprite(row, ("ball-" + std::to_string(i + 1)).c_str(), 40, 40, {-136, 0, 0});
        AddLabel(row, ("Row " + std::to_string(i + 1)).c_str(), 24, 200, 30, {-100, 0, 0});
    }
    list.transform.SetLocalPosition({0, 100, 0});
}

const RegisteredPicture board("widgets", [](Scene& scene) {
    SceneObject& root = scene.Make("Interface");
    root.Add<InterfaceRoot>();
    BoardSprite& ground = AddSprite(root, "rounded", 100, 100, {}, *Color::FromHex("241B17"));
    ground.AnchorTo(root, -20, -20, -20, -20);
    AddTexts(root);
    AddList(root);
});

} // namespace
