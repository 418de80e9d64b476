// Depth of field. Passes: 0 computes the blur, 2 blurs, 3 to 7 combine image, focus, glow and bloom, 8 shows the amount of blur.
//# "Hidden/DepthOfField"
#include "common"
#include "screen"

uniform vec4 _FocusParams = vec4(0, 0.8, 0, 0);         // depth of the focus from 0 to 1, aperture
uniform sampler2D _FocusTexture;
uniform sampler2D _BlurTexture;
uniform sampler2D _BloomTex;
uniform sampler2D _GlowTex;
uniform vec4 _Color = vec4(1);
uniform float _GlowIntensity = 1;

#ifdef FRAGMENT

uniform sampler2D sceneDepth;

// Amount of blur at a pixel. The image is sharp up to a tenth of the focal distance in front of the focus and behind it.
float softness() {
    float depth = texture(sceneDepth, at).r * 2.0 - 1.0;
    float way = depthLimits.x * depthLimits.y * 2.0 / (depthLimits.y + depthLimits.x - depth * (depthLimits.y - depthLimits.x));
    float focus = _FocusParams.x * (depthLimits.y - depthLimits.x);
    return clamp((abs(way - focus) / max(focus, 0.1) - 0.1) * _FocusParams.y, 0.0, 1.0);
}

void main() {
    vec3 color = texture(_MainTex, at).rgb;
    if (pass == 0)
        pixel = vec4(color, softness());
    else if (pass == 8)
        pixel = vec4(vec3(softness()), 1.0);
    else if (pass == 2) {
        vec4 sum = vec4(0.0);
        for (int i = 0; i < 12; i++) {
            float turn = float(i) * 2.4;
            vec4 near = texture(_MainTex, at + vec2(cos(turn), sin(turn)) * sqrt(float(i) + 0.5) * 1.3 * _MainTex_TexelSize.xy);
            sum += vec4(near.rgb, 1.0) * (0.1 + near.a);
        }
        pixel = vec4(sum.rgb / sum.a, 1.0);
    } else {
        if (pass == 3 || pass == 4 || pass == 7)
            color = mix(color, texture(_BlurTexture, at).rgb, texture(_FocusTexture, at).a);
        if (pass != 7)
            color += texture(_BloomTex, at).rgb;
        if (pass == 3 || pass == 5)
            color += texture(_GlowTex, at).rgb * _Color.rgb * _GlowIntensity * 0.25;
        pixel = vec4(color, 1.0);
    }
}

#endif
