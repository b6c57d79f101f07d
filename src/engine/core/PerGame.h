#pragma once

#include <cstddef>
#include <memory>
#include <utility>
#include <vector>

// What code reaches statically and yet belongs to one running game: services, registries, "the current one" of a
// kind. It goes with the Application, so that a test can make and end whole games, several in one process.
// Without an Application the values live as long as the process.
class GameValues {
public:
    GameValues() = default;
    ~GameValues() { Clear(); }
    GameValues(const GameValues&) = delete;
    GameValues& operator=(const GameValues&) = delete;
    static GameValues& Current();
    static size_t NewSlot();

    template<class T> T& Get(size_t slot) {
        if (slot >= slots.size() || !slots[slot]) Put(slot, std::make_shared<T>());
        return *static_cast<T*>(slots[slot].get());
    }
    void Clear(); // what was made last goes first

private:
    void Put(size_t slot, std::shared_ptr<void> value);

    std::vector<std::shared_ptr<void>> slots;
    std::vector<size_t> made;
};

// Stands where a static variable would:
//     static inline PerGame<Ref<Shop>> open;
//     *open = this;
template<class T> class PerGame {
public:
    PerGame() : slot(GameValues::NewSlot()) {}
    PerGame(const PerGame&) = delete;
    PerGame& operator=(const PerGame&) = delete;

    T& operator*() const { return GameValues::Current().Get<T>(slot); }
    T* operator->() const { return &**this; }

private:
    const size_t slot;
};
