// Sprites and texts: the texture times the colour of the vertices.
#draw blend alpha
#draw depth read
#draw cull off
#draw queue 3000
#include "panel"

#ifdef FRAGMENT
void main() {
    result = vColour * (IsLetter() ? vec4(1.0, 1.0, 1.0, Letter()) : texture(_MainTex, vCoordinate));
    result.a *= Window();
}
#endif
