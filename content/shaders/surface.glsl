// Characters, scenery and terrain: a warm key light, cool light from above and below, a soft rim, fog.
#include "common"

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _MainColor = vec4(1);
uniform float _Cutoff = 0.5;
uniform bool _ALPHATEST_ON;
uniform bool _SINGLE_RIM;
uniform vec4 _RimColor = vec4(0);
uniform float _RimPower = 0;

#ifdef VERTEX

out vec3 fromPosition;
out vec3 fromNormal;
out vec2 fromUv;
out vec4 fromColor;

void main() {
    place();
    fromPosition = worldPosition;
    fromNormal = worldNormal;
    fromUv = uv * _MainTex_ST.xy + _MainTex_ST.zw;
    fromColor = color;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in vec3 fromPosition;
in vec3 fromNormal;
in vec2 fromUv;
in vec4 fromColor;
out vec4 pixel;

void main() {
    vec4 paint = texture(_MainTex, fromUv) * fromColor * _Color * _MainColor;
    if (_ALPHATEST_ON && paint.a < _Cutoff)
        discard;
    vec3 n = normalize(gl_FrontFacing ? fromNormal : -fromNormal);
    vec3 v = toEye(fromPosition);
    float key = clamp(dot(n, keyDirection.xyz) * 0.6 + 0.4, 0.0, 1.0);
    vec3 light = mix(groundLight.rgb, skyLight.rgb, n.y * 0.5 + 0.5) + keyColor.rgb * key * key;
    float edge = 1.0 - clamp(dot(n, v), 0.0, 1.0);
    vec3 lit = paint.rgb * light + skyLight.rgb * (edge * edge * edge * 0.35 * (n.y * 0.5 + 0.5));
    if (_SINGLE_RIM)
        lit += _RimColor.rgb * pow(edge, max(_RimPower, 0.01) * 8.0);
    pixel = vec4(inFog(lit, fromPosition), paint.a);
}

#endif
