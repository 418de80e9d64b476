// Bloom. Passes: 0 keeps the bright parts at half size, 1 halves, 2 doubles and adds _BloomTex, 3 adds the result to the image.
//# "Hidden/KyBloom"
#include "screen"

uniform float _SampleScale = 1;
uniform vec4 _BloomParams = vec4(0.8, 1.8, 0.4, 0);     // threshold (linear), intensity, reduction of the wide glow
uniform sampler2D _BloomTex;

#ifdef FRAGMENT

vec3 around(vec2 reach) {
    vec2 way = _MainTex_TexelSize.xy * reach;
    return (texture(_MainTex, at + way).rgb + texture(_MainTex, at - way).rgb +
        texture(_MainTex, at + vec2(way.x, -way.y)).rgb + texture(_MainTex, at + vec2(-way.x, way.y)).rgb) * 0.25;
}

void main() {
    vec3 color;
    if (pass == 0) {
        color = around(vec2(1.0));
        float bright = max(color.r, max(color.g, color.b));
        float threshold = pow(max(_BloomParams.x, 0.0), 1.0 / 2.2);
        color *= smoothstep(threshold, min(threshold + 0.25, 1.2), bright);
    } else if (pass == 1)
        color = around(vec2(1.0));
    else if (pass == 2)
        color = around(vec2(0.5 * _SampleScale)) * (1.0 - _BloomParams.z * 0.5) + texture(_BloomTex, at).rgb;
    else {
        vec3 glow = texture(_BloomTex, at).rgb * _BloomParams.y * 0.7;
        vec3 image = texture(_MainTex, at).rgb;
        color = image + glow * (1.0 - image * 0.6);
    }
    pixel = vec4(color, 1.0);
}

#endif
