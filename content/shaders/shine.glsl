// The usual effect shader: texture times colour, faded by fog. It is kept short, because fights have many overlapping effects.
#include "particles"

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _TintColor = vec4(1);

#ifdef VERTEX

out vec2 fromUv;
out vec4 fromColor;
out vec3 fromPosition;

void main() {
    fromColor = color * _Color * _TintColor;
    fromColor.a *= _Alpha;
    vec2 at = uv;
    if (isParticle())
        placeParticle(at, fromColor);
    else
        place();
    fromPosition = worldPosition;
#if DETAIL < 300
    if (_InWorld)
        fromColor.a *= 1.0 - fog(distance(eye.xyz, worldPosition));
#endif
    fromUv = (at * _Tiling.xy + _Scrolls.zw + fract(_Scrolls.xy * clock.x)) * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
    pullNearer();
}

#else

in vec2 fromUv;
in vec4 fromColor;
in vec3 fromPosition;
out vec4 pixel;

void main() {
    pixel = texture(_MainTex, fromUv) * fromColor;
#if DETAIL >= 300
    if (_InWorld)
        pixel.a *= 1.0 - fog(distance(eye.xyz, fromPosition));
#endif
}

#endif
