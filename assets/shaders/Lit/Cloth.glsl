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
    vec3 light = LampsOn(vPoint, normal, bed.rgb) + 0.05;
    // The tops of the cushions are seen apart from the bed behind them.
    cloth *= 1.0 + 0.4 * (1.0 - vColour.r) * smoothstep(0.8, 1.0, normal.y);
    // The nap catches light at a flat angle.
    vec3 nap = 1.2 * pow(1.0 - max(dot(normal, view), 0.0), 3.0) * LampsOn(vPoint, vec3(0, 1, 0), bed.rgb);
    result = Shown(cloth * (light + nap) * open);
}
#endif
