#pragma once

// Whether this run draws at all. Without a context textures, meshes and cameras exist all the same and answer
// every question; drawing then does nothing.
namespace Graphics {

using FindFunction = void* (*)(const char* name);

// Called by whoever made an OpenGL context and made it current. False when it lacks a function that we need.
bool Open(FindFunction find, bool isEs);
void Close(); // before the context goes

bool IsOpen();
bool IsEs();   // OpenGL ES, as on phones
int Context(); // grows with every opening

} // namespace Graphics

// The name of a thing on the graphics card. It is 0 again once the context that made it has gone, so that its
// owner makes it anew.
class GpuName {
public:
    operator unsigned() const { return context == Graphics::Context() ? id : 0; }
    unsigned* Reset() { // for the functions that write a new name
        context = Graphics::Context();
        id = 0;
        return &id;
    }
    const unsigned* Address() const { return &id; } // for those that delete one

private:
    unsigned id = 0;
    int context = 0;
};
