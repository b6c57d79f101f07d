#include "engine/core/Object.h"

namespace {
int lastId = 0;
}

Object::Object() : id(++lastId), life(new ObjectLife{this}) {}

Object::~Object() {
    life->alive = false;
    if (--life->references == 0) delete life;
}

void AnyRef::PointToTwin(Object& twin) {
    // The declared type lies equally deep in both.
    const auto depth = static_cast<char*>(pointer) - static_cast<char*>(dynamic_cast<void*>(life->object));
    Point(static_cast<char*>(dynamic_cast<void*>(&twin)) + depth, twin.Life());
}
