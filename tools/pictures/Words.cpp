/*
 * Reads an interface as plain text and holds it against a recorded file. CompareWords goes through
 * the file's headings and has WordsOf play each picture frame by frame on a fixed clock;
 * WordsOnScreen then gathers labels and bars with their positions and sorts them into rows. Errors
 * logged on the way are added as rows, so they count as differences. WordsOnScreen works on
 * whatever application and interface root are current at the call.
 */
#include "pictures/Words.h"

#include "OwnFolder.h"
#include "base/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Layers.h"
#include "engine/widgets/Interface.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Label.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/widgets/UISprite.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <sstream>

namespace {

constexpr float frameSeconds = 1.0f / 60;

// The same evening every time: some texts tell how long something takes.
class SameEvening : public TimeSource {
public:
    // WordsOf raises this after each frame, and nothing else moves the clock: 60 frames make one
    // second.
    int frames = 0;
    double SteadySeconds() override { return 1000 + frames * frameSeconds; }
    Ticks UtcNow() override {
        return 639'029'198'450'000'000 + static_cast<Ticks>(frames * frameSeconds * ticksPerSecond);
    }
    // The same as UTC, so that a text with a time of day does not depend on the machine's time
    // zone.
    Ticks LocalNow() override { return UtcNow(); }
};

struct PlacedWords {
    std::string text;
    Vector2 middle;
};

// A bar reads as how full it is.
std::string TextOf(const Widget& widget) {
    if (const auto* label = dynamic_cast<const Label*>(&widget)) {
        std::string text = label->PrintedText();
        // A row of the record is one line, so a line break within a label would split it in two.
        std::ranges::replace(text, '\n', ' ');
        return text;
    }
    const auto* bar = dynamic_cast<const UISprite*>(&widget);
    const bool isBar = bar && bar->GetType() == UISprite::Type::Filled &&
                       !bar->SpriteName().starts_with("cue-"); // which cards cut off in its middle
    // A fill of 0.256 reads as [26%]. Other widgets give an empty text, which Place leaves out.
    return isBar ? "[" + std::to_string(std::lround(100 * bar->FillAmount())) + "%]" : "";
}

std::vector<PlacedWords> Place(const std::vector<Widget*>& widgets) {
    std::vector<PlacedWords> words;
    const InterfaceRoot* root = InterfaceRoot::Current();
    for (const Widget* widget : widgets) {
        if (!root || !widget->IsActive() || widget->Owner().layer != Layers::ui ||
            widget->FinalAlpha() < 0.05f)
            continue;
        const std::string text = TextOf(*widget);
        const Rect box = widget->LocalRect();
        const Vector3 middle =
            widget->GetTransform().PointToWorld({box.x + box.width / 2, box.y + box.height / 2, 0});
        // The origin is the middle of the screen, so a widget counts when its own middle lies
        // within half the size either way, even if its edges stick out.
        const bool isSeen =
            std::fabs(middle.x) < root->Width() / 2 && std::fabs(middle.y) < root->Height() / 2;
        if (!text.empty() && isSeen) words.push_back({text, {middle.x, middle.y}});
    }
    return words;
}

// Of the screen on top, where it has any: what it covers is another picture.
std::vector<PlacedWords> AllWords() {
    const NavigationManager* screens = NavigationManager::instance();
    const SceneObject* top = screens ? screens->TopLayer() : nullptr;
    std::vector<PlacedWords> words;
    if (top) words = Place(top->GetAllBelow<Widget>());
    // A top layer without visible text falls back to the whole scene.
    return words.empty() ? Place(Application::Current().scene.FindAll<Widget>()) : words;
}

// One picture's texts in a file of many.
using Recorded = std::vector<std::pair<std::string, std::string>>;

// Undoes the layout that CompareWords writes: the blank line after a picture is dropped and each
// row ends with a line break again, so the text can equal that of WordsOf. A file that cannot be
// read gives an empty list.
Recorded ReadWords(const Files::Path& file) {
    Recorded screens;
    std::istringstream lines(Files::ReadText(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with("== "))
            screens.emplace_back(line.substr(3), "");
        else if (!screens.empty() && !line.empty())
            screens.back().second += line + "\n";
    }
    return screens;
}

void TellDifference(const std::string& name, const std::string& before, const std::string& now) {
    std::istringstream old(before), current(now);
    // Both streams advance before the test, which holds until both have ended. Clearing the
    // strings lets the shorter text read as empty rows, because getline leaves its string alone on
    // a stream that has already ended. Only the first difference is printed.
    for (std::string was, is; std::getline(old, was), std::getline(current, is), old || current;
         was = is = "")
        if (was != is)
            return static_cast<void>(std::printf("error: %s reads \"%s\" where it read \"%s\"\n",
                                                 name.c_str(), is.c_str(), was.c_str()));
}

} // namespace

std::string WordsOnScreen() {
    constexpr float sameLine = 12; // units between their middles
    std::vector<PlacedWords> words = AllWords();
    std::ranges::stable_sort(words, std::greater{}, [](const PlacedWords& one) { return one.middle.y; });
    std::string text;
    for (auto begin = words.begin(); begin != words.end();) {
        // A row is measured from its highest text, not from the one before: with middles at 300,
        // 290 and 287 the first two share a row, as 287 is below 288.
        const auto end = std::find_if(begin, words.end(), [&](const PlacedWords& one) {
            return one.middle.y < begin->middle.y - sameLine;
        });
        std::stable_sort(begin, end, [](const auto& a, const auto& b) { return a.middle.x < b.middle.x; });
        for (auto one = begin; one != end; ++one)
            text += (one == begin ? "" : " | ") + one->text;
        text += "\n";
        begin = end;
    }
    return text;
}

std::string WordsOf(const std::string& picture) {
    const OwnFolder storage("words-of-picture");
    SameEvening evening;
    Application application({Application::ShippedAssets(), storage.path}, evening);
    const Screen screen{1280, 720};
    Input input;
    application.AddPart(input);
    const Interface interface(application, input);
    const Log::Capture quiet;
    if (!ShowPicture(picture)) return {};
    for (; static_cast<float>(evening.frames) * frameSeconds < secondsToMoment; evening.frames++)
        application.Frame(frameSeconds);
    std::string text = WordsOnScreen();
    std::istringstream log(quiet.lines); // a missing picture, say, is a fault of the screen
    for (std::string line; std::getline(log, line);)
        if (line.starts_with("error: ")) text += line + "\n";
    return text;
}

// The file is both the list of pictures and what they should read, so a new picture needs just its
// heading there before recording. With `record` nothing counts as different.
int CompareWords(const Files::Path& file, bool record) {
    int differ = 0;
    std::string all;
    for (const auto& [name, before] : ReadWords(file)) {
        const std::string now = WordsOf(name);
        all += "== " + name + "\n" + now + "\n";
        if (now == before || record) continue;
        TellDifference(name, before, now);
        differ++;
    }
    // Written only after the last picture has been played. Rows above the first heading are not
    // kept.
    if (record) Files::WriteTextAtomically(file, all);
    return differ;
}
