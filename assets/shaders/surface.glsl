// The vertex half of everything that stands in lamplight.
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
uniform vec3 uEye; // in the space of the lamps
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
#endif
