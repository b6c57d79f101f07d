// What never moves: the shade of cushions and pockets on the bed.
#draw depth off
#draw cull off
uniform sampler2D _MainTex;
#ifdef VERTEX
layout(location = 0) in vec3 position;
out vec2 vPlace;
void main() {
    vPlace = position.xz * 0.5 + 0.5;
    gl_Position = vec4(position.xz, 0.0, 1.0);
}
#endif
#ifdef FRAGMENT
in vec2 vPlace;
out vec4 result;
void main() { result = texture(_MainTex, vPlace); }
#endif
