// The floor: boards in the pool of light round the shadow of the table, lost in the dark further out.
#draw queue 2300
uniform sampler2D _MainTex;
uniform vec4 _Color; // = 0.447 0.316 0.235 1
#include "surface"
#include "lamplight"
#include "farDark"

#ifdef FRAGMENT
void main() {
    float across = vPoint.z / 0.16, pixel = fwidth(across); // in boards
    float edge = 0.5 - abs(fract(across) - 0.5), tone = 0.75 + 0.5 * fract(floor(across) * 0.618);
    // A seam thinner than a pixel fades instead of breaking up.
    float seam = 0.7 * (1.0 - smoothstep(0.02, 0.02 + max(pixel, 0.02), edge)) * min(1.0, 0.06 / pixel);
    float planks = texture(_MainTex, vPoint.xz * vec2(0.35, 1.1)).r;
    vec3 paint = _Color.rgb * _Color.rgb * (0.35 + planks * planks * 2.2) * tone * (1.0 - seam);

    float away = length(max(abs(vPoint.xz) - bedSize.zw * 1.55, 0.0));
    vec3 light = paint * (0.015 + 0.55 * smoothstep(0.0, 0.8, away) * exp(-away * 0.75));
    result = Shown(mix(farDark, light, exp(-0.02 * dot(vPoint.xz, vPoint.xz))));
}
#endif
