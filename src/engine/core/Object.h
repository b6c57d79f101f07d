#pragma once

#include "engine/core/Ref.h"

#include <string>

// What a Ref can point to: scene objects, components and whatever else the house keeps alive by itself.
class Object {
public:
    Object();
    virtual ~Object();
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    int Id() const { return id; } // never reused in a run
    bool IsDestroyed() const { return !life->alive; }
    ObjectLife* Life() const { return life; }
    virtual std::string DisplayName() const { return {}; } // for logs and tools

protected:
    // From here on every Ref is empty, though the memory may live on until the frame ends.
    void EndLife() { life->alive = false; }

private:
    const int id;
    ObjectLife* const life;
};
