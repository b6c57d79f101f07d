// Lines and spots on the cloth. The texture coordinate tells how far a point lies from the mark's middle, as a
// part of half its width; the edge is one pixel soft.
#draw blend alpha
#draw depth read
#draw queue 2100
uniform vec4 _Color; // = 0.72 0.78 0.72 0.5
#include "surface"
#include "lamplight"

#ifdef FRAGMENT
void main() {
    vec4 bed = BedLight(vPoint.xz);
    vec3 light = _Color.rgb * _Color.rgb * (LampsOn(vPoint, vec3(0, 1, 0), bed.rgb) + 0.05) * bed.a;
    vec2 steps = fwidth(vCoordinate);
    float away = length(vCoordinate), pixel = max(steps.x, steps.y);
    // A mark thinner than a pixel fades instead of breaking up.
    float soft = max(pixel, 0.25);
    float cover = (1.0 - smoothstep(1.0 - soft, 1.0 + soft, away)) * min(1.0, 1.5 / soft);
    result = Shown(light);
    result.a *= cover * _Color.a;
}
#endif
