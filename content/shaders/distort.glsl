// Distortion by hot air and shock waves: shows the scene behind, shifted by a texture.
//# "Artist/Effect/Distort-Noise" queue=3000 blend=alpha _ZWrite=0 _TwoSided
#include "common"

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _TintColor = vec4(1);
uniform vec4 _Scrolls = vec4(0);
uniform sampler2D _GrabTexture;
uniform bool _DISABLE_GRAB;             // at low quality there is no copy of the scene behind

#ifdef VERTEX

out vec2 fromUv;
out vec4 fromColor;

void main() {
    place();
    fromUv = uv * _MainTex_ST.xy + _MainTex_ST.zw + _Scrolls.zw + fract(_Scrolls.xy * clock.x);
    fromColor = color * _TintColor;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in vec2 fromUv;
in vec4 fromColor;
out vec4 pixel;

void main() {
    vec4 push = texture(_MainTex, fromUv);
    float strength = _DISABLE_GRAB ? 0.0 : push.a * fromColor.a;
    vec2 at = gl_FragCoord.xy / clock.zw + (push.rg - 0.5) * 0.06 * strength;
    pixel = vec4(texture(_GrabTexture, at).rgb, min(strength * 4.0, 1.0));
}

#endif
