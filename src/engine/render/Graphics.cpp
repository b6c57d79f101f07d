/*
 * Loads the OpenGL functions through the finder that the caller passes in, and remembers whether a
 * context is open and which one it is. Open does the loading before its first OpenGL call, and
 * leaves the state as it was if a function is missing. GpuName compares its stored number with
 * Context, so changing the number is enough to void old names.
 */
#include "engine/render/Graphics.h"

#include "base/Log.h"
#include "engine/render/Gl.h"

#include <string>

namespace gl {
#define X(TYPE, NAME) PFNGL##TYPE##PROC NAME = nullptr;
GL_FUNCTIONS(X)
#undef X
} // namespace gl

namespace {
bool isOpen = false, isEsContext = false;
int context = 0;

// Stops at the first gap; pointers before it are already replaced by then, later ones are not.
const char* FirstMissing(Graphics::FindFunction find) {
#define X(TYPE, NAME)                                                                                        \
    gl::NAME = reinterpret_cast<PFNGL##TYPE##PROC>(find("gl" #NAME));                                        \
    if (!gl::NAME) return "gl" #NAME;
    GL_FUNCTIONS(X)
#undef X
    return nullptr;
}
} // namespace

bool Graphics::Open(FindFunction find, bool isEs) {
    if (const char* missing = FirstMissing(find)) {
        Log::Error(std::string("The graphics driver has no ") + missing);
        return false;
    }
    // The first opening gives 1, closing it 2 and the next opening 3, so a name made under 1 reads
    // as 0 from the closing on.
    context++;
    isOpen = true;
    isEsContext = isEs;
    gl::FrontFace(GL_CW); // in a left-handed world
    return true;
}

void Graphics::Close() {
    isOpen = false;
    context++; // names made so far are void
}

bool Graphics::IsOpen() { return isOpen; }
bool Graphics::IsEs() { return isEsContext; }
int Graphics::Context() { return context; }
