// The floor: planks in the pool of light round the shadow of the table, lost in the dark further out.
uniform sampler2D _MainTex;
uniform vec4 _Color; // = 0.447 0.316 0.235 1
uniform vec4 _Dark; // = 0.020 0.012 0.010 1
#include "surface"
#include "lamplight"

#ifdef FRAGMENT
void main() {
    vec2 beyond = abs(vPoint.xz) - bedSize.zw * 1.55;
    float away = length(max(beyond, 0.0));
    vec3 planks = texture(_MainTex, vPoint.xz * vec2(0.35, 1.1)).rgb;
    vec3 paint = _Color.rgb * _Color.rgb * (0.35 + planks.r * planks.r * 2.2);
    vec3 light = paint * (0.015 + 0.16 * smoothstep(0.0, 0.8, away) * exp(-away * 0.9));
    result = Shown(mix(_Dark.rgb, light, exp(-0.02 * dot(vPoint.xz, vPoint.xz))));
}
#endif
