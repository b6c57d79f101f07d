#pragma once

#include "engine/core/PerGame.h"

#include <memory>

// A service that is a plain object, made when first asked for. It lives as long as the running game.
//     class PlayedGamesManager : public SingletonInit<PlayedGamesManager> {
template<class T> class Singleton {
public:
    virtual ~Singleton() = default;

    static T* instance() { return Instance(); }
    static T* Instance() {
        if (!*object) *object = std::make_unique<T>();
        return object->get();
    }

private:
    static inline PerGame<std::unique_ptr<T>> object;
};

class InitClass {
public:
    virtual ~InitClass() = default;
    virtual void Init() {}
};

// Likewise, with one call of Init right after it was made. Inside that call instance() already answers.
template<class T> class SingletonInit : public InitClass {
public:
    static T* instance() { return Instance(); }
    static T* Instance() {
        if (!*object) {
            *object = std::make_unique<T>();
            (*object)->Init();
        }
        return object->get();
    }

private:
    static inline PerGame<std::unique_ptr<T>> object;
};
