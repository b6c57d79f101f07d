// From light to the colours of a display: a soft shoulder, some contrast, slightly darker corners.
#ifdef FRAGMENT
uniform vec4 uPicture; // x and y of the viewport in pixels, its width and height

vec3 Tone(vec3 light) {
    light *= 1.55;
    light = light * (1.0 + light / 6.0) / (1.0 + light);
    vec3 colour = pow(clamp(light, 0.0, 1.0), vec3(1.0 / 2.2));
    colour = mix(colour, colour * colour * (3.0 - 2.0 * colour), 0.55);
    vec2 fromCentre = (gl_FragCoord.xy - uPicture.xy) / uPicture.zw - 0.5;
    return colour * (1.0 - 0.55 * dot(fromCentre, fromCentre));
}
#endif
