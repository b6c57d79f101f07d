// What a frame of a full screen costs the processor before anything is drawn: 500 widgets, half of them
// texts.

#include "engine/input/Input.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Panel.h"
#include "ui/widgets/UISprite.h"

#include <benchmark/benchmark.h>

namespace {

// Each pair is a card with a label as its child. FiftyChange reaches up to index 245, so there
// must be at least 246 pairs.
constexpr int pairs = 250;

struct Screenful {
    // Members are made in this order and destroyed in reverse. The application has to stay first,
    // because the interface and the root are made from it.
    Application application{
        {Application::ShippedAssets(), std::filesystem::temp_directory_path() / "pool-bench"}};
    Input input;
    Interface interface { application, input };
    SceneObject& root = application.scene.Make("Interface");
    std::vector<UISprite*> cards;
    std::vector<Label*> labels;

    Screenful() {
        application.AddPart(input);
        root.Add<InterfaceRoot>();
        for (int i = 0; i < pairs; i++) {
            SceneObject& object = root.AddChild("Card");
            // A grid of 25 columns and 10 rows around the middle; i / 25 is a whole-number
            // division on purpose. Card 27 is in column 2 of row 1, so it sits at x = 96 - 576 =
            // -480 and y = 60 - 270 = -210.
            object.transform.SetLocalPosition(
                {48.0f * static_cast<float>(i % 25) - 576, 60.0f * static_cast<float>(i / 25) - 270, 0});
            cards.push_back(&object.Add<UISprite>([](UISprite& card) {
                card.SetAtlas(Assets::Find<Atlas>("InterfaceAtlas"));
                card.SetSpriteName("card");
                card.SetType(UISprite::Type::Sliced);
                card.SetSize(46, 56);
            }));
            labels.push_back(&object.AddChild("Label").Add<Label>([i](Label& label) {
                label.SetText("Row " + std::to_string(i));
                label.fontSize = 20;
            }));
        }
        // Two frames run before any timing, so that the work of building up the screen isn't
        // measured.
        Frame();
        Frame();
    }
    void Frame() { application.Frame(1.0f / 60); }
    void Report(benchmark::State& state) {
        const Panel& panel = *root.Get<Panel>();
        state.counters["calls"] = static_cast<double>(panel.Batches().size());
        // Adds up the vertices of all batches that the panel holds after the last frame.
        size_t vertices = 0;
        for (const auto& batch : panel.Batches())
            vertices += batch->mesh.vertices.size();
        state.counters["vertices"] = static_cast<double>(vertices);
    }
};

// Nothing changes between the frames, so this is the base to compare the other benchmarks with.
void Idle(benchmark::State& state) {
    Screenful screen;
    for (auto _ : state)
        screen.Frame();
    screen.Report(state);
}
BENCHMARK(Idle)->Unit(benchmark::kMicrosecond);

// 25 texts count on, 25 cards fade.
void FiftyChange(benchmark::State& state) {
    Screenful screen;
    int frame = 0;
    for (auto _ : state) {
        frame++;
        for (size_t i = 0; i < 25; i++) {
            // Labels 0, 10 to 240 change and cards 5, 15 to 245, so no pair has both of its
            // widgets touched. The number stays between 1000 and 9999, which keeps each text at
            // four characters.
            screen.labels[i * 10]->SetText(std::to_string(1000 + frame % 9000));
            // Runs from 0.5 to 0.99 and starts again after 50 frames, so a card is never fully
            // hidden and the value differs from the frame before.
            screen.cards[i * 10 + 5]->SetAlpha(0.5f + static_cast<float>(frame % 50) / 100);
        }
        screen.Frame();
    }
    screen.Report(state);
}
BENCHMARK(FiftyChange)->Unit(benchmark::kMicrosecond);

// The whole screen moves in.
void AllMove(benchmark::State& state) {
    Screenful screen;
    float x = 0;
    for (auto _ : state) {
        // Only the root moves, by a little more each frame; the widgets below it follow through
        // their parent.
        screen.root.transform.SetLocalPosition({x += 0.01f, 0, 0});
        screen.Frame();
    }
}
BENCHMARK(AllMove)->Unit(benchmark::kMicrosecond);

void AllFade(benchmark::State& state) {
    Screenful screen;
    int frame = 0;
    for (auto _ : state) {
        // The panel's own alpha changes while those of the cards and labels stay as they are.
        screen.root.Get<Panel>()->SetAlpha(0.5f + static_cast<float>(frame++ % 50) / 100);
        screen.Frame();
    }
}
BENCHMARK(AllFade)->Unit(benchmark::kMicrosecond);

} // namespace

BENCHMARK_MAIN();
