// The land of the career by night: moonlight on plain colours, windows that shine by themselves, and the dark
// that swallows what is far away. The first texture coordinate says how much a vertex shines.
uniform vec4 _Color; // = 1 1 1 1
uniform vec4 _Moon; // = 0.94 0.94 1.02 1
uniform vec4 _Night; // = 0.045 0.050 0.070 1
uniform float _Near; // = 10
uniform float _Far; // = 27

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec3 normal;
uniform mat4 uViewProjection, uWorld;
out vec3 vShown;
void main() {
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
    vec3 up = normalize(mat3(uWorld) * normal);
    float moon = max(dot(up, normalize(vec3(-0.45, 0.80, -0.40))), 0.0);
    vec3 paint = colour.rgb * mix(_Color.rgb, vec3(1.0), coordinate.x);
    vec3 shown = mix(paint * _Moon.rgb * (0.34 + 0.66 * moon), paint, coordinate.x);
    float away = smoothstep(_Near, _Far, gl_Position.w);
    vShown = mix(shown, _Night.rgb, away * (1.0 - 0.45 * coordinate.x));
}
#endif

#ifdef FRAGMENT
in vec3 vShown;
out vec4 result;
void main() { result = vec4(vShown, 1.0); }
#endif
