#include "engine/widgets/Layout.h"

#include "engine/core/PerGame.h"
#include "engine/core/SceneObject.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/GlyphPage.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

#include <algorithm>

namespace {

struct State {
    std::vector<Box*> boxes;
    std::vector<Panel*> panels;
    std::vector<Widget*> homeless;
    std::vector<Arranger*> marked;
    bool boxesInOrder = true, panelsInOrder = true;
    unsigned sizes = 0; // grows when a widget changes its size
};
PerGame<State> state;

int TreeDepth(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        depth++;
    return depth;
}

void FindHomes() {
    for (Widget* widget : std::exchange(state->homeless, {}))
        if (Panel* panel = widget->GetPanel()) panel->Add(*widget);
}

} // namespace

void Layout::Run() {
    const int page = GlyphPage::Generation();
    RunPlaces();
    FindHomes(); // of those that changed their material meanwhile
    for (Panel* panel : Panels())
        panel->UpdateGeometry();
    if (GlyphPage::Generation() == page) return;
    RunPlaces(); // the page of letters began anew: texts drawn before that are drawn again
    for (Panel* panel : Panels())
        panel->UpdateGeometry();
}

void Layout::RunPlaces() {
    FindHomes();
    // A label that grows moves what is anchored to it, which may wrap another label: it settles quickly.
    for (int pass = 0; pass < 4; pass++) {
        for (Arranger* arranger : std::exchange(state->marked, {}))
            arranger->Reposition();
        if (!state->boxesInOrder) {
            for (Box* box : state->boxes)
                box->treeDepth = TreeDepth(box->Owner());
            std::ranges::stable_sort(state->boxes, {}, &Box::treeDepth);
            state->boxesInOrder = true;
        }
        for (size_t i = 0; i < state->boxes.size(); i++)
            state->boxes[i]->FollowAnchors(false);
        const unsigned before = state->sizes;
        Panels(); // brings them in order; an update may show or hide some
        for (size_t i = 0; i < state->panels.size(); i++)
            state->panels[i]->UpdateWidgets();
        if (state->sizes == before && state->marked.empty()) break;
    }
}

const std::vector<Panel*>& Layout::Panels() {
    if (!state->panelsInOrder) {
        std::ranges::stable_sort(state->panels, [](const Panel* a, const Panel* b) {
            return a->Depth() != b->Depth() ? a->Depth() < b->Depth() : IsBefore(a->Owner(), b->Owner());
        });
        state->panelsInOrder = true;
    }
    return state->panels;
}

bool Layout::IsBefore(const SceneObject& first, const SceneObject& second) {
    const SceneObject *a = &first, *b = &second;
    int depthA = TreeDepth(first), depthB = TreeDepth(second);
    const bool firstIsHigher = depthA < depthB;
    for (; depthA > depthB; depthA--)
        a = a->Parent();
    for (; depthB > depthA; depthB--)
        b = b->Parent();
    if (a == b) return firstIsHigher;
    while (a->Parent() != b->Parent())
        a = a->Parent(), b = b->Parent();
    return a->Index() < b->Index();
}

int Layout::PlaceOf(const Panel& panel) {
    return static_cast<int>(std::ranges::find(Panels(), &panel) - Panels().begin());
}

void Layout::Join(Box& box) {
    state->boxes.push_back(&box);
    state->boxesInOrder = false;
}

void Layout::Leave(Box& box) { std::erase(state->boxes, &box); }

void Layout::Join(Panel& panel) {
    state->panels.push_back(&panel);
    state->panelsInOrder = false;
}

void Layout::Leave(Panel& panel) { std::erase(state->panels, &panel); }

void Layout::Homeless(Widget& widget) { state->homeless.push_back(&widget); }
void Layout::NotHomeless(Widget& widget) { std::erase(state->homeless, &widget); }
void Layout::PanelsChanged() { state->panelsInOrder = false; }
void Layout::Moved() { state->boxesInOrder = state->panelsInOrder = false; }
void Layout::SizeChanged() { state->sizes++; }

void Layout::Mark(Arranger& arranger) {
    if (std::ranges::find(state->marked, &arranger) == state->marked.end())
        state->marked.push_back(&arranger);
}

void Layout::Unmark(Arranger& arranger) { std::erase(state->marked, &arranger); }
