#pragma once

#include "engine/core/SceneObject.h"
#include "engine/data/Fields.h"

struct TableShape;
class BallTable;
class PocketDefinition;
class TablePlan;

// Puts the pockets, jaws and spots of the table beside it where its picture has them, as soon as the table is
// in the scene. Both are built from the same measures.
class TableMeasures : public Component {
public:
    enum class Kind { Pool, Snooker };
    friend ENUM_NAMES(Kind, Pool, Snooker)

        Kind kind = Kind::Pool;
    Ref<SceneObject> spots; // below which the spots come to stand
    FIELDS(TableMeasures, Component, kind, spots)

protected:
    void OnCreated() override;

private:
    static void LayPocket(PocketDefinition& pocket, const TablePlan& plan, size_t hole, float angle);
    void LaySpots(BallTable& table, const TableShape& shape);
};
