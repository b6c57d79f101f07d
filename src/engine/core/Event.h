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

// A pair of target and method, to find the same listener again and to know whether its target still lives.
class ListenerKey {
public:
    ListenerKey() = default;
    template<class T, class Method> ListenerKey(T* target, Method method) : target(target) {
        static_assert(sizeof method <= sizeof this->method);
        std::memcpy(this->method, &method, sizeof method);
        if constexpr (std::is_base_of_v<Object, T>) {
            life = Ref<const Object>(target);
            canDie = true;
        }
    }
    bool IsAlive() const { return !canDie || life; }
    bool operator==(const ListenerKey& other) const {
        return target == other.target && std::memcmp(method, other.method, sizeof method) == 0;
    }

private:
    const void* target = nullptr;
    unsigned char method[2 * sizeof(void*)] = {};
    Ref<const Object> life;
    bool canDie = false;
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
        Append({[target, method](Arguments... arguments) { (target->*method)(arguments...); },
                ListenerKey(target, method), nullptr});
    }
    template<class T, class Base> void Remove(T* target, void (Base::*method)(Arguments...)) {
        const ListenerKey key(target, method);
        const auto last = std::find_if(listeners.rbegin(), listeners.rend(),
                                       [&](const auto& l) { return !l->removed && l->key == key; });
        if (last == listeners.rend()) return;
        (*last)->removed = true;
        Sweep();
    }

    Subscription Subscribe(std::function<void(Arguments...)> call) {
        auto live = std::make_shared<bool>(true);
        Append({std::move(call), {}, live});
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
    struct Listener {
        std::function<void(Arguments...)> call;
        ListenerKey key;
        std::shared_ptr<bool> subscription;
        bool removed = false;
        bool IsLive() const { return !removed && (!subscription || *subscription) && key.IsAlive(); }
    };

    void Append(Listener listener) {
        // Of an event that hardly ever comes, those who left would pile up.
        if (listeners.size() == listeners.capacity()) Sweep();
        listeners.push_back(std::make_shared<Listener>(std::move(listener)));
    }
    void Sweep() {
        if (depth == 0) std::erase_if(listeners, [](const auto& listener) { return !listener->IsLive(); });
    }

    std::vector<std::shared_ptr<Listener>> listeners;
    int depth = 0;
};
