// Woven cloth. The vertices' colour holds what the room's light loses in corners (alpha) and how far the
// surface is the bed itself, which takes its light from the light map (red).
#draw cull off
uniform sampler2D _MainTex; // red: threads, green: wear
uniform vec4 _Color; // = 0.07 0.307 0.214 1
#include "surface"
#include "lamplight"

#ifdef FRAGMENT
void main() {
    vec3 view = View(), normal = Normal(view);
    float threads = texture(_MainTex, vPoint.xz * 9.0 + vPoint.y * 7.0).r;
    float wear = texture(_MainTex, vPoint.zx * vec2(1.7, 2.3)).g;
    vec3 cloth = _Color.rgb * _Color.rgb * (0.80 + 0.40 * threads) * (0.93 + 0.14 * wear);

    vec4 bed = vColour.r > 0.5 ? BedLight(vPoint.xz) : vec4(1.0);
    float open = bed.a * vColour.a;
    vec2 lamplight = LampsOnBoth(vPoint, normal, bed.rgb);
    // The tops of the cushions turn away from their noses down to the wood.
    vec2 beyond = abs(vPoint.xz) - bedSize.zw;
    float rounded = mix(1.5, 0.55, smoothstep(0.0, 0.05, max(beyond.x, beyond.y)));
    cloth *= mix(1.0, rounded, (1.0 - vColour.r) * smoothstep(0.8, 1.0, normal.y));
    // The nap catches light at a flat angle.
    float flatness = 1.0 - max(dot(normal, view), 0.0), nap = 1.2 * flatness * flatness * flatness;
    vec3 light = lampColour.rgb * (lamplight.x + nap * lamplight.y) + 0.05;
    result = Shown(cloth * light * open);
}
#endif
