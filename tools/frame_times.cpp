/*
 * Measures the processor time that single frames of registered pictures take, and prints one row
 * for each picture. Every measurement builds its own application and storage, shows the picture
 * and then runs the first frames, the later ones, those counted for memory and those with a
 * dragging finger, in this order and with a fixed step of 1/60 second. A picture is measured again
 * only if it failed the first time.
 */
#include "CommandLine.h"
#include "OwnFolder.h"
#include "base/Log.h"
#include "engine/Allocations.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/widgets/Interface.h"
#include "pictures/Pictures.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

namespace {

constexpr const char* use = R"(frame_times [NAME...]
What each picture's frames cost the processor before anything is drawn, in milliseconds of its own time: to make
it, the longest of its first frames, the longest later, the longest while a finger drags what lies in the middle,
and the usual; and how often the usual one asks for memory.
Exit code 1: one cost more than it may, twice in a row.)";

constexpr double longestAllowed = 100, usualAllowed = 1; // on a busy machine; at rest less than 30 is wanted
constexpr int firstFrames = 10, laterFrames = 120, draggedFrames = 100;

// In milliseconds: 2 seconds and 500000 nanoseconds give 2000.5.
double Now() { // only this thread's, so that other programs don't count
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

template<class Work> double TimeOf(const Work& work) {
    const double begin = Now();
    work();
    return Now() - begin;
}

// A picture that could not be shown still runs through all frames and gets its row, but the result
// is false.
bool Measure(const std::string& name) {
    const OwnFolder storage("frame-times"); // of a new player
    Application application({Application::ShippedAssets(), storage.path});
    const Screen screen{1280, 720};
    Input input;
    application.AddPart(input);
    const Interface interface(application, input);
    const Log::Capture quiet;
    bool isShown = false;
    const double making = TimeOf([&] { isShown = ShowPicture(name); });
    // Sorted upwards, so that back() is the longest and the middle element the usual one.
    const auto play = [&](int frames) {
        std::vector<double> times;
        for (int i = 0; i < frames; i++)
            times.push_back(TimeOf([&] { application.Frame(1.0f / 60); }));
        std::ranges::sort(times);
        return times;
    };
    const double first = play(firstFrames).back();
    const std::vector<double> later = play(laterFrames);
    std::vector<long> allocations;
    for (int i = 0; i < laterFrames; i++) {
        // The difference is taken before push_back stores it, so the growth of this vector falls
        // between two readings and is not counted.
        const long before = Allocations();
        application.Frame(1.0f / 60);
        allocations.push_back(Allocations() - before);
    }
    std::ranges::sort(allocations);
    double dragged = 0;
    for (int i = 0; i < draggedFrames; i++) {
        // Three to the left and three down with each frame: the last one, 99, is at 343, 597 and
        // still inside the screen.
        const float way = 3.0f * static_cast<float>(i);
        input.Feed({.kind = i == 0 ? InputEvent::Kind::FingerDown : InputEvent::Kind::FingerMove,
                    .position = {640 - way, 300 + way}});
        dragged = std::max(dragged, play(1).back());
    }
    std::printf("%-28s %8.2f %8.2f %8.2f %8.2f %8.2f %8ld\n", name.c_str(), making, first, later.back(),
                dragged, later[laterFrames / 2], allocations[laterFrames / 2]);
    std::fflush(stdout);
    return isShown && std::max({first, later.back(), dragged}) < longestAllowed &&
           later[laterFrames / 2] < usualAllowed;
}

} // namespace

int main(int count, char** words) {
    if (TellsUse(count, words, use)) return 0;
    std::vector<std::string> names(words + 1, words + count);
    if (names.empty()) names = RegisteredPicture::Names();
    std::printf("%-28s %8s %8s %8s %8s %8s %8s\n", "", "making", "first", "longest", "dragged", "usual",
                "memory");
    // Stops at the first picture that fails twice; those after it get no row.
    const bool areFine =
        std::ranges::all_of(names, [&](const std::string& name) { return Measure(name) || Measure(name); });
    return areFine ? 0 : 1;
}
