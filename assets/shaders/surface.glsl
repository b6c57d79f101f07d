// What everything in lamplight has in common: where a point lies, and how its light reaches the display.
uniform float _Desat; // = 0
uniform float _Alpha; // = 1
// The window of the interface panel that a thing is shown in; all zero without one.
uniform vec4 _PanelSizeFactor; // = 0 0 0 0
uniform vec4 _PanelOffsetAndSharpness; // = 0 0 1 1
uniform mat4 uLit; // from the mesh to the space of the lamps

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec3 normal;
uniform mat4 uViewProjection, uWorld;
out vec3 vPoint, vNormal, vLocal;
out vec2 vCoordinate;
out vec4 vColour;
void main() {
    vec4 lit = uLit * vec4(position, 1.0);
    vPoint = lit.xyz;
    vNormal = mat3(uLit) * normal;
    vLocal = position;
    vCoordinate = coordinate;
    vColour = colour;
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
}
#endif

#ifdef FRAGMENT
uniform vec3 uEye;     // in the space of the lamps
uniform vec4 uPicture; // the viewport in pixels: corner and size
uniform vec4 uFog;     // its colour, and how dense it is
uniform float uGrey;   // of the whole picture
in vec3 vPoint, vNormal, vLocal;
in vec2 vCoordinate;
in vec4 vColour;
out vec4 result;

vec3 View() { return normalize(uEye - vPoint); }

// At the rim of round things the smoothed normal may already look away; it is bent back into view, or single
// pixels there flash.
vec3 Normal(vec3 view) {
    vec3 normal = normalize(vNormal);
    return normalize(normal + view * max(0.0, 0.03 - dot(normal, view)));
}

// From light to the colours of a display: a soft shoulder, some contrast, slightly darker corners.
vec3 Tone(vec3 light, vec2 fromCentre) {
    light *= 1.55;
    light = light * (1.0 + light / 6.0) / (1.0 + light);
    vec3 colour = pow(clamp(light, 0.0, 1.0), vec3(1.0 / 2.2));
    colour = mix(colour, colour * colour * (3.0 - 2.0 * colour), 0.55);
    return colour * (1.0 - 0.55 * dot(fromCentre, fromCentre));
}

float InPanel(vec2 place) {
    if (_PanelSizeFactor.x == 0.0) return 1.0;
    vec2 inside = 1.0 - abs((place - _PanelOffsetAndSharpness.xy) * _PanelSizeFactor.xy - 1.0);
    vec2 fade = clamp(inside * _PanelOffsetAndSharpness.zw, 0.0, 1.0);
    return fade.x * fade.y;
}

vec4 Shown(vec3 light) {
    vec3 way = vPoint - uEye;
    light = mix(uFog.rgb, light, exp(-dot(way, way) * uFog.a * uFog.a));
    vec2 place = (gl_FragCoord.xy - uPicture.xy) / uPicture.zw;
    vec3 colour = Tone(light, place - 0.5);
    float grey = dot(colour, vec3(0.30, 0.59, 0.11));
    colour = mix(colour, vec3(grey), uGrey);
    // Balls that may not be hit are dimmer, and keep their colours: the next shot is planned by them.
    colour *= 1.0 - 0.28 * _Desat;
    return vec4(colour, _Alpha * InPanel(place));
}
#endif
