/*
 * Keeps one sorted list per kind of step and calls the components in it. Newly active ones wait
 * aside until Merge sorts them in, at the start of a Fixed or Frame run; those that leave are
 * blanked in place and swept out by the next Merge. Thus a list keeps its length while Run walks
 * it, though callbacks show and hide components.
 */
#include "engine/core/StepLists.h"

#include "engine/core/Component.h"
#include "engine/core/Guarded.h"

#include <algorithm>

void StepLists::Add(Component& component) { waiting.push_back(&component); }

StepLists::Entry StepLists::EntryFor(size_t kind, Component& component) {
    // Remove builds this key again to search by it, so a component's order must not change while
    // it is listed.
    const bool late = kind == static_cast<size_t>(Kind::Late);
    return {late ? component.LateStepOrder() : component.StepOrder(), component.Id(), &component};
}

void StepLists::Remove(Component& component) {
    std::erase(waiting, &component);
    for (size_t kind = 0; kind < lists.size(); kind++) {
        auto& list = lists[kind];
        const Entry key = EntryFor(kind, component);
        const auto place = std::lower_bound(list.begin(), list.end(), key);
        if (place != list.end() && place->component == &component) {
            // Order and id stay, so the list is still sorted for later searches.
            place->component = nullptr;
            gaps = true;
        }
    }
}

void StepLists::Merge() {
    // Swept before the inserts, so that a component that left and came back is not listed beside
    // its old blank.
    if (gaps)
        for (auto& list : lists)
            std::erase_if(list, [](const Entry& entry) { return !entry.component; });
    gaps = false;
    for (Component* component : waiting)
        for (size_t kind = 0; kind < lists.size(); kind++) {
            // One bit per kind: Late is 3, so its bit is 8.
            if (component->unusedSteps & (1 << kind)) continue;
            const Entry entry = EntryFor(kind, *component);
            lists[kind].insert(std::upper_bound(lists[kind].begin(), lists[kind].end(), entry), entry);
        }
    waiting.clear();
}

void StepLists::Run(Kind kind, float seconds) {
    if (kind == Kind::Fixed || kind == Kind::Frame) Merge();
    for (Entry& entry : lists[static_cast<size_t>(kind)]) {
        if (entry.component && !Step(kind, *entry.component, seconds)) {
            // Leaves this list only; its other kinds of step go on.
            entry.component = nullptr;
            gaps = true;
        }
    }
}

// False when this class has no step of that kind.
bool StepLists::Step(Kind kind, Component& component, float seconds) {
    if (!component.started) {
        component.started = true;
        Guarded("OnStarted", typeid(component), [&] { component.OnStarted(); });
        // OnStarted may have hidden its own object; Remove has then blanked the entries, and the
        // step is skipped.
        if (!component.IsActive()) return true;
    }
    switch (kind) {
    case Kind::Fixed:
        Guarded("OnFixedStep", typeid(component), [&] { component.OnFixedStep(seconds); });
        break;
    case Kind::Frame:
        Guarded("OnFrame", typeid(component), [&] { component.OnFrame(seconds); });
        break;
    case Kind::Animate:
        Guarded("OnAnimate", typeid(component), [&] { component.OnAnimate(seconds); });
        break;
    case Kind::Late:
        Guarded("OnLateFrame", typeid(component), [&] { component.OnLateFrame(seconds); });
        break;
    }
    // Read after the call, so a bit that is set during the step counts at once.
    return !(component.unusedSteps & (1 << static_cast<int>(kind)));
}
