// The shadows of a rod, thinner at its first end, on the bed.
#draw blend multiply
#draw depth off
#draw cull off
uniform vec4 _From; // the first end and the radius there
uniform vec4 _To;
uniform float _Strength; // = 1
#include "lamplight"
#ifdef VERTEX
layout(location = 0) in vec3 position;
uniform vec2 uBedHalf;
out vec3 vPoint;
void main() {
    vPoint = vec3(position.x * uBedHalf.x, 0.0, position.z * uBedHalf.y);
    gl_Position = vec4(position.xz, 0.0, 1.0);
}
#endif
#ifdef FRAGMENT
in vec3 vPoint;
out vec4 result;

// How near the way to the lamp passes by the rod, against how wide the lamp looks from there.
float LampPastRod(vec3 lamp) {
    vec3 up = lamp - vPoint, rod = _To.xyz - _From.xyz, between = vPoint - _From.xyz;
    float uu = dot(up, up), ur = dot(up, rod), rr = dot(rod, rod), ub = dot(up, between), rb = dot(rod, between);
    float onRod = clamp((uu * rb - ur * ub) / (uu * rr - ur * ur), 0.0, 1.0);
    float onWay = clamp((ur * onRod - ub) / uu, 0.0, 1.0);
    float gap = length(between + up * onWay - rod * onRod);
    float radius = mix(_From.w, _To.w, onRod), soft = lampRadius * onWay + 0.0008;
    float hidden = min(1.0, radius / soft) * (1.0 - smoothstep(max(0.0, radius - soft), radius + soft, gap));
    return 1.0 - hidden * _Strength * step(0.0005, onWay);
}

void main() { result = vec4(LampPastRod(lamps[0].xyz), LampPastRod(lamps[1].xyz), LampPastRod(lamps[2].xyz), 1.0); }
#endif
