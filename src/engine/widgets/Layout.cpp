#include "engine/widgets/Layout.h"

#include "engine/core/SceneObject.h"
#include "engine/widgets/Arranger.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

#include <algorithm>

namespace {

std::vector<Box*> boxes;
std::vector<Panel*> panels;
std::vector<Widget*> homeless;
std::vector<Arranger*> marked;
bool boxesInOrder = true, panelsInOrder = true;
unsigned sizes = 0; // grows when a widget changes its size

int TreeDepth(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* above = object.Parent(); above; above = above->Parent())
        depth++;
    return depth;
}

// Whether `a` stands before `b` in the tree; an object stands before what is below it.
bool IsBefore(const SceneObject* a, const SceneObject* b) {
    int depthA = TreeDepth(*a), depthB = TreeDepth(*b);
    const bool aIsHigher = depthA < depthB;
    for (; depthA > depthB; depthA--)
        a = a->Parent();
    for (; depthB > depthA; depthB--)
        b = b->Parent();
    if (a == b) return aIsHigher;
    while (a->Parent() != b->Parent())
        a = a->Parent(), b = b->Parent();
    return a->Index() < b->Index();
}

void FindHomes() {
    for (Widget* widget : std::exchange(homeless, {}))
        if (Panel* panel = widget->GetPanel()) panel->Add(*widget);
}

} // namespace

void Layout::Run() {
    RunPlaces();
    for (Panel* panel : Panels())
        panel->UpdateGeometry();
}

void Layout::RunPlaces() {
    FindHomes();
    // A label that grows moves what is anchored to it, which may wrap another label: it settles quickly.
    for (int pass = 0; pass < 4; pass++) {
        for (Arranger* arranger : std::exchange(marked, {}))
            arranger->Reposition();
        if (!boxesInOrder) {
            for (Box* box : boxes)
                box->treeDepth = TreeDepth(box->Owner());
            std::ranges::stable_sort(boxes, {}, &Box::treeDepth);
            boxesInOrder = true;
        }
        for (size_t i = 0; i < boxes.size(); i++)
            boxes[i]->FollowAnchors(false);
        const unsigned before = sizes;
        for (Panel* panel : Panels())
            panel->UpdateWidgets();
        if (sizes == before && marked.empty()) break;
    }
}

const std::vector<Panel*>& Layout::Panels() {
    if (!panelsInOrder) {
        std::ranges::stable_sort(panels, [](const Panel* a, const Panel* b) {
            return a->Depth() != b->Depth() ? a->Depth() < b->Depth() : IsBefore(&a->Owner(), &b->Owner());
        });
        panelsInOrder = true;
    }
    return panels;
}

int Layout::PlaceOf(const Panel& panel) {
    return static_cast<int>(std::ranges::find(Panels(), &panel) - Panels().begin());
}

void Layout::Join(Box& box) {
    boxes.push_back(&box);
    boxesInOrder = false;
}

void Layout::Leave(Box& box) { std::erase(boxes, &box); }

void Layout::Join(Panel& panel) {
    panels.push_back(&panel);
    panelsInOrder = false;
}

void Layout::Leave(Panel& panel) { std::erase(panels, &panel); }

void Layout::Homeless(Widget& widget) { homeless.push_back(&widget); }
void Layout::NotHomeless(Widget& widget) { std::erase(homeless, &widget); }
void Layout::PanelsChanged() { panelsInOrder = false; }
void Layout::Moved() { boxesInOrder = panelsInOrder = false; }
void Layout::SizeChanged() { sizes++; }

void Layout::Mark(Arranger& arranger) {
    if (std::ranges::find(marked, &arranger) == marked.end()) marked.push_back(&arranger);
}

void Layout::Unmark(Arranger& arranger) { std::erase(marked, &arranger); }
