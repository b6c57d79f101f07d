/*
 * Keeps the stack of layers the player moves through and turns list entries into the scene objects
 * put on it. Push and ReplaceOnTop leave the old top and hand over to PutOnTop, which adds the new
 * layer, activates it if asked and raises the events; Pop takes the top off and can activate the
 * one beneath. The other moves through the history are built on Push and Pop. An object made of a
 * template is kept in its entry and used again. OnCreated completes the list of screens before
 * OnEnabled pushes the first one.
 */
#include "ui/navigation/NavigationManager.h"

#include "engine/data/Copy.h"
#include "engine/input/Input.h"
#include "engine/text/Casing.h"
#include "engine/widgets/InterfaceRoot.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "foundation/core/KoruApplication.h"
#include "foundation/switches/KoruAB.h"
#include "ui/navigation/LoadingLayer.h"
#include "ui/navigation/TransitionLayer.h"
#include "ui/navigation/UILayer.h"

#include <algorithm>
#include <climits>

DESCRIBED(NavigationManager)

namespace {

void Show(SceneObject* layer, bool shown) {
    if (layer) layer->SetActive(shown);
}

void Leave(SceneObject* layer) {
    if (UILayer* screen = layer ? layer->Get<UILayer>() : nullptr) screen->OnLeave();
}

} // namespace

// ---- The screens that there are ----

SceneObject* NavigationManager::ScreenSceneObject::SceneObjectVariantToUse() const {
    // -1 stands for no variant, and the test gives it too when it has no value. Only zero and
    // above choose from the list, and a value past its end takes the last: with three variants, 5
    // becomes index 2.
    const int variant = sceneObjectVariants.empty() || testNameVariableToSelectVariant.empty()
                            ? -1
                            : KoruAB::GetInt(testNameVariableToSelectVariant, -1);
    if (variant < 0) return templateName.empty() ? sceneObject.Get() : SceneTemplates::Find(templateName);
    return sceneObjectVariants[std::min<size_t>(variant, sceneObjectVariants.size() - 1)].Get();
}

// A template is asked for its root name, so a search by name doesn't have to make each screen it
// passes.
std::string_view NavigationManager::ScreenSceneObject::Name() const {
    if (!templateName.empty()) return SceneTemplates::RootNameOf(templateName);
    return sceneObject ? std::string_view(sceneObject->name) : "";
}

SceneObject* NavigationManager::GetObject(std::string_view name) {
    for (ScreenSceneObject& entry : objects)
        if (entry.Name() == name) return GetSceneObjectInTheScene(entry);
    return nullptr;
}

// Living objects are returned as they are. Templates are copied on the first call, and the copy is
// remembered so that later calls find the same screen with its state.
SceneObject* NavigationManager::GetSceneObjectInTheScene(ScreenSceneObject& entry) {
    if (!entry.isTemplate && entry.templateName.empty()) return entry.SceneObjectVariantToUse();
    if (entry.instance) return entry.instance.Get();
    SceneObject* original = entry.SceneObjectVariantToUse();
    // Nothing is remembered here, so a later call tries again once there is a uiRoot.
    if (!original || !uiRoot) return nullptr;

    SceneObject& root = uiRoot->Owner();
    SceneObject& made = Copy(*original, &root, Placing::AtParent);
    entry.instance = &made;
    made.SetLayerOfTree(root.layer);
    // The copy stays hidden until it is pushed, since asking for a screen must not show it.
    made.SetActive(false);
    // isCurrentTopLayer and GetObjectFromStack compare the object's own name, so the copy has to
    // carry that of its original.
    made.name = original->name;
    Box* box = made.Get<Panel>();
    if (!box) box = made.Get<Widget>();
    if (box) box->AnchorTo(root);
    return &made;
}

// ---- The history ----

void NavigationManager::Activate(SceneObject* layer) {
    Show(layer, true);
    if (UILayer* screen = layer ? layer->Get<UILayer>() : nullptr) screen->OnEnter();
}

// The layer joins the history before it is activated, so OnEnter and the listeners already see it
// as TopLayer. onLayerChanged and onLayerPush are raised even without activation.
void NavigationManager::PutOnTop(SceneObject* newLayer, bool activate) {
    history.emplace_back(newLayer);
    if (activate) {
        Activate(newLayer);
        (*onLayerBecomeActive)();
    }
    (*onLayerChanged)();
    onLayerPush(newLayer);
}

void NavigationManager::Push(SceneObject* newLayer, bool isModal, bool activate) {
    if (!newLayer) return;
    // A layer that isn't modal hides the whole history, not just the top, because modal layers may
    // have left several visible.
    if (!isModal)
        for (const Ref<SceneObject>& layer : History(history))
            Show(layer.Get(), false);
    // The loop above may just have hidden this very layer, so it is shown again. It is neither
    // entered again nor added a second time.
    if (newLayer == TopLayer()) return Show(newLayer, true);

    Log::Info("Layer pushed " + newLayer->name);
    Leave(TopLayer());
    if (isModal) BringToFront(*newLayer);
    PutOnTop(newLayer, activate);
}

// Content gives dialogs depths as if nothing but a screen were below. What lies lower is part of a screen.
void NavigationManager::BringToFront(SceneObject& layer) {
    const std::vector<Panel*> panels = layer.GetAllBelow<Panel>();
    // The lift is what earlier calls added to this layer's panels. Subtracting it gives the depths
    // from content again, so repeated pushes don't add up.
    auto lift = std::ranges::find(lifts, &layer, [](const Lift& each) { return each.layer.Get(); });
    if (lift == lifts.end()) lift = lifts.insert(lift, {&layer, 0});
    int lowest = INT_MAX, behind = INT_MIN;
    for (const Panel* panel : panels)
        lowest = std::min(lowest, panel->Depth() - lift->by);
    constexpr int dialogs = 90;
    // A lowest depth under 90 marks the layer as part of a screen, and its depths stay as they
    // are.
    if (lowest < dialogs) return;
    for (const Ref<SceneObject>& shown : history)
        if (shown && shown != &layer && shown->IsActive())
            for (const Panel* panel : shown->GetAllBelow<Panel>())
                behind = std::max(behind, panel->Depth());
    // Just enough to put the lowest panel one above the deepest shown. With own depths 100 and 105
    // and 120 behind, by is 21 and they become 121 and 126; with 80 behind, by is 0 and they
    // return to 100 and 105.
    const int by = behind < lowest ? 0 : behind - lowest + 1;
    for (Panel* panel : panels)
        panel->SetDepth(panel->Depth() - lift->by + by);
    lift->by = by;
}

// Each layer but the last goes into the history without activation. With three layers and
// shouldEnableLast only the third is entered, and popping it later brings up the second.
void NavigationManager::PushLayers(const std::vector<SceneObject*>& layers, bool shouldEnableLast) {
    for (size_t i = 0; i < layers.size(); i++)
        Push(layers[i], shouldEnableLast && i + 1 == layers.size());
}

void NavigationManager::Pop(bool force, bool activateNextLayer) {
    if (history.empty() || (history.size() == 1 && !force)) return;
    SceneObject* removed = TopLayer();
    // Taken off before it is left, so OnLeave already finds the next layer on top. In Push the old
    // layer is still on top when it is left.
    history.pop_back();
    Leave(removed);
    Show(removed, false);
    if (history.empty()) {
        (*onLayerChanged)();
    } else if (activateNextLayer) {
        Activate(TopLayer());
        (*onLayerChanged)();
        (*onLayerBecomeActive)();
    }
    onLayerPop(removed);
}

void NavigationManager::PopTillLayer(SceneObject* layer, bool activateNextLayer) {
    while (history.size() > 1) {
        // Looks one below the top so that the last Pop is the one that activates the wanted layer.
        // With S, A, B, C and A wanted, C goes silently and B's Pop activates A. The wanted layer
        // must lie below the top, which GoToOrPush makes sure of.
        if (TopPenultimateLayer() == layer) return Pop(false, activateNextLayer);
        Log::Info("Pop");
        Pop(false, false);
    }
}

void NavigationManager::GoToOrPush(SceneObject* layer) {
    if (layer == TopLayer()) return;
    if (ContainsLayer(layer))
        PopTillLayer(layer, true);
    else
        Push(layer, true);
}

void NavigationManager::ReplaceOnTop(SceneObject* newLayer, bool activate) {
    if (!newLayer || newLayer == TopLayer()) return;
    Log::Info("Layer pushed " + newLayer->name);
    Leave(TopLayer());
    Show(TopLayer(), false);
    if (!history.empty()) history.pop_back();
    PutOnTop(newLayer, activate);
}

void NavigationManager::ClearAllLayers(bool) {
    // Force is needed, as Pop otherwise keeps the last layer and this loop would not end.
    while (!history.empty())
        Pop(true, false);
}

void NavigationManager::ReloadActiveLayer() {
    Show(TopLayer(), false);
    Activate(TopLayer());
}

bool NavigationManager::isCurrentTopLayer(std::string_view layerName) const {
    const SceneObject* top = TopLayer();
    return top && Text::Lower(top->name) == Text::Lower(layerName);
}

bool NavigationManager::ContainsLayer(const SceneObject* layer) const {
    return layer && std::ranges::any_of(history, [&](const auto& entry) { return entry.Get() == layer; });
}

// ---- The rest ----

void NavigationManager::ShowTransition(const std::string& transitionName, float delay, float duration) {
    if (transitionLayer) transitionLayer->Show(transitionName, delay, duration);
}

void NavigationManager::SetFrameRateToDefault() const {
    if (changeFrameRatePerScreen) KoruApplication::SetTargetFrameRate(defaultFrameRate);
}

SceneObject* NavigationManager::GetStartLayerSceneObject() {
    if (startLayer) return startLayer.Get();
    return startLayerName.empty() ? nullptr : GetObject(startLayerName);
}

void NavigationManager::OnCreated() {
    *current = this;
    Application::Current().restingFrameRate = desiredFrameRateForIdle;
    if (!uiRoot) uiRoot = InterfaceRoot::Current();
    // Templates of the folder come after the entries from content, so a listed screen is found
    // first when names are equal.
    if (!screenFolder.empty())
        for (const std::string& name : SceneTemplates::NamesIn(screenFolder))
            objects.emplace_back().templateName = name;
    Init();
}

// By now everything that was loaded with it has been created, so that screens can show themselves.
void NavigationManager::OnEnabled() {
    // Enabling the manager again must not push the start layer a second time.
    if (std::exchange(hasBegun, true)) return;
    ShowLoadingCover();
    OnLoadingOver();
}

void NavigationManager::ShowLoadingCover() {
    if (!loading && loadingLayerTemplate) {
        SceneObject& made = Copy(*loadingLayerTemplate, Owner().Parent(), Placing::AtParent);
        loading = made.Get<LoadingLayer>();
    }
    if (loading) loading->FadeFromTo(1, 0, {}, true);
}

void NavigationManager::OnLoadingOver() {
    Push(GetStartLayerSceneObject(), true);
    SetLoadingOver();
}

void NavigationManager::OnDestroyed() {
    // Another manager may have registered itself in the meantime, and its entry must stay.
    if (*current == this) *current = nullptr;
}

void NavigationManager::OnFrame(float) {
    // Written anew each frame, so a press that nobody consumes is gone by the next.
    goBack = enableEscape && Input::Current().WasKeyPressed(Key::Escape);
}
