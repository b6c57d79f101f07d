/*
 * Two widgets that bring their own picture instead of a sprite. UITexture keeps a private material
 * made from the given material, shader or plain shader, builds it when GetMaterial is first asked,
 * and drops it when one of its sources changes. Its OnFill turns the area from DrawingDimensions
 * into a quad, a disc or a rounded shape. UIMesh flattens the triangles of a scene object's mesh
 * into the interface and keeps its material in step with its texture.
 */
#include "ui/widgets/UITexture.h"

#include "engine/core/SceneObject.h"
#include "engine/render/MeshRenderer.h"
#include "ui/widgets/SpriteFill.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

DESCRIBED(UITexture)
DESCRIBED(UIMesh)

namespace {

constexpr const char* plainShader = "Unlit/Transparent Colored";

int EvenLength(int length) { return length + (length & 1); }

// Slices from left to right, each as high as the corners let it be.
void AddRounded(Geometry& geometry, Vector4 area, float corner, Vector4 uv, Color32 color) {
    constexpr size_t steps = 8;
    const float width = area.z - area.x, height = area.w - area.y;
    // The corners may not overlap: an area of 100 by 20 with a corner of 24 gets a radius of 10.
    const float radius = std::min({corner, width / 2, height / 2});
    std::array<Vector2, 2 * steps + 2>
        edges; // how far from the left, and how much is cut off above and below
    // Fills the list from both ends: 0 to 8 run through the left corners, 17 down to 9 mirror them
    // on the right. The slice between 8 and 9 is the straight middle, empty when the radius is
    // half the width.
    for (size_t i = 0; i <= steps; i++) {
        const float angle = std::numbers::pi_v<float> / 2 * static_cast<float>(i) / steps;
        // At angle 0 this is the outer edge, with the whole radius cut off; at a right angle it is
        // one radius further in, with nothing cut.
        edges[i] = {radius * (1 - std::cos(angle)), radius * (1 - std::sin(angle))};
        edges[edges.size() - 1 - i] = {width - edges[i].x, edges[i].y};
    }
    const auto add = [&](float x, float y) {
        // Divides by both lengths, so the area must not be empty; OnFill sees to that.
        const Vector2 place{Lerp(uv.x, uv.z, x / width), Lerp(uv.y, uv.w, y / height)};
        geometry.Add({area.x + x, area.y + y, 0}, place, color);
    };
    for (size_t i = 0; i + 1 < edges.size(); i++) {
        const Vector2 from = edges[i], to = edges[i + 1];
        add(from.x, from.y);
        add(from.x, height - from.y);
        add(to.x, height - to.y);
        add(to.x, to.y);
    }
}

} // namespace

void UITexture::SetType(Type value) {
    if (type == value) return;
    type = value;
    MarkAsChanged();
}

void UITexture::SetMainTexture(std::shared_ptr<Texture> value) {
    if (texture == value) return;
    // Comes first, while GetMaterial still gives the material with the old texture.
    LeavePanel();
    texture = std::move(value);
    dressed = nullptr;
    MarkAsChanged();
}

void UITexture::SetMaterial(std::shared_ptr<Material> value) {
    if (material == value) return;
    LeavePanel();
    material = std::move(value);
    dressed = nullptr;
    MarkAsChanged();
}

void UITexture::SetShader(const std::shared_ptr<Shader>& value) {
    // Shows only while no material is set, for GetMaterial prefers that one.
    if (shader == value) return;
    shader = value;
    dressed = nullptr;
    MarkAsChanged();
}

void UITexture::OnFieldsChanged() {
    // The texture or the material may have been written directly, past the setters.
    dressed = nullptr;
    Widget::OnFieldsChanged();
}

std::shared_ptr<Material> UITexture::GetMaterial() const {
    if (!texture) return nullptr;
    if (!dressed) {
        // A copy, so that setting the texture does not change a material that others share.
        dressed = material ? std::make_shared<Material>(*material)
                  : shader ? std::make_shared<Material>(shader)
                           : std::make_shared<Material>(plainShader);
        dressed->Set("_MainTex", texture);
    }
    return dressed;
}

bool UITexture::premultipliedAlpha() const {
    const std::shared_ptr<Material> used = GetMaterial();
    // Judged by the shader's name alone; without a texture there is no material, and the answer is
    // false.
    return used && used->GetShader() && used->GetShader()->name.find("Premultiplied") != std::string::npos;
}

// A texture of odd size has an empty column or row at its end.
Vector4 UITexture::DrawingDimensions() const {
    const Rect r = LocalRect();
    const int columns = texture ? texture->Width() : Width(), rows = texture ? texture->Height() : Height();
    // Leaves out that column at the size it is drawn: a texture 101 wide on a widget of 202 ends 2
    // units earlier, at 200. An odd count is never zero, so the division holds.
    const float x1 = r.xMax() - (columns & 1 ? r.width / static_cast<float>(columns) : 0);
    const float y1 = r.yMax() - (rows & 1 ? r.height / static_cast<float>(rows) : 0);
    const Vector4 region = DrawRegion();
    return {Lerp(r.x, x1, region.x), Lerp(r.y, y1, region.y), Lerp(r.x, x1, region.z),
            Lerp(r.y, y1, region.w)};
}

void UITexture::MakePixelPerfect() {
    // Rounded up to even lengths, 101 to 102, so that half of each is a whole number.
    if (texture) SetSize(EvenLength(texture->Width()), EvenLength(texture->Height()));
}

void UITexture::OnFill(Geometry& geometry) {
    const Vector4 area = DrawingDimensions();
    const Color32 color = VertexColor(premultipliedAlpha());
    const Vector4 uv{uvRect.x, uvRect.y, uvRect.xMax(), uvRect.yMax()};
    if (type == Type::Circle)
        SpriteFill::AddDisc(geometry, area, uv, color);
    else if (type == Type::Rounded && area.z > area.x && area.w > area.y)
        AddRounded(geometry, area, corner, uv, color);
    else
        geometry.AddQuad({area.x, area.y}, {area.z, area.w}, {uv.x, uv.y}, {uv.z, uv.w}, color);
}

std::shared_ptr<Material> UIMesh::GetMaterial() const {
    if (!texture) return nullptr;
    if (!dressed) dressed = std::make_shared<Material>(plainShader);
    // The texture is a public field without a setter, so it is compared at each call.
    if (dressed->GetTexture("_MainTex") != texture) dressed->Set("_MainTex", texture);
    return dressed;
}

void UIMesh::OnFill(Geometry& geometry) {
    // The object, its renderer or the mesh may be absent; nothing is drawn then.
    const MeshRenderer* renderer = meshCutter ? meshCutter->Get<MeshRenderer>() : nullptr;
    const Mesh* mesh = renderer ? renderer->mesh.get() : nullptr;
    if (!mesh) return;
    const Color32 color = VertexColor(false);
    const auto add = [&](uint32_t vertex) {
        // At a scale of 100 a vertex at 0.5 lands at 50. The depth is dropped below, so triangles
        // keep only the order of the list.
        const Vector3 place = mesh->vertices[vertex] * scale;
        geometry.Add({place.x, place.y, 0}, vertex < mesh->uv.size() ? mesh->uv[vertex] : Vector2{}, color);
    };
    // Three indices make a triangle; one or two left over at the end are ignored.
    for (size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
        for (size_t corner = 0; corner < 3; corner++)
            add(mesh->triangles[i + corner]);
        add(mesh->triangles[i + 2]); // lists are read as quads: the second triangle is empty
    }
}
