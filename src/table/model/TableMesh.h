#pragma once

#include "engine/render/Image.h"
#include "engine/render/Mesh.h"
#include "table/model/TableShape.h"

#include <memory>

// What a table and the things on it look like, built from their measures. The middle of the bed is the
// origin.
namespace TableMesh {

enum Slot { Cloth, Wood, Leather, Sights, Marks, slotCount };
constexpr float floorHeight = -0.80f;
std::shared_ptr<Mesh> Table(const TableShape& shape);

// Apart from pool's other marks: behind a menu it would look like dirt.
std::shared_ptr<Mesh> FootSpot(const TableShape& shape);

// Three in a row above the bed, of glass that shines.
std::shared_ptr<Mesh> Lamps(float apart);

// What cushions and pockets leave of the lamps (rgb) and of the room's light (alpha) on the bed, as far as
// the wood.
Image BedShade(const TableShape& shape);

enum RoomSlot { Floor, Walls, roomSlotCount };
std::shared_ptr<Mesh> Room(float floor = floorHeight);

// Of radius 1: balls are scaled by theirs.
std::shared_ptr<Mesh> Ball();

// The tip at the origin, the butt behind it along -z.
enum CueSlot { Tip, Ferrule, Shaft, Ring, Butt, cueSlotCount };
std::shared_ptr<Mesh> Cue();

// A turned tub on the floor, which is its origin: cues lean in it while their owners wait.
std::shared_ptr<Mesh> CueStand();

} // namespace TableMesh
