// What widgets have in common: their own texture beside the page of letters, and the window of their panel.
uniform sampler2D _MainTex;
uniform sampler2D _GlyphTex;
uniform vec4 _PanelWindow; // = 0 0 1000000 1000000
uniform vec2 _PanelSharpness; // = 1000000 1000000

#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 coordinate;
layout(location = 2) in vec4 colour;
uniform mat4 uViewProjection, uWorld;
out vec2 vCoordinate;
out vec4 vColour;
out vec2 vInWindow;
void main() {
    vCoordinate = coordinate;
    vColour = colour;
    vInWindow = (position.xy - _PanelWindow.xy) / _PanelWindow.zw;
    gl_Position = uViewProjection * (uWorld * vec4(position, 1.0));
}
#endif

#ifdef FRAGMENT
in vec2 vCoordinate;
in vec4 vColour;
in vec2 vInWindow;
out vec4 result;

// Letters have their coordinates moved 16 to the right. They are white, multiplied by their alpha.
bool IsLetter() { return vCoordinate.x > 15.5; }
float Letter() { return texture(_GlyphTex, vCoordinate - vec2(16.0, 0.0)).a; }

// 1 inside the panel's window, falling to 0 at its edges.
float Window() {
    vec2 inside = clamp((1.0 - abs(vInWindow)) * _PanelSharpness, 0.0, 1.0);
    return inside.x * inside.y;
}
#endif
