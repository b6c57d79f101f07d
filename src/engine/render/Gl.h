/*
 * Declares, in namespace gl, one function pointer for each entry of a single list, so that drawing
 * code reaches OpenGL through addresses found at run time. The list takes a macro and applies it
 * to pairs of names: the upper-case one forms the pointer's type, the other its name and the
 * string that is looked up. Graphics.cpp expands the same list twice more, first to define the
 * pointers as null and then to fill them, so a new entry needs no edit elsewhere. Until
 * Graphics::Open has succeeded the pointers may be null and must not be called.
 */
#pragma once

// This has to stand before the include, because the header reads it while it is being parsed and
// otherwise sets it to 1 itself. With 0 the header still gives the constants, the basic types and
// the PFNGL...PROC pointer types that the list below relies on, but declares no functions such as
// glClear. A direct call to glClear therefore fails to compile, instead of compiling and then
// asking the linker for a library that exports it. A source file that includes GLES3/gl3.h by
// itself before this header loses that effect, since the include guard skips the second reading.
#define GL_GLES_PROTOTYPES 0
#include <GLES3/gl3.h>

// The functions of OpenGL ES 3.0, which desktop OpenGL 3.3 has too, found at run time. For .cpp files only.
// Their own namespace keeps them apart from those that the system's library exports.
#define GL_FUNCTIONS(X)                                                                                      \
    X(ACTIVETEXTURE, ActiveTexture)                                                                          \
    X(ATTACHSHADER, AttachShader)                                                                            \
    X(BINDBUFFER, BindBuffer)                                                                                \
    X(BINDBUFFERBASE, BindBufferBase)                                                                        \
    X(BINDFRAMEBUFFER, BindFramebuffer)                                                                      \
    X(BINDRENDERBUFFER, BindRenderbuffer)                                                                    \
    X(BINDTEXTURE, BindTexture)                                                                              \
    X(BINDVERTEXARRAY, BindVertexArray)                                                                      \
    X(BLENDFUNCSEPARATE, BlendFuncSeparate)                                                                  \
    X(BLITFRAMEBUFFER, BlitFramebuffer)                                                                      \
    X(BUFFERDATA, BufferData)                                                                                \
    X(BUFFERSUBDATA, BufferSubData)                                                                          \
    X(CHECKFRAMEBUFFERSTATUS, CheckFramebufferStatus)                                                        \
    X(CLEAR, Clear)                                                                                          \
    X(CLEARCOLOR, ClearColor)                                                                                \
    X(COMPILESHADER, CompileShader)                                                                          \
    X(CREATEPROGRAM, CreateProgram)                                                                          \
    X(CREATESHADER, CreateShader)                                                                            \
    X(DELETEBUFFERS, DeleteBuffers)                                                                          \
    X(DELETEFRAMEBUFFERS, DeleteFramebuffers)                                                                \
    X(DELETEPROGRAM, DeleteProgram)                                                                          \
    X(DELETERENDERBUFFERS, DeleteRenderbuffers)                                                              \
    X(DELETESHADER, DeleteShader)                                                                            \
    X(DELETETEXTURES, DeleteTextures)                                                                        \
    X(DELETEVERTEXARRAYS, DeleteVertexArrays)                                                                \
    X(DEPTHFUNC, DepthFunc)                                                                                  \
    X(DEPTHMASK, DepthMask)                                                                                  \
    X(DISABLE, Disable)                                                                                      \
    X(DISABLEVERTEXATTRIBARRAY, DisableVertexAttribArray)                                                    \
    X(DRAWELEMENTS, DrawElements)                                                                            \
    X(ENABLE, Enable)                                                                                        \
    X(ENABLEVERTEXATTRIBARRAY, EnableVertexAttribArray)                                                      \
    X(FINISH, Finish)                                                                                        \
    X(FRAMEBUFFERRENDERBUFFER, FramebufferRenderbuffer)                                                      \
    X(FRAMEBUFFERTEXTURE2D, FramebufferTexture2D)                                                            \
    X(FRONTFACE, FrontFace)                                                                                  \
    X(GENBUFFERS, GenBuffers)                                                                                \
    X(GENFRAMEBUFFERS, GenFramebuffers)                                                                      \
    X(GENRENDERBUFFERS, GenRenderbuffers)                                                                    \
    X(GENTEXTURES, GenTextures)                                                                              \
    X(GENVERTEXARRAYS, GenVertexArrays)                                                                      \
    X(GENERATEMIPMAP, GenerateMipmap)                                                                        \
    X(GETINTEGERV, GetIntegerv)                                                                              \
    X(GETPROGRAMINFOLOG, GetProgramInfoLog)                                                                  \
    X(GETPROGRAMIV, GetProgramiv)                                                                            \
    X(GETSHADERINFOLOG, GetShaderInfoLog)                                                                    \
    X(GETSHADERIV, GetShaderiv)                                                                              \
    X(GETUNIFORMBLOCKINDEX, GetUniformBlockIndex)                                                            \
    X(GETUNIFORMLOCATION, GetUniformLocation)                                                                \
    X(LINKPROGRAM, LinkProgram)                                                                              \
    X(PIXELSTOREI, PixelStorei)                                                                              \
    X(READPIXELS, ReadPixels)                                                                                \
    X(RENDERBUFFERSTORAGEMULTISAMPLE, RenderbufferStorageMultisample)                                        \
    X(SCISSOR, Scissor)                                                                                      \
    X(SHADERSOURCE, ShaderSource)                                                                            \
    X(TEXIMAGE2D, TexImage2D)                                                                                \
    X(TEXPARAMETERI, TexParameteri)                                                                          \
    X(TEXSUBIMAGE2D, TexSubImage2D)                                                                          \
    X(UNIFORM1F, Uniform1f)                                                                                  \
    X(UNIFORM1I, Uniform1i)                                                                                  \
    X(UNIFORM2F, Uniform2f)                                                                                  \
    X(UNIFORM3F, Uniform3f)                                                                                  \
    X(UNIFORM4F, Uniform4f)                                                                                  \
    X(UNIFORMBLOCKBINDING, UniformBlockBinding)                                                              \
    X(UNIFORMMATRIX4FV, UniformMatrix4fv)                                                                    \
    X(USEPROGRAM, UseProgram)                                                                                \
    X(VERTEXATTRIB4F, VertexAttrib4f)                                                                        \
    X(VERTEXATTRIBPOINTER, VertexAttribPointer)                                                              \
    X(VIEWPORT, Viewport)

namespace gl {
// X(CLEAR, Clear) becomes "extern PFNGLCLEARPROC Clear;", which callers use as gl::Clear(...).
// Both spellings are needed because the preprocessor can't change the case of a name. The two must
// belong to the same function: a TYPE that doesn't exist stops the build, but one that names
// another function gives the pointer a wrong signature, and the reinterpret_cast that fills it
// accepts that silently. The word extern makes this a declaration only; without it, each source
// file that includes the header would define the pointers again and the program would not link.
#define X(TYPE, NAME) extern PFNGL##TYPE##PROC NAME;
// Each entry brings its own semicolon from X, so none follows here, and X is undefined right after
// so that Graphics.cpp can give it other meanings for its own expansions. The order of the entries
// doesn't matter to callers, but it is the order of the lookup, so the error names the earliest
// entry that the driver lacks. Each entry is a requirement: a single one that can't be found makes
// Graphics::Open return false, and then nothing is drawn at all. Taking out an entry that is still
// called shows up at once as a compile error.
GL_FUNCTIONS(X)
#undef X
} // namespace gl
