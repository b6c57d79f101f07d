// Wood, leather, metal and whatever else has one colour or picture. The vertices' colour multiplies it; its
// alpha is how much of the room's light gets there.
uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST;
uniform vec4 _Color; // = 1 1 1 1
uniform float _Gloss; // = 1
uniform float _Blur; // = 0.02
uniform float _Metal; // = 0
#include "surface"
#include "lamplight"

#ifdef FRAGMENT
void main() {
    vec3 view = View(), normal = Normal(view), way = reflect(-view, normal);
    vec3 shown = texture(_MainTex, vCoordinate * _MainTex_ST.xy + _MainTex_ST.zw).rgb * _Color.rgb * vColour.rgb;
    vec3 paint = shown * shown;
    vec3 light = LampsOn(vPoint, normal, vec3(1.0)) + 0.05 + bedColour.rgb * max(-normal.y, 0.0);
    float blur = _Blur + length(fwidth(normal)) * 1.3; // as soft as a pixel, or edges crawl
    vec3 mirrored = Mirrored(vPoint, way, blur) * _Gloss;
    vec3 strength = mix(vec3(Fresnel(dot(normal, view))), paint, _Metal);
    result = Shown((paint * light * (1.0 - _Metal) + mirrored * strength) * vColour.a);
}
#endif
