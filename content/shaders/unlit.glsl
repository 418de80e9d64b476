// Widgets, text, particles and other unlit objects: texture times colour.
#include "common"

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _TintColor = vec4(1);
uniform bool _GRAY;
uniform bool _Text;             // the texture only has the coverage of glyphs
uniform bool _SoftClip;
uniform vec4 _ClipRange0 = vec4(0, 0, 1, 1);        // centre, and 2 / size; both count from -1 to 1 across the screen
uniform vec4 _ClipArgs0 = vec4(1000, 1000, 0, 0);   // sharpness of the edge; z is 1 for a circle

#ifdef VERTEX

out vec2 fromUv;
out vec4 fromColor;
out vec2 inClip;
#ifdef FULL
out vec3 fromPosition;
out vec2 fromUv2;
#endif

void main() {
    fromColor = color * _Color * _TintColor;
    vec2 at = uv;
#ifdef FULL
    if (isParticle())
        placeParticle(at, fromColor);
    else
        place();
    fromPosition = worldPosition;
    fromUv2 = uv2;
    at = at * _Tiling.xy + _Scrolls.zw + fract(_Scrolls.xy * clock.x);
#else
    place();
#endif
    fromUv = at * _MainTex_ST.xy + _MainTex_ST.zw;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
#ifdef FULL
    pullNearer();
#endif
    inClip = (gl_Position.xy / gl_Position.w - _ClipRange0.xy) * _ClipRange0.zw;
}

#else

in vec2 fromUv;
in vec4 fromColor;
in vec2 inClip;
#ifdef FULL
in vec3 fromPosition;
in vec2 fromUv2;
#endif
out vec4 pixel;

void main() {
    vec4 paint = texture(_MainTex, fromUv);
#ifdef FULL
    paint = change(paint, fromUv, fromUv2);
#endif
    pixel = _Text ? vec4(fromColor.rgb, fromColor.a * paint.a) : paint * fromColor;
    if (_GRAY)
        pixel.rgb = vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11)));
    if (_SoftClip) {
        // Distance to the centre of a rectangular region, or of the circle in it.
        vec2 rim = _ClipArgs0.z > 0.5 ? vec2(length(inClip), 0.0) : abs(inClip);
        vec2 inside = clamp((1.0 - rim) * min(_ClipArgs0.xy, vec2(1000000.0)), 0.0, 1.0);
        pixel.a *= inside.x * inside.y;
    }
#ifdef FULL
    if (_InWorld)
        pixel.a *= 1.0 - fog(distance(eye.xyz, fromPosition));
#endif
}

#endif
