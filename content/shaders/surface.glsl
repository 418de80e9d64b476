// Characters, scenery and terrain: warm main light with soft shadows, cool ambient light, soft rim light and fog.
#include "common"

uniform sampler2D _MainTex;
uniform vec4 _MainTex_ST = vec4(1, 1, 0, 0);
uniform vec4 _Color = vec4(1);
uniform vec4 _MainColor = vec4(1);
uniform float _LightAtten = 1;

// Plants move in the wind, and around characters walking through them. _Offset has phase and strength.
uniform bool _Sways;
uniform vec4 _WindDirection = vec4(0.7, 0, 0.7, 0);
uniform float _WindForce = 1;
uniform float _Softness = 1;    // how far the plant bends
uniform float _Gusts;
uniform vec4 _Offset = vec4(0);

// A point light that follows the hero and replaces the sun: colour and falloff, and position.
uniform bool _POINT_LIGHT;
uniform vec4 _PointParams = vec4(1, 1, 1, 0.15);
uniform vec4 _PointLightPos = vec4(0);

// Sunlight after the shadows of moving clouds. In forests it is the pattern of light below the trees.
float sunThrough(vec3 from) {
    vec2 at = (from.xz - keyDirection.xz * (from.y / keyDirection.y) + vec2(0.8, 0.45) * (clock.x * clouds.z)) * (3.1416 * clouds.y);
    float cover = sin(at.x + 1.3 * sin(at.y * 0.8)) + sin(at.y * 1.1 + 1.6 * sin(at.x * 0.7 + 2.0));
    return 1.0 - clouds.x * smoothstep(-0.1, 0.9, cover);
}

// Direction and colour of the main light.
void findLight(vec3 from, out vec3 toLight, out vec3 tint) {
    toLight = keyDirection.xyz;
    tint = keyColor.rgb;
    if (clouds.x > 0.0)
        tint *= sunThrough(from);
    if (_POINT_LIGHT && keyColor.a > 0.0) {     // models in panels have their own light
        vec3 way = _PointLightPos.xyz - from;
        toLight = normalize(way);
        tint = _PointParams.rgb / (1.0 + max(dot(way, way) - 4.0, 0.0) * _PointParams.w);
    }
}

// At low quality, light is computed for each vertex and interpolated.
#if DETAIL < 300 && !defined(FULL)
#define AT_CORNERS
#endif

// Light at a surface: main light before shadows, ambient light and rim light.
void lightAt(vec3 n, vec3 v, vec3 toLight, vec3 keyTint, out vec3 key, out vec3 around, out vec3 rim) {
    float shine = clamp(dot(n, toLight) * 0.6 + 0.4, 0.0, 1.0);
    float edge = 1.0 - clamp(dot(n, v), 0.0, 1.0);
    float up = n.y * 0.5 + 0.5;
    key = keyTint * (shine * shine);
    around = mix(groundLight.rgb, skyLight.rgb, up);
#ifdef BONES
    // Additional light from the camera for characters, so that their faces are visible in the shade.
    vec3 seen = (skyLight.rgb + groundLight.rgb) * (0.45 * clamp(dot(n, v), 0.0, 1.0));
    around += seen;
    key -= seen * (shine * shine);
#endif
    rim = skyLight.rgb * (edge * edge * edge * 0.35 * up);
}

#ifdef VERTEX

#ifdef AT_CORNERS
out vec4 inShade;               // factor for the texture in shadow, and the alpha
out vec3 inSun;                 // additional factor where the main light arrives
out vec3 veil;                  // rim light and fog, added to both
#else
out vec3 fromPosition;
out vec3 fromNormal;
out vec4 fromColor;
#endif
#ifdef FULL
out vec2 lightUv;
#endif
out vec3 lightPlace;
out vec2 fromUv;

void main() {
    place();
    lightPlace = inLight();         // before the movement, so that the shadows on plants stay still
    if (_Sways) {
        float height = max(position.y, 0.0) * color.a;      // each blade in the mesh has its own root
        float gust = sin(clock.x * 1.3 + dot(worldPosition.xz, vec2(0.21, 0.17))) + 0.4 * sin(clock.x * 3.1 + worldPosition.x);
        if (_Gusts > 0.0)
            gust += _Gusts * max(0.0, sin(clock.x * 0.9 - dot(worldPosition.xz, _WindDirection.xz) * 0.16));
        worldPosition.xz += _WindDirection.xz * (_WindForce * _Softness * gust * height * 0.012);
        worldPosition.x += sin(_Offset.x) * _Offset.y * height * 0.3;
    }
    vec4 paint = vec4(color.rgb, _Sways ? 1.0 : color.a) * _Color * _MainColor;
#ifdef AT_CORNERS
    vec4 sight = toEye(worldPosition);
    vec3 toLight, keyTint, key, around, rim;
    findLight(worldPosition, toLight, keyTint);
    lightAt(normalize(worldNormal), sight.xyz, toLight, keyTint, key, around, rim);
    float clear = 1.0 - fog(sight.w);
    float dark = shadowAt(lightPlace);
    vec3 lit = paint.rgb * (_LightAtten * clear);
    inShade = vec4(lit * (around + key * (1.0 - dark)), paint.a);
    inSun = lit * key * dark;
    veil = mix(fogColor.rgb, rim, clear);
#else
    fromPosition = worldPosition;
    fromNormal = worldNormal;
    fromColor = paint;
#endif
    fromUv = uv * _MainTex_ST.xy + _MainTex_ST.zw;
#ifdef FULL
    lightUv = uv2 * _LightMap_ST.xy + _LightMap_ST.zw;
#endif
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

#ifdef AT_CORNERS
in vec4 inShade;
in vec3 inSun;
in vec3 veil;
#else
in vec3 fromPosition;
in vec3 fromNormal;
in vec4 fromColor;
#endif
#ifdef FULL
in vec2 lightUv;
#endif
in vec3 lightPlace;
in vec2 fromUv;
out vec4 pixel;

void main() {
#ifdef AT_CORNERS
    vec4 paint = texture(_MainTex, fromUv) * vec4(inShade.rgb + inSun * seenByLight(lightPlace), inShade.a);
#else
    vec4 paint = texture(_MainTex, fromUv) * fromColor;
#endif
    if (isOpen())
        discard;
#ifdef FULL
    if (_ALPHATEST_ON && paint.a < _Cutoff)
        discard;
#endif
#ifdef AT_CORNERS
    pixel = vec4(paint.rgb + veil, paint.a);
#else
    vec3 n = normalize(gl_FrontFacing ? fromNormal : -fromNormal);
    vec4 sight = toEye(fromPosition);
    vec3 v = sight.xyz;
    vec3 toLight, keyTint;
    findLight(fromPosition, toLight, keyTint);
#ifdef FULL
    vec3 glow = dissolve(fromUv);
    if (_FAKE_LIGHT) {
        toLight = normalize(v + vec3(0.0, 0.6, 0.0));
        keyTint = keyColor.rgb;
    }
#endif
    vec3 key, around, rimLight;
    lightAt(n, v, toLight, keyTint, key, around, rimLight);
#ifdef FULL
    if (_LIGHT_MAP) {
        around = texture(_LightMap, lightUv).rgb * 2.0;
        if (_LIGHT_MAP_DIR)
            around *= 1.0 + 0.5 * dot(n, texture(_LightMapDir, lightUv).xyz * 2.0 - 1.0);
        key *= texture(_ShadowMask, lightUv).r;
    }
#endif
    vec3 lit = paint.rgb * (around + key * keyLight(lightPlace)) * _LightAtten + rimLight;
#ifdef FULL
    lit = rim(polish(_NO_LIGHT ? paint.rgb : lit, n, v, fromUv), 1.0 - clamp(dot(n, v), 0.0, 1.0)) + glow;
    if (_GrayScale)
        lit = vec3(dot(lit, vec3(0.3, 0.59, 0.11)));
    paint.a *= clip(gl_FragCoord);
#endif
    pixel = vec4(inFog(lit, sight.w), paint.a);
#endif
}

#endif
