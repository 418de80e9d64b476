// Still water: gentle waves that reflect the sky, clear where it is shallow and blue-green where it is deep, with a soft shore.
//# "Artist/Scene/Water" queue=2900 blend=alpha _ZWrite=0
//# "Artist/Scene/ReflectWater" queue=2900 blend=alpha _ZWrite=0 _Mirrors
#include "common"

uniform sampler2D _MainTex;
uniform vec4 _Color = vec4(1);
uniform bool _Mirrors;                  // with a reflection that is rendered by a camera below the surface
uniform sampler2D _ReflectTex;
uniform mat4 _ProjMat;
uniform mat4 _ProjMat1;
uniform bool _DISABLE_REFRACTION;       // waves do not distort the reflection

#ifdef VERTEX

out vec3 fromPosition;
out vec4 fromColor;
out vec3 lightPlace;

void main() {
    place();
    worldPosition.y += sin(clock.x * 0.9 + worldPosition.x * 0.7) * cos(clock.x * 0.7 + worldPosition.z * 0.6) * 0.025;
    fromPosition = worldPosition;
    fromColor = color * _Color;
    lightPlace = inLight();
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in vec3 fromPosition;
in vec4 fromColor;
in vec3 lightPlace;
out vec4 pixel;

// Sine. At low quality it is approximated by parabolas, which is six times faster.
float swing(float turn) {
#if DETAIL < 200
    float part = fract(turn * 0.15915494) * 2.0 - 1.0;
    return part * (abs(part) * 4.0 - 4.0);
#else
    return sin(turn);
#endif
}

// Slope of one group of waves.
vec2 wave(vec2 at, vec2 way, float speed) {
    return way * swing(dot(at, way) + clock.x * speed + 1.5707963);
}

void main() {
    vec2 at = fromPosition.xz + vec2(swing(fromPosition.z * 0.9 + clock.x * 0.3), swing(fromPosition.x * 0.8 - clock.x * 0.25 + 1.5707963)) * 0.4;
    vec2 slope = wave(at, vec2(2.1, 0.9), 1.1) * 0.030 + wave(at, vec2(-1.3, 2.9), 1.4) * 0.024;
    slope += wave(at, vec2(4.7, -3.1), 2.0) * 0.011 + wave(at, vec2(3.3, 6.1), 2.6) * 0.009;
    vec4 sight = toEye(fromPosition);
    vec3 v = sight.xyz;
    // Waves fade out with the distance, otherwise single pixels would flicker.
    slope *= clamp(16.0 / sight.w, 0.1, 1.0);
    vec3 n = normalize(vec3(-slope.x, 1.0, -slope.y));
    float facing = clamp(dot(n, v), 0.0, 1.0);
    float mirrored = 0.13 + 0.6 * (1.0 - facing) * (1.0 - facing) * (1.0 - facing);
    float lit = keyLight(lightPlace);
    vec3 sky = mix(fogColor.rgb, skyLight.rgb * 1.5, clamp(reflect(-v, n).y, 0.0, 1.0));
#if DETAIL >= 200
    if (_Mirrors) {
        vec4 seen = _ProjMat * _ProjMat1 * vec4(fromPosition, 1.0);
        // Waves stretch the reflection towards the camera, more so nearby.
        vec2 way = _DISABLE_REFRACTION ? vec2(0.0) : vec2(slope.x * 0.12, (slope.x + slope.y) * 0.3) * clamp(8.0 / sight.w, 0.1, 1.0);
        vec2 at = seen.xy / seen.w * 0.5 + 0.5 + way;
        vec4 things = texture(_ReflectTex, at) * 0.4 + (texture(_ReflectTex, at + vec2(0.0, 0.006)) + texture(_ReflectTex, at - vec2(0.0, 0.006))) * 0.3;
        sky = sky * (1.0 - things.a) + things.rgb;
        // Characters at the shore have a stronger reflection, so that it is also visible from above.
        mirrored += 0.3 * things.a * (1.0 - mirrored);
    }
#endif
    // Low waves that move towards the camera. Each has a short highlight on its back and a dark trough behind it.
    vec2 across = vec2(fromPosition.x - fromPosition.z, fromPosition.x + fromPosition.z) * vec2(0.8, 3.1);
    float back = swing(across.y + 0.7 * swing(across.x * 0.9 + clock.x * 0.35) + clock.x * 0.7);
    float part = swing(across.x * 1.7 + 2.4 * swing(across.y * 0.31 + clock.x * 0.2) - clock.x * 0.3);
    float calm = swing(across.x * 0.23 - across.y * 0.07 + clock.x * 0.1) * 0.5 + 0.5;
    float crest = smoothstep(0.55, 1.15, back) * smoothstep(0.0, 1.1, part) * (0.1 + 0.9 * calm * calm) * clamp(0.62 - sight.w * 0.008, 0.12, 0.5);
    vec3 body = fromColor.rgb * (skyLight.rgb + keyColor.rgb * (0.35 + 0.3 * lit)) * (0.95 + 0.07 * calm + 0.045 * back * part);
    float glint = pow(clamp(dot(reflect(-keyDirection.xyz, n), v), 0.0, 1.0), 180.0);
    vec3 shine = keyColor.rgb * keyColor.rgb * (crest * 1.1 + glint * 0.8 * keyColor.rgb) * lit;
    // The alpha of the vertices is the depth, 0.2 at the shore. There the water becomes transparent, below a line of foam that comes and
    // goes.
    float depth = max(fromColor.a - 0.2, 0.0) * 1.25;
    float lap = 0.07 + 0.03 * swing(clock.x * 0.8 + fromPosition.x * 0.9 + fromPosition.z * 0.7);
    float foam = smoothstep(lap - 0.05, lap, depth) * smoothstep(lap + 0.05, lap, depth) * 0.42;
    float thin = smoothstep(0.0, 0.12, depth);
    vec3 color = mix(mix(body, sky, mirrored) + shine, fromColor.rgb * (skyLight.rgb + keyColor.rgb * (0.45 + 0.45 * lit)) * 1.15, foam);
    pixel = vec4(inFog(color, sight.w), clamp(thin * (0.3 + 0.75 * depth + mirrored + crest + glint) + foam, 0.0, 1.0));
}

#endif
