#pragma once

#include "base/Log.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/PerGame.h"
#include "engine/data/DataAsset.h"
#include "engine/data/SceneTemplate.h"

#include <algorithm>
#include <string>
#include <vector>

class InterfaceRoot;
class LoadingLayer;
class TransitionLayer;

// Finds, shows and leaves every screen of the game. A layer is a scene object, often with a UILayer; showing
// it activates it. The last layer of the history is the one on top.
class NavigationManager : public Component {
public:
    // None before there is an interface, and after.
    static NavigationManager* instance() { return current->Get(); }

    // ---- The screens that there are ----

    struct ScreenSceneObject {
        std::string templateName;     // "ui/NoticeDialog": read and made when it is first wanted, or
        Ref<SceneObject> sceneObject; // living, or a template that is read with this list
        bool isScreen = false;        // hidden when the game starts
        bool isTemplate = false;
        // Players take part in tests: this value chooses one of the variants.
        std::string testNameVariableToSelectVariant;
        std::vector<Ref<SceneObject>> sceneObjectVariants;
        FIELDS(ScreenSceneObject, NoBase, templateName, sceneObject, isScreen, isTemplate,
               testNameVariableToSelectVariant, sceneObjectVariants)

        SceneObject* SceneObjectVariantToUse() const;
        std::string_view Name() const;
        template<class T> bool MayHold() const; // without making it

    private:
        friend class NavigationManager;
        Ref<SceneObject> instance; // made of the template
    };
    std::vector<ScreenSceneObject> objects; // searched in this order
    std::string screenFolder; // "screens": each template in this very folder is added to the list
    std::vector<Ref<DataAsset>> resources;

    SceneObject* GetObject(std::string_view name);
    SceneObject* GetSceneObjectInTheScene(ScreenSceneObject& entry); // hidden when it was made just now

    // The first screen that has such a component, itself or below it.
    template<class T> T* GetObject();
    template<class T> T* GetObject(std::string_view name); // on the named screen itself
    template<class T> T* GetObjectOrDefault(std::string_view name);
    template<class T> T* GetObjectWithNameIfPossible(std::string_view name);
    template<class T> T* GetResource(std::string_view name) const; // of exactly this class

    // ---- The history ----

    // A modal layer covers the one below, which stays visible; any other layer takes its place. Pushed
    // without activation a layer is neither shown nor entered. No layer: nothing happens.
    void Push(SceneObject* newLayer, bool isModal, bool activate);
    void Push(SceneObject* layer, bool activate) { Push(layer, false, activate); }
    void Push(Component* behaviour, bool activate) {
        if (behaviour) Push(&behaviour->Owner(), false, activate);
    }
    void PushModal(SceneObject* newLayer) { Push(newLayer, true, true); }
    // The screen that has such a component, where the game has one.
    template<class T> static void Open() { instance()->Push(instance()->GetObject<T>(), true); }
    template<class T> static void OpenModal() {
        if (const T* screen = instance()->GetObject<T>()) instance()->PushModal(&screen->Owner());
    }
    void PushLayers(const std::vector<SceneObject*>& layers, bool shouldEnableLast);
    // The last layer goes only by force.
    void Pop(bool force = false, bool activateNextLayer = true);
    void PopTillLayer(SceneObject* layer, bool activateNextLayer);
    void GoToOrPush(SceneObject* layer);
    void ReplaceOnTop(SceneObject* newLayer, bool activate);
    void ClearAllLayers(bool activateNextLayer = false);
    void ReloadActiveLayer();

    using History = std::vector<Ref<SceneObject>>;
    const History& GetHistory() const { return history; }
    int HistorySize() const { return static_cast<int>(history.size()); }
    SceneObject* TopLayer() const { return history.empty() ? nullptr : history.back().Get(); }
    SceneObject* TopPenultimateLayer() const {
        return history.size() < 2 ? nullptr : history[history.size() - 2].Get();
    }
    bool isCurrentTopLayer(std::string_view layerName) const; // in any letter case
    bool ContainsLayer(const SceneObject* layer) const;
    template<class T> bool ContainsLayer() const { return GetObjectFromStack<T>() != nullptr; }
    template<class T> T* GetObjectFromStack() const; // the oldest
    template<class T> T* GetObjectFromStack(std::string_view name) const;

    // The first two outlive the manager.
    static inline PerGame<Event<>> onLayerChanged, onLayerBecomeActive;
    Event<SceneObject*> onLayerPush, onLayerPop;

    // ---- The back key: whoever acts on it consumes it first, so that one press closes one layer ----

    bool enableEscape = true;
    bool shouldGoBack() const { return goBack; }
    void ConsumeGoBack() { goBack = false; }

    // ---- The rest of the frame that all screens stand in ----

    Ref<InterfaceRoot> uiRoot;            // the parent of every screen made of a template
    Ref<SceneObject> sceneRoot;           // ... and of what screens make at run time
    bool muteUIChangesToCurrency = false; // counters hold what they show

    Ref<TransitionLayer> transitionLayer;
    void ShowTransition(const std::string& transitionName, float delay, float duration);

    int desiredFrameRateForGameplay = 30, desiredFrameRateForWatchingOpponent = 30,
        desiredFrameRateForIdle = 18;
    bool changeFrameRatePerScreen = false;
    int defaultFrameRate = 30;
    void SetFrameRateToDefault() const;

    Ref<SceneObject> startLayer;
    std::string startLayerName; // when there is no startLayer
    SceneObject* GetStartLayerSceneObject();
    Ref<SceneObject> loadingLayerTemplate;
    Ref<LoadingLayer> loading;

    FIELDS(NavigationManager, Component, screenFolder, objects, resources, enableEscape, uiRoot, sceneRoot,
           transitionLayer, desiredFrameRateForGameplay, desiredFrameRateForWatchingOpponent,
           desiredFrameRateForIdle, changeFrameRatePerScreen, defaultFrameRate, startLayer, startLayerName,
           loadingLayerTemplate, loading)

protected:
    virtual void Init() {}        // before any screen of the scene is shown
    virtual void OnLoadingOver(); // chooses the first screens
    void SetLoadingOver() { isLoadingOver = true; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;
    void OnFrame(float seconds) override;
    int StepOrder() const override { return -50; } // before the layers, which read the back key

private:
    static inline PerGame<Ref<NavigationManager>> current;

    void Activate(SceneObject* layer);
    void PutOnTop(SceneObject* newLayer, bool activate);
    void BringToFront(SceneObject& layer); // of all that is shown
    void ShowLoadingCover();

    struct Lift {
        Ref<SceneObject> layer;
        int by = 0; // its panels are deeper than content says
    };
    std::vector<Lift> lifts;
    History history;
    bool goBack = false, hasBegun = false, isLoadingOver = false;
};

template<class T> bool NavigationManager::ScreenSceneObject::MayHold() const {
    if (templateName.empty()) return sceneObject && sceneObject->GetBelow<T>();
    const bool isFace = !ClassInfo::Find(TokenOf<T>()); // only an object tells whether it has one
    return std::ranges::any_of(SceneTemplates::ClassesIn(templateName), [&](const ClassInfo* info) {
        if (!isFace) return info->IsA(TokenOf<T>());
        return info->make && dynamic_cast<T*>(info->make().get());
    });
}

template<class T> T* NavigationManager::GetObject() {
    for (ScreenSceneObject& entry : objects) {
        if (!entry.MayHold<T>()) continue;
        const SceneObject* found = GetSceneObjectInTheScene(entry);
        if (T* part = found ? found->GetBelow<T>() : nullptr) return part;
    }
    return nullptr;
}

template<class T> T* NavigationManager::GetObject(std::string_view name) {
    const SceneObject* found = GetObject(name);
    return found ? found->Get<T>() : nullptr;
}

template<class T> T* NavigationManager::GetObjectOrDefault(std::string_view name) {
    T* found = GetObject<T>(name);
    return found ? found : GetObject<T>();
}

template<class T> T* NavigationManager::GetObjectWithNameIfPossible(std::string_view name) {
    const SceneObject* found = GetObject(name);
    Log::Info("GET WITH NAME " + std::string(name) + " obj " + (found ? "True" : "False"));
    return found ? found->Get<T>() : GetObject<T>();
}

template<class T> T* NavigationManager::GetResource(std::string_view name) const {
    for (const Ref<DataAsset>& asset : resources)
        if (asset && asset->Name() == name && typeid(*asset) == typeid(T))
            return static_cast<T*>(asset.Get());
    return nullptr;
}

template<class T> T* NavigationManager::GetObjectFromStack() const {
    for (const Ref<SceneObject>& layer : history)
        if (T* found = layer ? layer->Get<T>() : nullptr) return found;
    return nullptr;
}

template<class T> T* NavigationManager::GetObjectFromStack(std::string_view name) const {
    for (const Ref<SceneObject>& layer : history)
        if (layer && layer->name == name)
            if (T* found = layer->Get<T>()) return found;
    return nullptr;
}
