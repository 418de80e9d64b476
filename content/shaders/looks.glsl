// Features that only few materials need: rims, reflections, dissolving, portraits and clipping. In a file of their own, because each costs
// time for every pixel.
#include "common"

uniform bool _ALPHATEST_ON;
uniform float _Cutoff = 0.5;

// Rim light for hits, buffs and the selected target.
uniform bool _SINGLE_RIM;
uniform bool _DUAL_RIM;
uniform vec4 _RimColor = vec4(0);
uniform float _RimPower = 0;
uniform vec4 _InnerColor = vec4(0);
uniform float _InnerStrength = 0;

// Polished equipment: reflects a bright sky above a dark horizon, with a highlight that moves over it.
uniform bool _REF_SPEC;
uniform bool _REF_SPEC1;
uniform bool _OB_SPEC;
uniform float _ReflectStrength = 0.5;
uniform vec4 _ReflectColor = vec4(1);
uniform vec4 _SpecCol1 = vec4(1);
uniform float _SpecPow = 8;
uniform float _SpecIntensity = 1;
uniform float _OBSpecPow = 8;
uniform float _TimeScale1 = 0.5;
uniform float _TimeAnimation1 = 0.5;
uniform sampler2D _Cube;                // panorama for the reflection, with the ground at its lower edge; replaces sky and horizon
uniform sampler2D _ViewDirTex1;         // texture for the moving highlight, in view space; _ViewTex1 is the same for _OB_SPEC
uniform sampler2D _ViewTex1;
uniform mat4 _RotateMatrix;             // rotates the panorama
uniform mat4 _Wolrd2HV;                 // from world space to the camera's right, up and forward

uniform bool _DISSOLVED;
uniform sampler2D _DisTex;
uniform float _DisRange = 1;            // from 0 (invisible) to 1 (complete)
uniform float _EdgeRange = 0.1;
uniform vec4 _EdgeColor = vec4(1);

uniform bool _GrayScale;
uniform bool _FAKE_LIGHT;               // light from slightly above the camera, for portraits
uniform bool _NO_LIGHT;

uniform bool _SoftClip;
uniform vec4 _ClipRange0 = vec4(0, 0, 1, 1);
uniform vec4 _ClipArgs0 = vec4(1000);

#ifdef FRAGMENT

// Glow at the edge of a dissolving object. Discards the dissolved part.
vec3 dissolve(vec2 uv) {
    if (!_DISSOLVED)
        return vec3(0.0);
    float left = _DisRange * (1.0 + _EdgeRange) - cloud(_DisTex, uv * 2.0);
    if (left < 0.0)
        discard;
    return _EdgeColor.rgb * (1.0 - smoothstep(0.0, max(_EdgeRange, 0.001), left)) * step(_DisRange, 0.999);
}

vec3 surroundings(vec3 way) {
    if (textureSize(_Cube, 0).x == 1)
        return mix(groundLight.rgb * 0.6, vec3(1.0, 0.98, 0.92), smoothstep(-0.1, 0.9, way.y));
    way = mat3(_RotateMatrix) * way;
    return textureLod(_Cube, vec2(atan(way.x, way.z), asin(clamp(way.y, -1.0, 1.0)) * 2.0) / 6.2831853 + 0.5, 0.0).rgb;
}

// The highlight that moves over polished equipment.
vec3 sweep(sampler2D light, vec3 mirrored, vec3 n, vec2 uv, float speed, float power) {
    float wander = clock.x * speed * 0.3;
    if (textureSize(light, 0).x > 1)
        return pow(texture(light, (mat3(_Wolrd2HV) * n).xy * 0.5 + 0.5 + vec2(0.0, fract(wander))).rgb, vec3(max(power * 0.125, 0.25)));
    return vec3(pow(abs(fract(mirrored.y * 0.5 + uv.x * 0.3 - wander) - 0.5) * 2.0, max(power, 1.0)));
}

vec3 polish(vec3 lit, vec3 n, vec3 v, vec2 uv) {
    if (!_REF_SPEC && !_REF_SPEC1 && !_OB_SPEC)
        return lit;
    vec3 mirrored = reflect(-v, n);
    vec3 around = surroundings(mirrored);
    if (_OB_SPEC)
        return lit + _ReflectColor.rgb * around * 0.4 + _SpecCol1.rgb * sweep(_ViewTex1, mirrored, n, uv, _TimeAnimation1, _OBSpecPow);
    lit = mix(lit, lit * around * 2.0, clamp(_ReflectStrength, 0.0, 1.0));
    return _REF_SPEC1 ? lit + sweep(_ViewDirTex1, mirrored, n, uv, _TimeScale1, _SpecPow) * _SpecIntensity : lit;
}

vec3 rim(vec3 lit, float edge) {
    if (_SINGLE_RIM || _DUAL_RIM)
        lit += _RimColor.rgb * pow(edge, max(_RimPower, 0.01) * 8.0);
    return _DUAL_RIM ? lit + _InnerColor.rgb * ((1.0 - edge) * _InnerStrength) : lit;
}

float clip(vec4 place) {
    if (!_SoftClip)
        return 1.0;
    vec2 at = place.xy / clock.zw * 2.0 - 1.0;
    vec2 inside = clamp((1.0 - abs((at - _ClipRange0.xy) * _ClipRange0.zw)) * min(_ClipArgs0.xy, vec2(1000000.0)), 0.0, 1.0);
    return inside.x * inside.y;
}

#endif
