// A ring of light on the cloth, as sharp as the screen, with a soft glow on both sides. The texture coordinate
// tells how far a point lies from the middle, as a part of half the size.
uniform vec4 _Color; // = 1 1 1 1
uniform float _Alpha; // = 1
uniform float _Radius; // = 0.8
uniform float _Width; // = 0.03
uniform float _Glow; // = 0

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
uniform mat4 uViewProjection, uWorld;
out vec2 vCoordinate;
void main() {
    vCoordinate = coordinate;
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
}
#endif

#ifdef FRAGMENT
in vec2 vCoordinate;
out vec4 result;
void main() {
    float middle = length(vCoordinate), away = abs(middle - _Radius);
    float pixel = max(fwidth(middle), 0.004);
    float line = _Width > 0.0 ? 1.0 - smoothstep(_Width - pixel, _Width + pixel, away) : 0.0;
    float reach = middle > _Radius ? 1.0 - _Radius : _Radius;
    float glow = max(0.0, 1.0 - away / reach);
    result = vec4(_Color.rgb, _Color.a * _Alpha * max(line, _Glow * glow * glow));
}
#endif
