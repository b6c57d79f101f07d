/*
 * Answers questions about one table: the size, height and mass of its balls, its spots, looks,
 * physics and pocket openings. Values for the ball are read from the prefab. Looks and physics are
 * searched from the most specific source to the most general one. Pocket definitions are created
 * on demand, and an opening is then interpolated from their list by angle.
 */
#include "table/TableConfig.h"

#include "base/Log.h"
#include "play/PoolStarter.h"
#include "table/ArenaCustomization.h"
#include "table/BallTable.h"
#include "table/PoolBall.h"
#include "table/PoolBallLooks.h"
#include "table/TablePhysicsConfiguration.h"

#include <algorithm>

float TableConfig::origBallRadius() const { return ballPrefab->radius(); }

float TableConfig::BallYForScale(float scale) const {
    // The centre rises by what the radius gains, so the lowest point stays where it was: height
    // 0.03, radius 0.03 and scale 1.5 give 0.045.
    return ballPrefab->GetTransform().Position().y + (scale - 1) * origBallRadius();
}

float TableConfig::ballMass() const { return ballPrefab->body().shape->mass; }

// The two spots mirror each other along x, at the height of a resting ball.
Vector3 TableConfig::footSpot() const { return {table->tableSize().x * 0.5f, ballY(), 0}; }
Vector3 TableConfig::headSpot() const { return {table->tableSize().x * -0.5f, ballY(), 0}; }

PoolBallLooks* TableConfig::GetBallLooksForArena(const PoolStarter& starter, int arenaIndex) const {
    if (!arenaCustomization) return ballLooks.Get();
    // The look of the arena comes first, then the first entry of the list by name, then that
    // entry's own looks, and last the looks of the table. Later entries of the list are not
    // consulted.
    if (const auto* look = arenaCustomization->GetLook(arenaIndex))
        if (PoolBallLooks* set = starter.GetGeneralBallLook(look->poolBallsName)) return set;
    if (ballLooksList.empty()) return ballLooks.Get();
    const BallLooksForArena& first = ballLooksList.front();
    if (PoolBallLooks* set = starter.GetGeneralBallLook(first.byNameId)) return set;
    // An empty name is a normal case and goes unreported.
    if (!first.byNameId.empty()) Log::Error("Nobody knows the looks of balls \"" + first.byNameId + '"');
    return first.ballLooks ? first.ballLooks.Get() : ballLooks.Get();
}

void TableConfig::SetActive(bool active) const {
    if (obj) obj->SetActive(active);
    for (const Ref<SceneObject>& object : additionalObjs)
        if (object) object->SetActive(active);
}

const TablePhysics& TableConfig::physics() const {
    // An override wins over the index. Without one, the shared configuration must already exist.
    return tableConfigurationOverride
               ? *tableConfigurationOverride
               : TablePhysicsConfiguration::instance()->GetTableConfiguration(physicsTableIndex);
}

void TableConfig::ApplyPhysicsDefinitionsToWorld(KoruPhysics::PhysicsWorld& world) const {
    physics().ApplyToWorld(world);
}

TableConfig::PocketOpeningDefinition& TableConfig::GetDefinitionForPocket(const PocketDefinition& pocket) {
    const auto type = pocket.type == PocketDefinition::PocketType::CenterPockets ? TablePocket::Type::Middle
                                                                                 : TablePocket::Type::Side;
    const auto found = std::ranges::find(pocketDefinitions, type, &PocketOpeningDefinition::type);
    // A type without a definition gets one with no openings. Adding it can move the list in
    // memory, so references from earlier calls must not be kept.
    return found != pocketDefinitions.end() ? *found
                                            : pocketDefinitions.emplace_back(PocketOpeningDefinition{type});
}

FloatRange TableConfig::PocketOpeningDefinition::FindOpening(float dot) const {
    if (openings.empty()) return {};
    // The sign is dropped, so both sides of the pocket's direction count alike.
    const float square = std::fabs(dot);
    // The list must be sorted by falling dot. Beyond either end, the opening of that end is used.
    if (square >= openings.front().dotWithOpening) return openings.front().opening;
    for (size_t i = 1; i < openings.size(); i++) {
        const OpeningDef &wide = openings[i - 1], &narrow = openings[i];
        if (square <= narrow.dotWithOpening) continue;
        // The value now lies above the second entry and not above the first, so the two differ and
        // the division is sound. Entries at 0.9 with 1 to 3 and at 0.5 with 2 to 5 give 1.5 to 4
        // for 0.7.
        const float t = InverseLerp(wide.dotWithOpening, narrow.dotWithOpening, square);
        return {Lerp(wide.opening.min, narrow.opening.min, t), Lerp(wide.opening.max, narrow.opening.max, t)};
    }
    return openings.back().opening;
}
