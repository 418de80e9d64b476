// Fast bloom for low quality. Passes: 1 keeps the bright parts at a smaller size, 2 to 5 blur horizontally and vertically.
//# "Hidden/FastBloom"
#include "screen"

uniform vec4 _Parameter = vec4(1, 0, 0.25, 0.75);       // step, unused, threshold, intensity

#ifdef FRAGMENT

void main() {
    if (pass == 1) {
        vec2 half_ = _MainTex_TexelSize.xy;
        vec3 color = (texture(_MainTex, at + half_).rgb + texture(_MainTex, at - half_).rgb +
            texture(_MainTex, at + vec2(half_.x, -half_.y)).rgb + texture(_MainTex, at + vec2(-half_.x, half_.y)).rgb) * 0.25;
        pixel = vec4(max(color - _Parameter.z, 0.0) * _Parameter.w, 1.0);
        return;
    }
    vec2 way = (pass == 2 || pass == 4 ? vec2(0.0, 1.0) : vec2(1.0, 0.0)) * _MainTex_TexelSize.xy * _Parameter.x;
    vec3 sum = texture(_MainTex, at).rgb * 0.324;
    sum += (texture(_MainTex, at + way).rgb + texture(_MainTex, at - way).rgb) * 0.232;
    sum += (texture(_MainTex, at + way * 2.0).rgb + texture(_MainTex, at - way * 2.0).rgb) * 0.0855;
    sum += (texture(_MainTex, at + way * 3.0).rgb + texture(_MainTex, at - way * 3.0).rgb) * 0.0205;
    pixel = vec4(sum, 1.0);
}

#endif
