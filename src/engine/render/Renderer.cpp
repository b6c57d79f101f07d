#include "engine/render/Renderer.h"

#include "engine/render/Camera.h"
#include "engine/render/Gl.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Screen.h"

#include <algorithm>
#include <cassert>
#include <cmath>

namespace {

Renderer::Counts counts;
constexpr int firstTransparentQueue = 2500;
constexpr int samplesPerPixel = 4;

void Clear(const Camera& camera) {
    const Rect pixels = camera.PixelRect();
    const auto whole = [](float v) { return static_cast<GLint>(std::lround(v)); };
    gl::Viewport(whole(pixels.x), whole(pixels.y), whole(pixels.width), whole(pixels.height));
    if (camera.view.clear == Camera::View::Clear::Nothing) return;
    gl::Enable(GL_SCISSOR_TEST);
    gl::Scissor(whole(pixels.x), whole(pixels.y), whole(pixels.width), whole(pixels.height));
    gl::DepthMask(GL_TRUE);
    const Color c = camera.view.background;
    gl::ClearColor(c.r, c.g, c.b, c.a);
    gl::Clear(GL_DEPTH_BUFFER_BIT |
              (camera.view.clear == Camera::View::Clear::Color ? GL_COLOR_BUFFER_BIT : 0u));
    gl::Disable(GL_SCISSOR_TEST);
}

void SetState(const Shader& shader, Shader::Depth depth) {
    const auto toggle = [](GLenum what, bool on) { on ? gl::Enable(what) : gl::Disable(what); };
    toggle(GL_DEPTH_TEST, depth != Shader::Depth::Off);
    gl::DepthFunc(GL_LEQUAL);
    gl::DepthMask(depth == Shader::Depth::ReadWrite);
    toggle(GL_CULL_FACE, shader.cullsBack);
    toggle(GL_BLEND, shader.blend != Shader::Blend::None);
    switch (shader.blend) {
    case Shader::Blend::None:
        break;
    case Shader::Blend::Alpha:
        gl::BlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case Shader::Blend::Premultiplied:
        gl::BlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        break;
    case Shader::Blend::Add:
        gl::BlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
        break;
    case Shader::Blend::Multiply:
        gl::BlendFuncSeparate(GL_DST_COLOR, GL_ZERO, GL_ZERO, GL_ONE);
        break;
    }
}

// Solid things in any order, transparent ones from the back to the front.
void Sort(std::vector<DrawCall>& calls, const Camera& camera) {
    const Vector3 eye = camera.GetTransform().Position(), forward = camera.GetTransform().Forward();
    const auto before = [&](const DrawCall& a, const DrawCall& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.order != b.order) return a.order < b.order;
        if (a.queue < firstTransparentQueue) return false;
        return Dot(a.pose.origin - eye, forward) > Dot(b.pose.origin - eye, forward);
    };
    std::ranges::stable_sort(calls, before);
}

void DrawOne(const DrawCall& call, const Camera& camera, const Matrix& viewProjection) {
    if (!call.material->Use()) return;
    Shader& shader = *call.material->GetShader();
    SetState(shader, call.depth.value_or(shader.depth));
    gl::UniformMatrix4fv(shader.Place("uViewProjection"), 1, GL_FALSE, viewProjection.data());
    gl::UniformMatrix4fv(shader.Place("uWorld"), 1, GL_FALSE, ToMatrix(call.pose).data());
    const Vector3 eye = camera.GetTransform().Position();
    gl::Uniform3f(shader.Place("uEye"), eye.x, eye.y, eye.z);
    call.mesh->Draw(call.slot);
    counts.drawCalls++;
    counts.triangles += call.mesh->TriangleCount(call.slot);
}

void DrawInto(Camera& camera) {
    std::vector<DrawCall> calls;
    for (Drawable* drawable : Drawable::All())
        if (drawable->IsActive() && (camera.view.layers & Layers::Only(drawable->Owner().layer)))
            drawable->Collect(camera, calls);
    Sort(calls, camera);
    Clear(camera);
    const Matrix viewProjection = camera.ViewProjection();
    for (const DrawCall& call : calls)
        DrawOne(call, camera, viewProjection);
}

} // namespace

Renderer::Renderer(Application& application) : application(application) { application.AddPart(*this); }
Renderer::~Renderer() { application.RemovePart(*this); }
Renderer::Counts Renderer::LastFrame() { return counts; }

RenderTexture& Renderer::Picture() {
    const Screen& screen = Screen::Current();
    if (!picture || picture->Width() != screen.Width() || picture->Height() != screen.Height())
        picture = std::make_unique<RenderTexture>(screen.Width(), screen.Height(), samplesPerPixel);
    return *picture;
}

void Renderer::DrawOnce(Camera& camera) {
    assert(camera.target);
    if (!Graphics::IsOpen()) return;
    camera.target->Begin();
    DrawInto(camera);
    camera.target->Finish();
}

void Renderer::OnDraw() {
    if (!Graphics::IsOpen()) return;
    counts = {};
    std::vector<Camera*> active;
    std::ranges::copy_if(Camera::All(), std::back_inserter(active), &Camera::IsActive);
    std::ranges::stable_sort(active, {}, [](const Camera* camera) { return camera->view.order; });
    for (Camera* camera : active)
        if (camera->target) DrawOnce(*camera);
    Picture().Begin();
    for (Camera* camera : active)
        if (!camera->target) DrawInto(*camera);
    Picture().Finish();
}
