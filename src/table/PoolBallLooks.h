#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"
#include "engine/render/Material.h"
#include "play/PoolBallType.h"

class BallTable;

struct MaterialForBallType {
    PoolBallType type = PoolBallType::Stripes;
    std::shared_ptr<Material> material;
    FIELDS(MaterialForBallType, NoBase, type, material)

    bool isPoolBall() const { return type <= PoolBallType::EightBall; } // of the groups, not of the numbers
};

// What each kind of ball looks like, on one table or in one arena.
class PoolBallLooks : public Component {
public:
    Ref<BallTable> tableToCopyFrom;
    std::vector<MaterialForBallType> materialsForBalls;
    Ref<PoolBallLooks> others; // has the kinds that are missing here
    FIELDS(PoolBallLooks, Component, tableToCopyFrom, materialsForBalls, others)

    const MaterialForBallType* GetMaterialForBallType(PoolBallType type) const; // none without an entry
    void CopyFromTable();
};
