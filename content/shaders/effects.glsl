// What effects and the bars over heads need beyond plain pictures.
#include "common"

uniform bool _InWorld;                  // fades out in the fog; such things may be particles
uniform vec4 _Scrolls = vec4(0);        // speed and offset of the picture
uniform vec4 _Tiling = vec4(1);

uniform bool _DISSOLVE;
uniform sampler2D _DissolveTex;
uniform float _DisRange = 1;

uniform bool _Bars;                     // the second texture coordinates choose between picture (0, 1) and glyph (1, 0)
uniform sampler2D _FontTex;
uniform float _CutRange = 1;            // the part of a bar that is full, from its left end

uniform float _Alpha = 1;
uniform bool _Layered;
uniform sampler2D _SecondTex;

#ifdef VERTEX

// A particle stands in the rows of its instance: centre and size; stretch or turn; colour; kind and tile.
bool isParticle() {
    return texelFetch(instances, (firstInstance + gl_InstanceID) * 4 + 3).x < -1.5;
}

// Particles are hidden as if they stood this much nearer: the ground must not cut off the lower half of a flame.
float nearer = 0.0;

void placeParticle(inout vec2 at, inout vec4 tint) {
    int row = (firstInstance + gl_InstanceID) * 4;
    vec4 center = texelFetch(instances, row);
    vec4 turn = texelFetch(instances, row + 1);
    vec4 kind = texelFetch(instances, row + 3);
    tint *= texelFetch(instances, row + 2);
    vec2 corner = position.xy;
    if (kind.x < -2.5) {
        // Drawn out along its way, its flat side toward the eye.
        vec3 look = eye.w > 0.5 ? -forward.xyz : eye.xyz - center.xyz;
        vec3 side = cross(turn.xyz, look);
        side *= center.w / max(length(side), 0.0001);
        worldPosition = center.xyz + side * corner.x + turn.xyz * corner.y;
    } else {
        float c = cos(turn.w), s = sin(turn.w);
        corner = vec2(corner.x * c + corner.y * s, corner.y * c - corner.x * s) * center.w;
        vec3 right = vec3(view[0][0], view[1][0], view[2][0]);
        vec3 up = vec3(view[0][1], view[1][1], view[2][1]);
        if (kind.x < -1.8 && turn.x > 0.5) {
            // Lies flat on the ground, which is not: its bumps must not cut a ring in two.
            right = vec3(1.0, 0.0, 0.0);
            up = vec3(0.0, 0.0, 1.0);
            nearer = 0.2 + center.w * 0.07;
        } else
            nearer = center.w * 0.6;
        worldPosition = center.xyz + right * corner.x + up * corner.y;
    }
    at = (at + vec2(mod(kind.y, kind.z), kind.w - 1.0 - floor(kind.y / kind.z))) / kind.zw;
}

#else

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
