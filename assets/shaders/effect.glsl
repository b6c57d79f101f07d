// Things that only shine: markers, particles, trails.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color; // = 1 1 1 1
uniform float _Alpha; // = 1

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
uniform mat4 uViewProjection, uWorld;
out vec2 vCoordinate;
out vec4 vColour;
void main() {
    vCoordinate = coordinate * _MainTex_ST.xy + _MainTex_ST.zw;
    vColour = colour * _Color * vec4(1.0, 1.0, 1.0, _Alpha);
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
}
#endif

#ifdef FRAGMENT
in vec2 vCoordinate;
in vec4 vColour;
out vec4 result;
void main() { result = texture(_MainTex, vCoordinate) * vColour; }
#endif
