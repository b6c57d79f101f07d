#pragma once

#include <array>
#include <cstddef>
#include <vector>

class Component;

// Who gets steps, in the authored order and then by age. A component that becomes active during the frame
// steps gets its first step in the next frame.
class StepLists {
public:
    enum class Kind { Fixed, Frame, Animate, Late };

    void Add(Component& component);
    void Remove(Component& component);
    void Run(Kind kind, float seconds);

private:
    struct Entry {
        int order, id;
        Component* component; // none once it has left
        bool operator<(const Entry& other) const {
            return order != other.order ? order < other.order : id < other.id;
        }
    };
    static Entry EntryFor(size_t kind, Component& component);
    void Merge();
    bool Step(Kind kind, Component& component, float seconds);

    std::array<std::vector<Entry>, 4> lists;
    std::vector<Component*> waiting;
    bool gaps = false;
};
