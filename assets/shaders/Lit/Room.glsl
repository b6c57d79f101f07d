// The walls, far away and out of focus: a picture all round, from a little below the horizon to high above it.
#draw cull off
#draw queue 2400
uniform sampler2D _MainTex;
uniform vec4 _Color; // = 1 1 1 1
#include "surface"
#include "farDark"

#ifdef FRAGMENT
void main() {
    vec3 shown = texture(_MainTex, vCoordinate).rgb * _Color.rgb;
    result = Shown(mix(farDark, shown * shown, smoothstep(0.0, 0.2, vCoordinate.y)));
}
#endif
