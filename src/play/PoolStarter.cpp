/*
 * Picks and dresses the table for a match and makes the objects played on it. InitTable copies an
 * entry of tables into selectedTableConfig, shows its object and scales it. CreateBall and
 * CreateObject record what they make in createdObjects, which DestroyCreatedObjects later empties.
 */
#include "play/PoolStarter.h"

#include "engine/core/Scene.h"
#include "engine/data/Copy.h"
#include "foundation/switches/KoruTest.h"
#include "table/ArenaCustomization.h"
#include "table/BallTable.h"
#include "table/PocketPutManager.h"
#include "table/PoolBall.h"
#include "table/PoolBallLooks.h"
#include "table/TablePhysicsConfiguration.h"

#include <algorithm>

DESCRIBED(PoolStarter)

TableConfig& PoolStarter::GetTableConfig(int index) {
    // Of three tables, -1 gives the first and 7 the last. The list must hold at least one.
    return tables[static_cast<size_t>(std::clamp(index, 0, static_cast<int>(tables.size()) - 1))];
}

int PoolStarter::GetTableConfigIndex(const std::string& name) const {
    const auto found = std::ranges::find(tables, name, &TableConfig::name);
    return found == tables.end() ? -1 : static_cast<int>(found - tables.begin());
}

void PoolStarter::ActivateTable(const TableConfig& config) {
    // Compared by scene object, not by address, because InitTable passes a copy that is not itself
    // in the list.
    for (const TableConfig& table : tables)
        if (table.obj != config.obj) table.SetActive(false);
    config.SetActive(true);
}

void PoolStarter::SetArena(const ArenaLookDescriptor& look) {
    ArenaCustomization* arenas = look.tableConfig.arenaCustomization.Get();
    if (arenas) arenas->ChangeLook(look.arenaIndex);
    if (!mainArenaCustomization) return;
    // A room look wins; otherwise the arena's mainArenaLookName counts, or its own name when that
    // is empty.
    std::string hall = look.useRoomLook ? look.roomLookName : "";
    if (const auto* arena = arenas ? arenas->GetLook(look.arenaIndex) : nullptr; arena && !look.useRoomLook)
        hall = arena->mainArenaLookName.empty() ? arena->name : arena->mainArenaLookName;
    // A negative index becomes 0, so the hall then takes its first look.
    mainArenaCustomization->ChangeLook(std::max(0, mainArenaCustomization->GetLookIndex(hall)));
}

PoolBallLooks* PoolStarter::GetGeneralBallLook(const std::string& name) const {
    const auto found = std::ranges::find(generalBallLooks, name, &GeneralBallLook::nameId);
    return found == generalBallLooks.end() ? nullptr : found->ballLooks.Get();
}

PoolBallLooks& PoolStarter::BallLooksOn(const TableConfig& config) const {
    const int arena = config.arenaCustomization ? config.arenaCustomization->CurrentLook() : 0;
    return *config.GetBallLooksForArena(*this, arena);
}

void PoolStarter::InitTable(int index) {
    // The copy keeps the camera choice below out of the entry in tables.
    selectedTableConfig = std::make_shared<TableConfig>(GetTableConfig(index));
    const auto& cameras = selectedTableConfig->cameraBehaviourDBNameAlternatives;
    const int chosen = KoruTest::cameraBehaviourAlternativesIndex();
    // A negative choice keeps the configured camera; with three alternatives, 5 takes the last.
    if (chosen >= 0 && !cameras.empty())
        selectedTableConfig->cameraBehaviourDBName =
            cameras[std::min(static_cast<size_t>(chosen), cameras.size() - 1)];
    const TableConfig& config = *selectedTableConfig;
    ActivateTable(config);
    config.table->SetScale(config.scale);
    config.obj->transform.SetLocalScale(config.scale);
}

PoolBall& PoolStarter::CreateBall(const TableConfig& config, bool addToList) {
    PoolBall& ball = Copy(*config.ballPrefab);
    config.physics().ApplyToBody(ball.body());
    // Set after ApplyToBody, so the starter's flag has the last word on throw.
    ball.body().physicsDefinitions->applyThrow = useThrowWithObjectBalls;
    ball.Owner().SetActive(true);
    // An unlisted ball is left alone by DestroyCreatedObjects, so the caller has to see to its
    // end.
    if (addToList) createdObjects.push_back(&ball.Owner());
    return ball;
}

Component& PoolStarter::CreateObject(const ClassInfo& kind) {
    SceneObject& object = GetScene().Make(kind.name);
    createdObjects.push_back(&object);
    auto component = std::unique_ptr<Component>(dynamic_cast<Component*>(kind.make().release()));
    // Taken before the move below, which hands the component to its object and empties the
    // pointer.
    Component& added = *component;
    object.Attach(std::move(component));
    return added;
}

void PoolStarter::DestroyCreatedObjects() {
    // An entry may have lost its object already, hence the test.
    for (const Ref<SceneObject>& object : createdObjects)
        if (object) object->Destroy();
    createdObjects.clear();
    if (pocketManager) pocketManager->RemoveAllBodies();
}
