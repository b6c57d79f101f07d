#include "cues/ChestSkeletonAnimator.h"

#include "engine/core/Application.h"
#include "engine/core/Easing.h"
#include "engine/core/GameClock.h"
#include "engine/render/BuiltMesh.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Shapes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <numbers>

DESCRIBED(ChestSkeletonAnimator)

namespace {

// Half the chest's depth (along x, its front at -x) and width (along z), and the height of its lower part.
constexpr float chestDepth = 0.115f, chestWidth = 0.2f, chestHeight = 0.165f;

// Four walls, so far beyond the chest's own size.
void AddChestWalls(Mesh& mesh, float low, float high, float beyond, float thickness) {
    const float x = chestDepth + beyond, z = chestWidth + beyond;
    Shapes::AddBox(mesh, {-x, low, -z}, {thickness - x, high, z});
    Shapes::AddBox(mesh, {x - thickness, low, -z}, {x, high, z});
    Shapes::AddBox(mesh, {-x, low, -z}, {x, high, thickness - z});
    Shapes::AddBox(mesh, {-x, low, z - thickness}, {x, high, z});
}

std::shared_ptr<Mesh> MakeChest() {
    auto mesh = std::make_shared<Mesh>();
    constexpr float plank = (chestHeight - 0.024f) / 3, front = -chestDepth;
    for (int i = 0; i < 3; i++) {
        const float low = 0.012f + plank * static_cast<float>(i);
        AddChestWalls(*mesh, low + 0.001f, low + plank - 0.001f, 0, 0.008f);
    }
    Shapes::NextSlot(*mesh); // the rim, the foot, and what shows between the planks
    AddChestWalls(*mesh, 0, chestHeight - 0.01f, -0.003f, 0.008f);
    AddChestWalls(*mesh, 0, 0.013f, 0.004f, 0.01f);
    AddChestWalls(*mesh, chestHeight - 0.017f, chestHeight, 0.005f, 0.02f);
    Shapes::NextSlot(*mesh); // brass
    for (const float side : {-1.0f, 1.0f})
        Shapes::AddBox(*mesh, {front - 0.008f, 0, side * 0.132f - 0.014f},
                       {front + 0.016f, chestHeight + 0.002f, side * 0.132f + 0.014f});
    Shapes::AddBox(*mesh, {front - 0.011f, chestHeight - 0.062f, -0.028f},
                   {front + 0.016f, chestHeight + 0.003f, 0.028f});
    Shapes::NextSlot(*mesh); // the lining
    AddChestWalls(*mesh, 0.002f, chestHeight - 0.003f, -0.0155f, 0.002f);
    Shapes::AddBox(*mesh, {front + 0.01f, 0.002f, 0.01f - chestWidth},
                   {chestDepth - 0.01f, 0.004f, chestWidth - 0.01f});
    Shapes::NextSlot(*mesh); // the keyhole
    Shapes::AddBox(*mesh, {front - 0.012f, chestHeight - 0.034f, -0.008f},
                   {front, chestHeight - 0.02f, 0.008f});
    Shapes::AddBox(*mesh, {front - 0.012f, chestHeight - 0.046f, -0.0045f},
                   {front, chestHeight - 0.03f, 0.0045f});
    return mesh;
}

// The lid seen from its end, over the front edge to the hinge; `size` of 1 is its outside.
std::vector<Vector2> LidOutline(float size) {
    constexpr int planks = 6;
    constexpr float wall = 0.028f, rise = 0.055f;
    std::vector<Vector2> outline = {{-chestDepth * size, 0}};
    for (int i = 0; i <= planks; i++) {
        const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / planks;
        outline.push_back({-chestDepth * size * std::cos(angle), (wall + rise * std::sin(angle)) * size});
    }
    outline.push_back({chestDepth * size, 0});
    for (Vector2& point : outline)
        point.x -= chestDepth;
    return outline;
}

void AddLidPlanks(Mesh& mesh, const std::vector<Vector2>& outline, float from, float to) {
    const std::array<Shapes::Station, 2> way = {Shapes::Station{{0, from}, {1, 0}}, {{0, to}, {1, 0}}};
    for (size_t i = 0; i + 1 < outline.size(); i++)
        Shapes::AddSweep(mesh, std::span(outline).subspan(i, 2), way);
}

std::shared_ptr<Mesh> MakeLid() {
    auto mesh = std::make_shared<Mesh>();
    AddLidPlanks(*mesh, LidOutline(1), -chestWidth, chestWidth);
    Shapes::NextSlot(*mesh); // its ends and edges
    std::vector<Vector2> end = LidOutline(1.03f);
    end.push_back(end.front());
    for (const float side : {-1.0f, 1.0f}) {
        const float from = side * (chestWidth - 0.006f) - 0.01f, to = from + 0.02f;
        AddLidPlanks(*mesh, end, from, to);
        const std::array<Shapes::Station, 2> way = {Shapes::Station{{0, from}, {1, 0}}, {{0, to}, {1, 0}}};
        Shapes::AddEnds(*mesh, std::span(end).first(end.size() - 1), way);
    }
    for (const float edge : {-2 * chestDepth, -0.014f})
        Shapes::AddBox(*mesh, {edge, 0, -chestWidth}, {edge + 0.014f, 0.014f, chestWidth});
    Shapes::NextSlot(*mesh); // brass
    for (const float side : {-1.0f, 1.0f})
        AddLidPlanks(*mesh, LidOutline(1.05f), side * 0.132f - 0.014f, side * 0.132f + 0.014f);
    Shapes::AddBox(*mesh, {-2 * chestDepth - 0.01f, 0.001f, -0.02f}, {-2 * chestDepth, 0.03f, 0.02f});
    Shapes::NextSlot(*mesh); // the lining looks inwards
    std::vector<Vector2> inside = LidOutline(0.93f);
    std::ranges::reverse(inside);
    AddLidPlanks(*mesh, inside, 0.01f - chestWidth, chestWidth - 0.01f);
    return mesh;
}

// A small diamond on the front.
std::shared_ptr<Mesh> MakeInlay() {
    constexpr std::array<Vector2, 5> around = {
        Vector2{0, 0.015f}, {0.011f, 0}, {0, -0.015f}, {-0.011f, 0}, {0, 0.015f}};
    constexpr std::array<Shapes::Station, 2> way = {Shapes::Station{{-0.002f, 0}, {0, -1}},
                                                    {{0, 0}, {0, -1}}};
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddSweep(*mesh, around, way);
    Shapes::AddEnds(*mesh, std::span(around).first(4), way);
    return mesh;
}

// Stands upright, its back to the front of the chest.
std::shared_ptr<Mesh> MakeCard() {
    constexpr float width = 0.04f, height = 0.12f, margin = 0.005f, line = 0.0014f;
    auto mesh = std::make_shared<Mesh>();
    Shapes::AddBox(*mesh, {0, 0, -width}, {0.002f, height, width});
    Shapes::NextSlot(*mesh);
    const float side = width - margin, low = margin, high = height - margin;
    for (const float y : {low, high - line})
        Shapes::AddBox(*mesh, {-0.0004f, y, -side}, {0, y + line, side});
    for (const float z : {-side, side - line})
        Shapes::AddBox(*mesh, {-0.0004f, low, z}, {0, high, z + line});
    return mesh;
}

const BuiltMesh chestMesh("Chest", &MakeChest), chestLid("ChestLid", &MakeLid),
    chestInlay("ChestInlay", &MakeInlay), chestCard("ChestCard", &MakeCard);

// Hands on how far a motion is, from 0 to 1.
Routine Carry(float duration, std::function<void(float)> show) {
    for (float time = 0; time < duration; co_await NextFrame{}) {
        time += GameClock::Current().Delta();
        show(Clamp01(time / duration));
    }
}

} // namespace

ChestSkeletonAnimator* ChestSkeletonAnimator::instance() {
    return Application::Current().scene.Find<ChestSkeletonAnimator>();
}

void ChestSkeletonAnimator::SetLootTypeBox(LootBoxType boxType) {
    const auto look = std::ranges::find(chests, boxType, &ChestLook::lootBoxType);
    if (look == chests.end()) return;
    for (const auto& part : woodParts) {
        part->SetMaterial(look->wood, 0);
        part->SetMaterial(look->rim, 1);
    }
    for (size_t i = 0; i < inlays.size(); i++)
        inlays[i]->SetActive(static_cast<int>(i) < look->inlays);
}

void ChestSkeletonAnimator::Rest(bool isOpen, int cardsLeft) {
    mainContainer->transform.SetLocalPosition({});
    mainContainer->transform.SetLocalRotation({});
    mainContainer->transform.SetLocalScale({1, 1, 1});
    SetLid(isOpen ? 1 : 0);
    for (size_t i = 0; i < cards.size(); i++)
        cards[i]->SetActive(isOpen && static_cast<int>(i) < cardsLeft);
}

void ChestSkeletonAnimator::SetLid(float open) {
    lid->transform.SetLocalRotation(
        LerpUnclamped(closedLid->transform.LocalRotation(), openLid->transform.LocalRotation(), open));
}

Routine ChestSkeletonAnimator::DoArriveCaseAnimation() {
    return Carry(0.6f, [this](float part) {
        const float way = 1 - Ease(Easing::CubicOut, 0, 1, part);
        mainContainer->transform.SetLocalPosition({0, 0.5f * way, 0});
        mainContainer->transform.SetLocalRotation(Quaternion::AngleAxis(-50 * way, Axis::up));
    });
}

Routine ChestSkeletonAnimator::DoOpenCaseAnimation() {
    return Carry(0.35f, [this](float part) { SetLid(Ease(Easing::BackOut, 0, 1, part)); });
}

// It ducks, and the card is out.
Routine ChestSkeletonAnimator::DoCardExitBox() {
    return Carry(0.3f, [this](float part) {
        const float duck = std::sin(part * std::numbers::pi_v<float>);
        mainContainer->transform.SetLocalScale({1 + 0.03f * duck, 1 - 0.09f * duck, 1 + 0.03f * duck});
    });
}
