// Sprites and texts: the texture times the colour of the vertices.
#draw blend alpha
#draw depth read
#draw cull off
#draw queue 3000
uniform sampler2D _MainTex;

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
uniform mat4 uViewProjection, uWorld;
out vec2 vCoordinate;
out vec4 vColour;
void main() {
    vCoordinate = coordinate;
    vColour = colour;
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
}
#endif

#ifdef FRAGMENT
in vec2 vCoordinate;
in vec4 vColour;
out vec4 result;
void main() { result = texture(_MainTex, vCoordinate) * vColour; }
#endif
