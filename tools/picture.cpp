// Draws scenes and screens without a window.

#include "CommandLine.h"
#include "OwnFolder.h"
#include "ScreenOptions.h"
#include "cues/SpritesExport.h"
#include "engine/input/Input.h"
#include "engine/render/RenderTexture.h"
#include "engine/render/Renderer.h"
#include "engine/widgets/Interface.h"
#include "pictures/Moment.h"
#include "pictures/Pictures.h"
#include "pictures/Words.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <optional>

namespace {

// What the command line asks for when a single picture is to be drawn. A widthBefore of 0 means
// that the window keeps one size throughout.
struct Order {
    std::string name, file;
    std::optional<float> seconds; // else when its moment comes
    int widthBefore = 0, heightBefore = 0;
    ScreenOptions screen;
};

// Reads the words after NAME and OUT.png in pairs of option and value, so a last option without
// its value is refused. What is neither --after nor --before goes to ScreenOptions. On false the
// order may be half filled, and main then drops it and prints the use.
bool Read(int count, char** words, Order& order) {
    if (count < 3) return false;
    order.name = words[1], order.file = words[2];
    for (int i = 3; i < count; i += 2) {
        if (i + 1 == count) return false;
        const std::string option = words[i];
        const char* value = words[i + 1];
        // emplace() gives the optional a value first, so that sscanf has a float to write to. The
        // result of sscanf counts the numbers read: "1024x768" gives 2, while "1024" gives 1 and
        // is refused.
        const bool isRead = option == "--after" ? std::sscanf(value, "%f", &order.seconds.emplace()) == 1
                            : option == "--before"
                                ? std::sscanf(value, "%dx%d", &order.widthBefore, &order.heightBefore) == 2
                                : order.screen.Read(option, value);
        if (!isRead) return false;
    }
    return true;
}

constexpr const char* use =
    R"(picture NAME OUT.png [--size 1280x720] [--before 1024x768] [--after SECONDS] [--safe L,R,T,B]
        [--language Russian]
                            draws a scene or screen at the moment that its name promises, or after so many
                            seconds; with --before the window had another size until a moment ago
picture --all FOLDER        draws the pictures of the game's pages
picture --cues FOLDER       takes a picture of each cue's model
picture NAME --words        prints what somebody reads there, line by line, and how full bars are
picture --words FILE [--record]
                            compares the texts of a file with what those pictures say now, or writes them anew
NAME is that of a scene template, such as pictures/Table, or one of these:)";

void TellNames() {
    for (const std::string& name : RegisteredPicture::Names())
        std::printf("  %s\n", name.c_str());
}

// Runs a whole application for one picture. The window comes first, then the application with its
// storage, then the language, and only then the picture itself, whose function builds its scene
// inside ShowPicture.
bool Draw(const Order& order) {
    const auto window = order.screen.Open("picture");
    if (!window) return false;
    if (order.widthBefore > 0) window->screen.Resize(order.widthBefore, order.heightBefore);
    const OwnFolder storage("picture"); // of a new player
    Application application({Application::ShippedAssets(), storage.path});
    Input input;
    application.AddPart(input);
    const Interface interface(application, input);
    if (!order.screen.Speak() || !ShowPicture(order.name)) return false;
    constexpr float step = 1.0f / 60;
    // secondsToMoment is read after ShowPicture, so a picture's function can still set it, as
    // bosses-last does with 5. The frame that is drawn comes after this loop: --after 1 runs about
    // 59 frames here and one more below.
    for (float time = step; time < order.seconds.value_or(secondsToMoment); time += step)
        application.Frame(step);
    window->screen.Resize(order.screen.width, order.screen.height);
    // After the change of size six frames pass, so that what follows the window's size can settle
    // before the frame that is drawn. Without --before none are added.
    for (int frame = 0; order.widthBefore > 0 && frame < 6; frame++)
        application.Frame(step);
    Renderer renderer(application); // only now: what nobody sees need not be drawn
    application.Frame(step);
    const Bytes file = renderer.Picture().Read().EncodePng();
    std::string error;
    if (Files::WriteAtomically(order.file, file, &error)) return true;
    std::fprintf(stderr, "%s\n", error.c_str());
    return false;
}

// The template must hold a SpritesExport, which takes the pictures itself; if none is found, the
// command fails.
bool DrawCues(const std::string& folder) {
    const auto window = ScreenOptions().Open("picture");
    if (!window) return false;
    const OwnFolder storage("picture");
    Application application({Application::ShippedAssets(), storage.path});
    if (!ShowPicture("pictures/CueSprites")) return false;
    application.Frame(0.01f);
    auto* shots = application.scene.Find<SpritesExport>();
    return shots && shots->TakeScreenshots(folder);
}

// Draws each page with a window and application of its own, so nothing carries over in memory from
// one to the next. The second word names the file: tour-shot ends up in FOLDER/shot.png. all_of
// stops at the first page that fails.
bool DrawAll(const std::string& folder) {
    constexpr const char* pages[][2] = {{"start", "start"}, {"tour-shot", "shot"}, {"tour-aiming", "aiming"}};
    return std::ranges::all_of(pages, [&](const auto& page) {
        return Draw({.name = page[0], .file = folder + "/" + page[1] + ".png"});
    });
}

} // namespace

// Ends with 0 when done, 1 when the work failed and 2 when the words were not understood. The
// special forms are tested before Read, which would take "--all FOLDER" for a picture named --all
// and a file named FOLDER.
int main(int count, char** words) {
    if (TellsUse(count, words, use)) return TellNames(), 0;
    if (count == 3 && std::strcmp(words[1], "--all") == 0) return DrawAll(words[2]) ? 0 : 1;
    if (count == 3 && std::strcmp(words[1], "--cues") == 0) return DrawCues(words[2]) ? 0 : 1;
    if (count == 3 && std::strcmp(words[2], "--words") == 0) {
        const std::string text = WordsOf(words[1]);
        std::fputs(text.c_str(), stdout);
        return text.empty() ? 1 : 0;
    }
    // Here --words stands first and a file follows, while the form above has it second, after a
    // picture's name. --record counts only as the last of these words.
    const bool records = count == 4 && std::strcmp(words[3], "--record") == 0;
    if ((count == 3 || records) && std::strcmp(words[1], "--words") == 0)
        return CompareWords(words[2], records) == 0 ? 0 : 1;
    Order order;
    if (!Read(count, words, order)) {
        std::puts(use);
        TellNames();
        return 2;
    }
    return Draw(order) ? 0 : 1;
}
