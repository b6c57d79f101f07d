#include "engine/core/Object.h"

namespace {
int lastId = 0;
}

Object::Object() : id(++lastId), life(new ObjectLife{this}) {}

Object::~Object() {
    life->alive = false;
    if (--life->references == 0) delete life;
}
