// Milliseconds, draw calls and triangles of a picture: bench_picture [NAME...]
// With the software renderer this measures the processor; LP_NUM_THREADS sets how many cores draw.

#include "engine/input/Input.h"
#include "engine/platform/Window.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Interface.h"
#include "pictures/Pictures.h"

#include <benchmark/benchmark.h>

namespace {

void DrawFrames(benchmark::State& state, const std::string& name) {
    // The window comes first because it brings the OpenGL context that drawing needs; without one
    // the benchmark is skipped instead of failing the whole run.
    const auto window = Window::Open(Window::Kind::Offscreen, "bench", 1280, 720);
    if (!window) return state.SkipWithError("no OpenGL");
    Application application(
        {Application::ShippedAssets(), std::filesystem::temp_directory_path() / "pool-bench"});
    Input input;
    application.AddPart(input);
    const Interface interface(application, input);
    Renderer renderer(application);
    if (!ShowPicture(name)) return state.SkipWithError("no such picture");
    application.Frame(1.0f / 60); // compiles the shaders
    // Without this wait, work left over from the first frame would run into the first timed pass.
    RenderTexture::WaitUntilDone();
    for (auto _ : state) {
        application.Frame(1.0f / 60);
        RenderTexture::WaitUntilDone();
    }
    // Both counters describe the last frame alone; they are not averages over the passes.
    state.counters["calls"] = Renderer::LastFrame().drawCalls;
    state.counters["triangles"] = Renderer::LastFrame().triangles;
}

} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    // Initialize has already taken out the library's own flags and lowered count, so what is left
    // behind the program's name are pictures.
    std::vector<std::string> names(words + 1, words + count);
    if (names.empty()) names = {"pictures/Table", "pictures/TableClose", "pictures/Snooker", "widgets"};
    // Real time is measured because threads other than this one may do the drawing, and their work
    // would be missing from this thread's processor time.
    for (const std::string& name : names)
        benchmark::RegisterBenchmark(name.c_str(),
                                     [name](benchmark::State& state) { DrawFrames(state, name); })
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
    benchmark::RunSpecifiedBenchmarks();
}
