// Sprites and texts whose colours are already multiplied by their alpha, in the texture and in the vertices.
#draw blend premultiplied
#draw depth read
#draw cull off
#draw queue 3000
#include "panel"

#ifdef FRAGMENT
void main() { result = vColour * (IsLetter() ? vec4(Letter()) : texture(_MainTex, vCoordinate)) * Window(); }
#endif
