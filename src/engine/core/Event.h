#pragma once

#include "engine/core/Guarded.h"
#include "engine/core/Object.h"

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

// Ends a listener when it goes, or when End is called.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<bool> live) : live(std::move(live)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&& other) noexcept {
        End();
        live = std::move(other.live);
        return *this;
    }
    ~Subscription() { End(); }
    void End() {
        if (live) *live = false;
        live = nullptr;
    }

private:
    std::shared_ptr<bool> live;
};

// Listeners run in the order of adding, inside the call. One removed meanwhile is not called any more, one
// added meanwhile from the next call on. A listener that belongs to a destroyed object is silent.
template<class... Arguments> class Event {
public:
    Event() = default;
    Event(const Event&) {} // a copied object starts without listeners
    Event& operator=(const Event&) { return *this; }

    // Removed by the same pair of target and method; removing an absent one is harmless, of equal ones the
    // last goes.
    template<class T, class Base> void Add(T* target, void (Base::*method)(Arguments...)) {
        listeners.push_back(std::make_shared<Listener>(
            Listener{[target, method](Arguments... arguments) { (target->*method)(arguments...); },
                     Key(target, method), LifeOf(target), nullptr}));
    }
    template<class T, class Base> void Remove(T* target, void (Base::*method)(Arguments...)) {
        const Identity key = Key(target, method);
        const auto last = std::find_if(listeners.rbegin(), listeners.rend(),
                                       [&](const auto& l) { return !l->removed && l->key == key; });
        if (last == listeners.rend()) return;
        (*last)->removed = true;
        Sweep();
    }

    Subscription Subscribe(std::function<void(Arguments...)> call) {
        auto live = std::make_shared<bool>(true);
        listeners.push_back(std::make_shared<Listener>(Listener{std::move(call), {}, {}, live}));
        return Subscription(std::move(live));
    }

    void Clear() {
        for (const auto& listener : listeners)
            listener->removed = true;
        Sweep();
    }
    bool IsEmpty() const {
        return std::ranges::none_of(listeners, [](const auto& listener) { return listener->IsLive(); });
    }

    void operator()(Arguments... arguments) {
        depth++;
        for (size_t i = 0, count = listeners.size(); i < count; i++) {
            const std::shared_ptr<Listener> listener = listeners[i];
            if (!listener->IsLive()) continue;
            try {
                listener->call(arguments...);
            } catch (...) {
                LogEscapedError("Event listener");
            }
        }
        depth--;
        Sweep();
    }

private:
    struct Identity {
        const void* target = nullptr;
        unsigned char method[2 * sizeof(void*)] = {};
        bool operator==(const Identity&) const = default;
    };
    struct Listener {
        std::function<void(Arguments...)> call;
        Identity key;
        std::function<bool()> isAlive; // of a target that can be destroyed
        std::shared_ptr<bool> subscription;
        bool removed = false;
        bool IsLive() const {
            return !removed && (!subscription || *subscription) && (!isAlive || isAlive());
        }
    };

    template<class T, class Method> static Identity Key(T* target, Method method) {
        Identity key;
        key.target = target;
        static_assert(sizeof method <= sizeof key.method);
        std::memcpy(key.method, &method, sizeof method);
        return key;
    }
    template<class T> static std::function<bool()> LifeOf(T* target) {
        if constexpr (std::is_base_of_v<Object, T>)
            return [ref = Ref<T>(target)] { return static_cast<bool>(ref); };
        else
            return {};
    }
    void Sweep() {
        if (depth == 0) std::erase_if(listeners, [](const auto& listener) { return !listener->IsLive(); });
    }

    std::vector<std::shared_ptr<Listener>> listeners;
    int depth = 0;
};
