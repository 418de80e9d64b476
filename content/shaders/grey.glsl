// Converts the image to greyscale.
//# "Hidden/Grey"
#include "screen"

uniform float _Strength = 1.0;

#ifdef FRAGMENT

void main() {
    vec3 colour = texture(_MainTex, at).rgb;
    pixel = vec4(mix(colour, vec3(dot(colour, vec3(0.3, 0.59, 0.11)) * 0.85), _Strength), 1.0);
}

#endif
