// Milliseconds, draw calls and triangles of a picture: bench_picture [--benchmark_filter=table]
// With the software renderer this measures the processor; LP_NUM_THREADS sets how many cores draw.

#include "engine/input/Input.h"
#include "engine/platform/Window.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "pictures/RegisteredPicture.h"

#include <benchmark/benchmark.h>

namespace {

void DrawFrames(benchmark::State& state, const std::string& name) {
    const auto window = Window::Open(Window::Kind::Offscreen, "bench", 1280, 720);
    if (!window) return state.SkipWithError("no OpenGL");
    Application application(
        {Application::ShippedAssets(), std::filesystem::temp_directory_path() / "pool-bench"});
    Renderer renderer(application);
    RegisteredPicture::All().at(name)(application.scene);
    application.Frame(1.0f / 60); // compiles the shaders
    renderer.Picture().WaitUntilDone();
    for (auto _ : state) {
        application.Frame(1.0f / 60);
        renderer.Picture().WaitUntilDone();
    }
    state.counters["calls"] = Renderer::LastFrame().drawCalls;
    state.counters["triangles"] = Renderer::LastFrame().triangles;
}

} // namespace

int main(int count, char** words) {
    benchmark::Initialize(&count, words);
    for (const auto& [name, build] : RegisteredPicture::All())
        benchmark::RegisterBenchmark(name.c_str(),
                                     [name](benchmark::State& state) { DrawFrames(state, name); })
            ->Unit(benchmark::kMillisecond)
            ->UseRealTime();
    benchmark::RunSpecifiedBenchmarks();
}
