#include "engine/core/PerGame.h"

#include "engine/core/Application.h"

GameValues& GameValues::Current() {
    static GameValues withoutGame;
    return Application::Exists() ? Application::Current().values : withoutGame;
}

size_t GameValues::NewSlot() {
    static size_t count = 0;
    return count++;
}

void GameValues::Put(size_t slot, std::shared_ptr<void> value) {
    if (slot >= slots.size()) slots.resize(slot + 1);
    slots[slot] = std::move(value);
    made.push_back(slot);
}

void GameValues::Clear() {
    while (!made.empty()) { // a value that goes may ask for another
        const size_t slot = made.back();
        made.pop_back();
        const std::shared_ptr<void> gone = std::exchange(slots[slot], nullptr);
    }
}
