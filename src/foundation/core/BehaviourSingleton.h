#pragma once

#include "base/Log.h"
#include "engine/core/Application.h"
#include "engine/core/Guarded.h"

class DestroyUtil {
public:
    // Keeps an object with its components when another scene is loaded.
    static void DontDestroyOnLoad(SceneObject* object) {
        if (object) object->GetScene().KeepForever(*object);
    }
};

class BehaviourInit : public Component {
public:
    virtual void Init() {}
};

// A service that is a component of the scene: found there, or made when first asked for. It answers none from
// the moment when the game ends or its component was destroyed.
template<class T, class Base> class SceneSingleton : public Base {
public:
    static T* instance() { return Instance(); }
    static T* Instance() {
        if (state->component) return state->component.Get();
        if (state->wasMade || Application::Current().HasEnded()) {
            Log::Warning("[Singleton] Instance '" + Name() +
                         "' already destroyed on application quit. Won't create again - returning null.");
            return nullptr;
        }
        state->component = Find();
        if (!state->component) Make();
        state->wasMade = true;
        return state->component.Get();
    }

private:
    struct State {
        Ref<T> component;
        bool wasMade = false;
    };
    static inline PerGame<State> state;

    static std::string Name() { return TypeName(typeid(T)); }

    static T* Find() {
        const std::vector<T*> found = Application::Current().scene.template FindAll<T>();
        if (found.empty()) return nullptr;
        if (found.size() > 1)
            Log::Error(
                "[Singleton] Something went really wrong  - there should never be more than 1 singleton! "
                "Reopenning the scene might fix it.");
        else
            Log::Info("[Singleton] Using instance already created: " + found.front()->Owner().name);
        return found.front();
    }

    static void Make() {
        SceneObject& object = Application::Current().scene.Make(Name());
        DestroyUtil::DontDestroyOnLoad(&object);
        T& made = object.Add<T>();
        state->component = &made;
        if constexpr (std::is_base_of_v<BehaviourInit, Base>) made.Init();
        Log::Info("[Singleton] An instance of " + Name() + " is needed in the scene, so '" + object.name +
                  "' was created with DontDestroyOnLoad.");
    }
};

//     class EnergyManager : public BehaviourSingleton<EnergyManager> {
template<class T> class BehaviourSingleton : public SceneSingleton<T, Component> {};

// With one call of Init right after the component was made, not when it was found in the scene. Inside that
// call instance() already answers.
template<class T> class BehaviourSingletonInit : public SceneSingleton<T, BehaviourInit> {};
