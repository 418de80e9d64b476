// Glow around a backlit object. Passes: 0 and 1 blur a mask, wider with each step, 2 adds it to the image.
//# "Hidden/BackLightGlow"
#include "screen"

uniform float _GlowStep = 1;
uniform sampler2D _GlowTex;
uniform vec4 _Color = vec4(1);

#ifdef FRAGMENT

void main() {
    if (pass == 2) {
        pixel = vec4(texture(_MainTex, at).rgb + texture(_GlowTex, at).rgb * _Color.rgb, 1.0);
        return;
    }
    vec2 way = (pass == 0 ? vec2(1.0, 0.0) : vec2(0.0, 1.0)) * _MainTex_TexelSize.xy * _GlowStep * 1.5;
    vec4 sum = texture(_MainTex, at) * 0.25;
    for (int i = 1; i < 4; i++)
        sum += (texture(_MainTex, at + way * float(i)) + texture(_MainTex, at - way * float(i))) * (0.2 - 0.0375 * float(i));
    pixel = sum;
}

#endif
