// Every kind of plain widget on one board.

#include "engine/core/Scene.h"
#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/SafeFrame.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Tween.h"
#include "engine/widgets/UISlider.h"
#include "engine/widgets/WidgetCollider.h"
#include "pictures/Pictures.h"
#include "ui/widgets/UISprite.h"

namespace {

// The name serves twice, for the new object and for the picture in the atlas. It must be in the
// atlas, because the result of Find is used at once to ask for a border.
UISprite& AddSprite(SceneObject& parent, const char* name, int width, int height, Vector3 at,
                    Color color = {}) {
    SceneObject& object = parent.AddChild(name);
    object.transform.SetLocalPosition(at);
    Atlas* atlas = Assets::Find<Atlas>("InterfaceAtlas");
    return object.Add<UISprite>([&](UISprite& sprite) {
        sprite.SetAtlas(atlas);
        sprite.SetSpriteName(name);
        // A picture with a border is sliced, so that its corners keep their shape when it is
        // stretched to another size; one without is simply scaled.
        sprite.SetType(atlas->Find(name)->HasBorder() ? UISprite::Type::Sliced : UISprite::Type::Simple);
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
        // With this pivot the given place is the middle of the label's left edge, not its centre.
        label.SetPivot(Widget::Pivot::Left);
        label.SetColor(*Color::FromHex("F7F0E3"));
        // Runs last, so a caller can replace the pivot, colour and size set above. The test is
        // needed because calling an empty std::function throws.
        if (set) set(label);
    });
}

void AddTexts(SceneObject& root) {
    SceneObject& texts = root.AddChild("Texts");
    AddSprite(texts, "panel", 560, 560, {-330, 60, 0});
    float y = 300;
    // Moves y down by half a line and a gap of 6, sets the label there, then moves on by the other
    // half. A line thus takes 1.2 * size + 6: the title of 34 stands at 273.6 and leaves y at
    // 253.2, and each line of 24 takes 34.8. The order of the calls below is therefore the order
    // on the panel.
    const auto line = [&](const char* text, float size, const std::function<void(Label&)>& set = {}) {
        AddLabel(texts, text, size, 500, static_cast<int>(size * 1.2f), {-580, y -= size * 0.6f + 6, 0}, set);
        y -= size * 0.6f;
    };
    const auto title = [](Label& label) { label.font = Assets::Find<Font>("TitleFont"); };
    line("Corner call", 34, title);
    line("Pot 3 balls in a row, [FFC45C]5 balls[-] left", 24);
    // Cyrillic, Greek and Chinese follow, then Arabic and Hebrew, which run from right to left,
    // amid Latin letters: scripts that one font seldom holds together.
    line("Игорь победил, счёт 3:1", 24);
    line("Η Ελένη παίζει τώρα", 24);
    line("请把母球放在线后，轮到你了", 24);
    line("Names: أحمد, יעל, Gökçe, Đorđe", 24);
    line("(coins) 12,480  (Cash) 36  (diamonds) 8  (Token) 4", 24);
    line("(Star) (EStar) (Cup) (success)", 24);
    // The marks are of the same kind as in the lines above, so the effect of isLiteral can be
    // compared with them.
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
    // Longer than the 500 units that each line is given, to show what a label does when its text
    // does not fit.
    line("A very long name that has to shrink, and even then it ends", 24);
}

// The frame stands on the outer object and the rows on the inner one, which carries the clipping
// panel. The frame is therefore neither clipped nor scrolled with the rows.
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
        // Rows of 60 stand 68 apart, which leaves gaps of 8. The first reaches from 120 to 180,
        // the upper edge of a window 360 high; the twelve need 808 in all, so there is something
        // to scroll.
        row.transform.SetLocalPosition({0, 150 - 68 * static_cast<float>(i), 0});
        AddSprite(row, "card", 340, 60, {});
        AddSprite(row, ("ball-" + std::to_string(i + 1)).c_str(), 40, 40, {-136, 0, 0});
        AddLabel(row, ("Row " + std::to_string(i + 1)).c_str(), 24, 200, 30, {-100, 0, 0});
    }
    list.transform.SetLocalPosition({0, 100, 0});
}

// Collider and button sit on the sprite's own object and the text is its child, so the text
// follows whatever happens to the face.
void AddButton(SceneObject& parent, const char* sprite, const char* text, Vector3 at, Color ink) {
    UISprite& face = AddSprite(parent, sprite, 190, 80, at);
    face.Owner().Add<WidgetCollider>();
    face.Owner().Add<Button>();
    AddLabel(face.Owner(), text, 26, 160, 32, {0, 3, 0}, [&](Label& label) {
        label.font = Assets::Find<Font>("StrongFont");
        label.spacing = 0.06f;
        // Replaces the left pivot that AddLabel has set; without this the text would start at the
        // middle of the button instead of being centred on it.
        label.SetPivot(Widget::Pivot::Center);
        label.SetColor(ink);
    });
}

void AddControls(SceneObject& root) {
    SceneObject& controls = root.AddChild("Controls");
    controls.transform.SetLocalPosition({500, 240, 0});
    AddButton(controls, "button-main-80", "PLAY", {0, 50, 0}, *Color::FromHex("2C1A06"));
    AddButton(controls, "button-80", "CUES", {0, -46, 0}, *Color::FromHex("F7F0E3"));

    UISprite& track = AddSprite(controls, "bar", 230, 16, {0, -130, 0});
    // The bar is only 16 high, which is little for a finger, so its collider gets a margin.
    track.Owner().Add<WidgetCollider>([](WidgetCollider& collider) { collider.margin = 20; });
    UISprite& fill = AddSprite(track.Owner(), "bar-amber", 100, 16, {-115, 0, 0});
    fill.SetPivot(Widget::Pivot::Left);
    // Placed again after the change of pivot, so that the left end of the fill lies at -115, the
    // left end of a track 230 wide, whatever the change has done to the position.
    fill.GetTransform().SetLocalPosition({-115, 0, 0});
    UISprite& thumb = AddSprite(track.Owner(), "knob", 48, 48, {});
    // Fill and thumb are handed over before the value is set, so that the slider has both at hand
    // when it has to show 0.65. The text field below follows the same order with its label and
    // caret.
    track.Owner().Add<UISlider>([&](UISlider& slider) {
        slider.fill = &fill;
        slider.thumb = &thumb;
        slider.SetValue(0.65f);
    });

    UISprite& field = AddSprite(controls, "pill-56", 230, 56, {0, -200, 0}, *Color::FromHex("120D0B"));
    field.Owner().Add<WidgetCollider>();
    // Starts empty, since the field supplies the text. A width of 190 from -95 centres it in the
    // field of 230, with 20 free at each end.
    Label& typed = AddLabel(field.Owner(), "", 24, 190, 30, {-95, 0, 0});
    UISprite& caret = AddSprite(field.Owner(), "rounded", 2, 28, {}, *Color::FromHex("FFC45C"));
    field.Owner().Add<TextField>([&](TextField& text) {
        text.label = &typed;
        text.caret = &caret;
        text.SetValue("Zoë 球");
    });

    UISprite& star = AddSprite(controls, "star-on", 64, 64, {-60, -280, 0});
    ScaleTween& grow = BeginTween<ScaleTween>(star.Owner(), 0.5f, Vector3{1, 1, 1});
    // Replaces the starting size after the tween has been made, so the star shrinks from double to
    // its normal size within half a second.
    grow.from = {2, 2, 1};
    grow.easing = Easing::BackOut;
    UISprite& ball = AddSprite(controls, "ball-8", 48, 48, {60, -280, 0});
    BeginTween<AlphaTween>(ball.Owner(), 0.5f, 0.4f);
}

// Hangs on the root and not on the board, so that the buttons keep to the corners of the screen
// and are not scaled with the rest.
void AddCorners(SceneObject& root) {
    SceneObject& safe = root.AddChild("Safe");
    safe.Add<Panel>();
    safe.Add<SafeFrame>();
    // Each button gets one anchor across and one upwards, which places it without stretching it.
    // Zero means the left or lower edge and another value the right or upper one: pin("icon-gear",
    // 1, 0) goes to the lower right.
    const auto pin = [&](const char* sprite, float x, float y) {
        UISprite& button = AddSprite(safe, "button-round", 72, 72, {});
        (x == 0 ? button.leftAnchor : button.rightAnchor) = {&safe, x, 0};
        (y == 0 ? button.bottomAnchor : button.topAnchor) = {&safe, y, 0};
        AddSprite(button.Owner(), sprite, 36, 36, {});
    };
    pin("icon-pause", 0, 0);
    pin("icon-gear", 1, 0);
    Label& hint = AddLabel(safe, "Pinned to the safe corners", 24, 600, 30, {},
                           [](Label& label) { label.SetPivot(Widget::Pivot::Center); });
    // Anchored by its lower edge alone, 20 units above that of the safe area.
    hint.bottomAnchor = {&safe, 0, 20};
}

const RegisteredPicture widgets("widgets", [](Scene& scene) {
    SceneObject& root = scene.Make("Interface");
    // Has to be there before InterfaceRoot::Current() is asked for the width further down.
    root.Add<InterfaceRoot>();
    UISprite& ground = AddSprite(root, "rounded", 100, 100, {}, *Color::FromHex("241B17"));
    ground.AnchorTo(root, -20, -20, -20, -20);
    SceneObject& board = root.AddChild("Board");
    // The board is laid out for a width of 1280 and shrinks on narrower screens: 960 gives 0.75.
    // On wider ones it keeps its size.
    const float scale = std::min(1.0f, InterfaceRoot::Current()->Width() / 1280);
    board.transform.SetLocalScale({scale, scale, 1});
    AddTexts(board);
    AddList(board);
    AddControls(board);
    AddCorners(root);
});

} // namespace
