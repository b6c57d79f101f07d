#pragma once

#include "cues/CueModelCustomization.h"
#include "economy/CollectableCardType.h"
#include "engine/core/Curve.h"
#include "engine/core/Routine.h"
#include "ui/widgets/ScalingButton.h"

#include <memory>

class Material;
class MeshRenderer;

// A case for one cue. Its leather tells how rare the cue is, its lining and an emblem who made it.
class NewCueCaseLookChanger : public Component {
public:
    struct CaseLookForCard {
        CollectableCardType cardType = CollectableCardType::Normal;
        std::shared_ptr<Material> leather;
        FIELDS(CaseLookForCard, NoBase, cardType, leather)
    };
    struct BrandMaterial {
        std::string brand; // a maker's name
        std::shared_ptr<Material> lining;
        FIELDS(BrandMaterial, NoBase, brand, lining)
    };
    Ref<SceneObject> closedTransform, openTransform, doorTransfrom; // the lid turns from one to the other
    Ref<CueModelCustomization> modelCustomization;
    std::vector<Ref<MeshRenderer>> leatherParts;
    std::vector<CaseLookForCard> cardLook;
    std::vector<BrandMaterial> brandMaterials;
    std::vector<Ref<MeshRenderer>> brandObjects; // wear the maker's sign, where he has a lining
    FIELDS(NewCueCaseLookChanger, Component, closedTransform, openTransform, doorTransfrom,
           modelCustomization, leatherParts, cardLook, brandMaterials, brandObjects)

    void Apply(const PoolCueDefinition& cue);
    void SetDoorOpen(float open); // 0 to 1, and beyond
    Routine DoOpenDoorAnim(float duration, Curve curve = {});

private:
    void ApplyBrand(const PoolCueDefinition& cue);
};

// Cues and cases that menus lay on the table. Two of each, so that one can slide out while the next comes in.
class OnTableCues : public Component {
public:
    struct OnTableCueDescriptor {
        Ref<CueModelCustomization> modelCustomization;
        Ref<SceneObject> container;
        Ref<TransformDisplacer> displacer;
        FIELDS(OnTableCueDescriptor, NoBase, modelCustomization, container, displacer)

        void Show(const PoolCueDefinition& cue) const;
    };
    std::vector<OnTableCueDescriptor> cues;
    std::vector<Ref<NewCueCaseLookChanger>> cueCases;
    FIELDS(OnTableCues, Component, cues, cueCases)

    static OnTableCues* instance(); // the scene's; none where there is no table
    void HideAll();
    // The cue itself, or its closed case. `place` is 0 or 1. Answers what can be moved.
    TransformDisplacer* Show(const PoolCueDefinition& cue, size_t place, bool isInCase);
};
