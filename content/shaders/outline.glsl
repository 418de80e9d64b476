// Outlines. Passes: 0 shrinks the silhouettes, 1 and 2 blur them, 3 adds the part outside them to the image.
//# "Hidden/BlurOutline"
#include "screen"

uniform float _BlurScale = 1;
uniform vec4 _BlurFactor = vec4(0.33333, 0.1904762, 0.09523809, 0.04761904);
uniform sampler2D g_SolidSilhouette;
uniform sampler2D g_BlurSilhouette;

#ifdef FRAGMENT

void main() {
    if (pass == 0) {
        vec2 half_ = _MainTex_TexelSize.xy;
        pixel = (texture(_MainTex, at + half_) + texture(_MainTex, at - half_) +
            texture(_MainTex, at + vec2(half_.x, -half_.y)) + texture(_MainTex, at + vec2(-half_.x, half_.y))) * 0.25;
        return;
    }
    if (pass == 3) {
        vec4 solid = texture(g_SolidSilhouette, at);
        vec4 glow = texture(g_BlurSilhouette, at);
        float outside = clamp(glow.a * 2.2, 0.0, 1.0) * (1.0 - solid.a);
        pixel = vec4(mix(texture(_MainTex, at).rgb, glow.rgb / max(glow.a, 0.001), outside), 1.0);
        return;
    }
    vec2 way = (pass == 1 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) * _MainTex_TexelSize.xy * _BlurScale;
    vec4 sum = texture(_MainTex, at) * _BlurFactor.x;
    for (int i = 1; i < 4; i++)
        sum += (texture(_MainTex, at + way * float(i)) + texture(_MainTex, at - way * float(i))) * _BlurFactor[i];
    pixel = sum;
}

#endif
