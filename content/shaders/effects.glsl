// Additional features for effects, and the bars of nameplates.
#include "particles"

uniform bool _DISSOLVE;
uniform sampler2D _DissolveTex;
uniform float _DisRange = 1;

uniform bool _Bars;                     // the second texture coordinates select picture (0, 1) or glyph (1, 0)
uniform sampler2D _FontTex;
uniform float _CutRange = 1;            // the full part of a bar, from its left end

uniform bool _Layered;
uniform sampler2D _SecondTex;

#ifdef FRAGMENT

vec4 change(vec4 paint, vec2 uv, vec2 uv2) {
    if (_Bars)
        paint = paint * uv2.y + vec4(1.0, 1.0, 1.0, texture(_FontTex, uv).a) * uv2.x;
    if (_Layered)
        paint *= texture(_SecondTex, uv);
    if (_DISSOLVE)
        paint.a *= smoothstep(0.0, 0.15, _DisRange * 1.15 - cloud(_DissolveTex, uv));
    if (uv.x > _CutRange && _CutRange < 1.0)
        paint.a = 0.0;
    paint.a *= _Alpha;
    return paint;
}

#endif
