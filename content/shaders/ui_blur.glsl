// The blurred scene behind a window. Passes: 0 and 1 blur horizontally and vertically, 2 fills the image with dark grey until the scene was
// captured, 3 copies the scene.
//# "Hidden/UI/GaussianBlur"
#include "screen"

uniform float _BlurScale = 1;

#ifdef FRAGMENT

void main() {
    if (pass == 2) {
        pixel = vec4(0.16, 0.18, 0.2, 1.0);
        return;
    }
    if (pass == 3) {
        pixel = vec4(texture(_MainTex, at).rgb, 1.0);
        return;
    }
    vec2 way = (pass == 0 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) * _MainTex_TexelSize.xy * (0.5 + _BlurScale);
    vec3 sum = vec3(0.0);
    float weights = 0.0;
    for (int i = -8; i <= 8; i++) {
        float weight = exp(-float(i * i) / 24.0);
        sum += texture(_MainTex, at + way * float(i)).rgb * weight;
        weights += weight;
    }
    pixel = vec4(sum / weights, 1.0);
}

#endif
