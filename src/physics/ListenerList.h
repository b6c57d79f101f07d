#pragma once

#include <cstddef>
#include <type_traits>
#include <vector>

namespace KoruPhysics {

// Who is told about something, in the order of adding. A listener is an object with one of its methods:
//     world.onCollision.Add<&ShotAction::OnCollision>(*this);
// or any object that can be called. The list does not own it: remove it before it goes.
// Listeners may come and go while the list is being told; a new one hears only of the next event.
template<class Subject> class ListenerList {
public:
    template<auto method, class Target> void Add(Target& target) {
        listeners.push_back(ListenerFor<method>(target));
    }
    template<class Callable> void Add(Callable& target) { Add<&Callable::operator()>(target); }

    // The last equal one; removing an absent one is harmless.
    template<auto method, class Target> void Remove(Target& target) {
        const Listener gone = ListenerFor<method>(target);
        for (size_t i = listeners.size(); i-- > 0;)
            if (listeners[i] == gone) {
                listeners[i] = {}; // emptied in place: somebody may be walking the list
                if (!isTelling) DropEmpty();
                return;
            }
    }
    template<class Callable> void Remove(Callable& target) { Remove<&Callable::operator()>(target); }

    void Clear() { listeners.assign(isTelling ? listeners.size() : 0, {}); }
    int Count() const {
        int count = 0;
        for (const Listener& listener : listeners)
            count += listener.call != nullptr;
        return count;
    }

    void Tell(Subject& subject) {
        if (listeners.empty()) return;
        const bool wasTelling = isTelling;
        isTelling = true;
        for (size_t i = 0, count = listeners.size(); i < count; i++)
            if (const Listener listener = listeners[i]; listener.call)
                listener.call(listener.target, subject);
        isTelling = wasTelling;
        if (!isTelling) DropEmpty();
    }

private:
    struct Listener {
        void* target = nullptr;
        void (*call)(void*, Subject&) = nullptr;
        bool operator==(const Listener&) const = default;
    };

    template<auto method, class Target> static void CallMethod(void* target, Subject& subject) {
        (static_cast<Target*>(target)->*method)(subject);
    }
    template<auto method, class Target> static Listener ListenerFor(Target& target) {
        return {const_cast<std::remove_const_t<Target>*>(&target), &CallMethod<method, Target>};
    }
    void DropEmpty() { std::erase(listeners, Listener{}); }

    std::vector<Listener> listeners;
    bool isTelling = false;
};

} // namespace KoruPhysics
