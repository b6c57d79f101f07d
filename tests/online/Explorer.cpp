/*
 * Finds its way through the game by touching what can be touched, until a long run of touches has
 * brought nothing new. Explore repeats three steps: Look names the place and its buttons, Next
 * picks a button that is new or the first touch of the way to one, and Try touches it and notes
 * what came of it. Whether a touch did anything is judged by comparing pictures of the whole
 * scene. What is known of the buttons, and the screens and errors found, stays from one evening to
 * the next, while the ways between places are learned afresh.
 */
#include "online/Explorer.h"

#include "engine/widgets/ButtonColors.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/TextField.h"
#include "engine/widgets/Touchables.h"
#include "screens/energy/ConsumeChipScreen.h"
#include "ui/navigation/NavigationManager.h"
#include "ui/widgets/SpriteButton.h"
#include "ui/widgets/UISprite.h"

#include <deque>
#include <thread>

namespace {

// Stands among the touches for the way back, which Try turns into the Escape key; it is no button
// of a place.
constexpr const char* back = "back";

NavigationManager& Screens() { return *NavigationManager::instance(); }

std::string TopName() { return Screens().TopLayer() ? Screens().TopLayer()->name : ""; }

// From the first to the one on top.
std::string Layers() {
    std::string names;
    for (const auto& layer : Screens().GetHistory())
        names += layer->name + " > ";
    return names;
}

// Alike for the rows of a list, and whatever numbers it shows.
std::string NameOf(const SceneObject& button) {
    if (button.Get<DragScrollView>()) return PathOf(*button.Parent()) + "/row";
    std::string name = PathOf(button);
    // Clones of one template can share a path, so their text tells them apart.
    if (const Label* text = button.GetBelow<Label>(); text && button.name.ends_with("(Clone)"))
        name += " " + text->Text();
    if (TopName() == "BrisaDialog") // each question is one of its own
        for (const Label* text : Screens().TopLayer()->GetAllBelow<Label>())
            if (text->IsActive()) name += " | " + text->Text();
    // "Level 12" and "Level 7" both become "Level ". Look adds its "#1" after this, so that number
    // stays.
    std::erase_if(name, [](char letter) { return letter >= '0' && letter <= '9'; });
    return name;
}

void Add(const SceneObject& object, const std::string& path, std::map<std::string, std::string>& picture) {
    // What is hidden is left out with all below it.
    if (!object.IsActive()) return;
    if (const Widget* widget = object.Get<Widget>()) {
        const Color color = widget->GetColor();
        const Vector3 at = widget->GetTransform().Position();
        std::string& shown = picture[path];
        // Rounding hides tiny changes: a red of 0.500 and one of 0.505 both give 25. The factor
        // 1.0f makes the width a float, as the values of such a list must share one type.
        for (float value : {color.r * 50, color.g * 50, color.b * 50, at.x, at.y, 1.0f * widget->Width()})
            shown += std::to_string(std::lround(value)) + " ";
        if (const Label* label = object.Get<Label>()) shown += label->Text();
        if (const UISprite* sprite = object.Get<UISprite>()) shown += sprite->SpriteName();
    }
    int number = 0;
    // Children go by their index, and hidden ones are counted too, so showing one doesn't move the
    // paths of those after it.
    for (const auto& child : object.Children())
        Add(*child, path + "/" + std::to_string(number++), picture);
}

// Whether there is a change that does not come by itself.
template<class Picture> bool HasChanged(const Picture& earlier, const Picture& before, const Picture& after) {
    // A part missing from both pictures is the same, one missing from just one of them is not.
    const auto isSame = [](const Picture& one, const Picture& other, const std::string& path) {
        const auto a = one.find(path), b = other.find(path);
        return a == one.end() ? b == other.end() : b != other.end() && a->second == b->second;
    };
    const auto changes = [&](const auto& part) {
        // It must have stood still before the touch and differ after it. A counter going 3, 4, 5
        // is left out; a label going A, A, B counts.
        return isSame(earlier, before, part.first) && !isSame(before, after, part.first);
    };
    // The first search finds what changed or vanished, the second what has been added.
    return std::ranges::any_of(before, changes) || std::ranges::any_of(after, changes);
}

} // namespace

std::set<std::string> Explorer::Idle() const {
    std::set<std::string> idle;
    // A button that has worked once keeps that mark, so this names those that never did in three
    // touches or more, over all evenings.
    for (const auto& [name, button] : known)
        if (!button.works && button.touches > 2) idle.insert(name);
    return idle;
}

void Explorer::Explore(TestGame& evening) {
    game = &evening;
    ways.clear();
    used.clear();
    // Each button may be touched again today, but whether it works and how often it was touched
    // are kept.
    for (auto& [name, button] : known)
        button.touchesToday = button.nextTry = 0;
    constexpr int patience = 240; // the way from one end of the game to the other, and things tried again
    for (sinceNew = 0; sinceNew < patience && !game->app.IsQuitting(); touches++) {
        const Place here = Look();
        Try(here, Next(here));
    }
}

void Explorer::Wait() {
    for (int i = 0; i < 16; i++) {
        // Sixteen frames of 1/20 make 0.8 seconds of the game, though hardly any real time passes.
        game->Frame(1.0 / 20);
        std::this_thread::sleep_for(std::chrono::microseconds(100)); // a server answers in its own time
    }
}

Explorer::Place Explorer::Look() const {
    Place place{Layers(), {}};
    std::map<std::string, int> counts;
    constexpr int enoughRows = 6;
    for (const Touchable& each : Touchables()) {
        const SceneObject& object = *each.object;
        // The leading colons are needed, since Explorer has a Button of its own that hides the
        // widget.
        if (!object.Get<::Button>() && !object.Get<UIToggle>() && !object.Get<TextField>()) continue;
        const std::string name = NameOf(object);
        // Of a long list the first six alike are enough; thirty rows give "#1" to "#6".
        if (const int number = ++counts[name]; number <= enoughRows)
            place.buttons[name + "#" + std::to_string(number)] = each.middle;
    }
    // Clones and rows stay out of the name, so a list that fills doesn't make another place. The
    // map is sorted, so the order of the touchables doesn't matter either.
    for (const auto& [name, at] : place.buttons)
        if (name.find("(Clone)") == name.npos && name.find("/row") == name.npos) place.name += " " + name;
    return place;
}

Explorer::Picture Explorer::See() const {
    Picture picture;
    for (const auto& root : game->GetScene().Roots())
        Add(*root, root->name, picture);
    // A change of layers counts even if nothing drawn has changed.
    picture["layers"] = Layers();
    return picture;
}

// What is chosen already does nothing: it is tried again when something else may be.
bool Explorer::IsNew(const std::string& name) const {
    // Saying yes here would end the evening, so it is not sought out as new.
    if (name.find("/Yes | Exit App") != name.npos) return false;
    const auto found = known.find(name);
    if (found == known.end() || found->second.touchesToday == 0) return true;
    const Button& button = found->second;
    // Up to four touches a day for one that has not worked, and each waits until five more buttons
    // have worked: touched when 12 did, it is due again at 17.
    return !button.works && button.touchesToday < 4 && working >= button.nextTry;
}

bool Explorer::HasNew(const Place& place) const {
    return std::ranges::any_of(place.buttons, [&](const auto& each) { return IsNew(each.first); });
}

std::string Explorer::Next(const Place& here) const {
    for (const auto& [name, at] : here.buttons)
        if (IsNew(name)) return name;
    const auto uses = [&](const std::string& place, const std::string& touch) {
        const auto found = used.find(place + touch);
        return found == used.end() ? 0 : found->second;
    };
    // Searches breadth first over the known ways, so the first place found with something new is
    // the one with the fewest touches.
    std::set<std::string> passed{here.name};
    std::deque<std::pair<std::string, std::string>> open{
        {here.name, ""}}; // with the first touch of the way there
    while (!open.empty()) {
        // A copy, because pop_front destroys the entry.
        const auto [place, first] = open.front();
        open.pop_front();
        const auto found = ways.find(place);
        if (found == ways.end()) continue;
        for (const auto& [touch, next] : found->second) {
            // Ways used five times since the last discovery are passed over, which breaks circles
            // that lead nowhere. Their goal is not marked as passed then, so another way may still
            // reach it.
            if (uses(place, touch) > 4 || !passed.insert(next.name).second) continue;
            // Two places of one name may differ in their rows, and Try can only touch what is here
            // now.
            if (first.empty() && touch != back && !here.buttons.contains(touch)) continue;
            const std::string& begin = first.empty() ? touch : first;
            if (HasNew(next)) return begin;
            open.emplace_back(next.name, begin);
        }
    }
    // With nothing new in reach, the touch least used from here is taken. Back wins a tie, as
    // another must have strictly fewer uses.
    std::string least =
        Screens().HistorySize() > 1 || here.buttons.empty() ? back : here.buttons.begin()->first;
    for (const auto& [name, at] : here.buttons)
        if (uses(here.name, name) < uses(here.name, least)) least = name;
    return least;
}

void Explorer::Try(const Place& here, const std::string& touch) {
    const Log::Capture log;
    // Back is remembered for each screen by itself, since it may work on one and not on another.
    const std::string screen = TopName(), layers = Layers(), name = touch == back ? screen + " back" : touch;
    const auto history = Screens().GetHistory();
    reached.insert(screen);
    Button& button = known[name];
    const bool hasWorked = button.works;
    Picture earlier, before;
    // Two pictures with a pause between them show what moves by itself. A button known to work is
    // spared this, and then HasChanged is not called either.
    if (!hasWorked) {
        earlier = See();
        Wait();
        before = See();
    }
    if (touch == back) {
        game->input.Feed({.kind = InputEvent::Kind::KeyDown, .code = Key::Escape});
        game->Frame();
    } else {
        game->Tap(here.buttons.at(touch));
    }
    Wait();
    const bool isWorking = hasWorked || HasChanged(earlier, before, See());
    // Frames alone don't bring the answer, so real time is given.
    if (here.buttons.empty() && screen == TopName()) // it waits for a server
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
    if (log.Contains("error: "))
        errors.insert(layers + touch + ": " + log.lines.substr(log.lines.find("error: ")));
    if (touch == back && screen != "Startup") { // that one leaves by itself, and what waited for it comes
        // One layer less, a part of the screen less, or a question. Another one may come by itself meanwhile.
        const auto& now = Screens().GetHistory();
        // From A, B, C, back may give A, B, or A, B, D if another came, or A, B, C, Q with a
        // question on top. A alone is two steps, and in A, B, D, E the old top is gone from its
        // place.
        const auto leadsTo = [&](size_t below) {
            return now.size() >= below &&
                   std::ranges::equal(std::span(history).first(below), std::span(now).first(below)) &&
                   (now.size() <= history.size() || now[below] == history[below]);
        };
        const size_t below = history.size() - 1;
        // Who wants no energy doesn't stay before the slot that has no chip.
        const bool isAtSlot = below > 0 && history[below - 1] && history[below - 1]->Get<ChipSlotLayer>();
        const bool isOneStep = leadsTo(below) || (isAtSlot && leadsTo(below - 1));
        if (!isOneStep) wrongWaysBack.insert(layers + "leads back to " + Layers());
    }

    // New is the first touch of the day, or the first time that a button works.
    const bool isNew = button.touchesToday++ == 0 || (isWorking && !hasWorked);
    button.touches++;
    button.works = isWorking;
    if (isWorking && !hasWorked) working++;
    button.nextTry = working + 5;
    // After a discovery the worn ways may be tried again, and this touch is then counted afresh
    // below.
    if (isNew) used.clear();
    sinceNew = isNew ? 0 : sinceNew + 1;
    // Overwrites what was known, as the same touch may lead elsewhere later.
    ways[here.name][touch] = Look();
    used[here.name + touch]++;
}
