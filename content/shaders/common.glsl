// Shared by all shaders of the world: uniforms of the frame, position of the vertex, fog and shadows.

layout(std140) uniform Frame {
    mat4 viewProjection;
    mat4 view;
    mat4 shadowView;
    vec4 eye;           // w is 1 for an orthographic camera
    vec4 forward;
    vec4 clock;         // game time in seconds, from 0 to 3600; unused; width and height of the target in pixels
    vec4 keyDirection;  // towards the light; w is the darkness of its shadows
    vec4 keyColor;
    vec4 skyLight;
    vec4 groundLight;
    vec4 fogColor;
    vec4 fogRange;      // start, 1 / length
    vec4 depthLimits;   // near plane, far plane, depth of the hole in large bodies
    vec4 opening;       // the hole around the hero: centre in pixels, depth, 1 / radius in pixels
    vec4 opponentOpening;
    vec4 clouds;        // darkness of their shadows, 1 / size, speed in m/s
};

// Direction to the camera, with the distance in w.
vec4 toEye(vec3 from) {
    vec3 way = eye.xyz - from;
    float far = length(way);
    return vec4(eye.w > 0.5 ? -forward.xyz : way / far, far);
}

// Share of the fog in the colour, from 0 to 1.
float fog(float way) {
    float far = clamp((way - fogRange.x) * fogRange.y, 0.0, 1.0);
    return far * far * (3.0 - 2.0 * far);
}

// Darkness of the shadow at a place from inLight(). It fades out at the edge of the shadow map.
float shadowAt(vec3 at) {
    vec2 edge = abs(at.xy * 2.0 - 1.0);
    return keyDirection.w * clamp(8.0 - max(edge.x, edge.y) * 8.0, 0.0, 1.0);
}

#ifdef VERTEX

layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 uv2;
layout(location = 4) in vec4 color;
layout(location = 5) in uvec4 boneIndices;
layout(location = 6) in vec4 boneWeights;

uniform samplerBuffer instances;
uniform samplerBuffer bones;
uniform int firstInstance;

vec3 worldPosition;
vec3 worldNormal;

#ifdef FADING
flat out float presence;        // opacity of the whole object
#endif

// Sets worldPosition and worldNormal from the vertex, its bones and the object's transform.
void place() {
    int row = (firstInstance + gl_InstanceID) * 4;
    vec4 at = vec4(position, 1.0);
    vec3 up = normal.xyz;
#ifdef BONES
    int firstBone = int(texelFetch(instances, row + 3).x);
    if (firstBone >= 0) {
        vec4 x = vec4(0.0), y = vec4(0.0), z = vec4(0.0);
        for (int i = 0; i < 4; i++) {
            int bone = firstBone + int(boneIndices[i]) * 3;
            x += texelFetch(bones, bone) * boneWeights[i];
            y += texelFetch(bones, bone + 1) * boneWeights[i];
            z += texelFetch(bones, bone + 2) * boneWeights[i];
        }
        at = vec4(dot(x, at), dot(y, at), dot(z, at), 1.0);
        up = vec3(dot(x.xyz, up), dot(y.xyz, up), dot(z.xyz, up));
    }
#endif
    vec4 x = texelFetch(instances, row);
    vec4 y = texelFetch(instances, row + 1);
    vec4 z = texelFetch(instances, row + 2);
    worldPosition = vec3(dot(x, at), dot(y, at), dot(z, at));
    worldNormal = vec3(dot(x.xyz, up), dot(y.xyz, up), dot(z.xyz, up));
#ifdef FADING
    presence = texelFetch(instances, row + 3).y;
#endif
}

// Place of the vertex in the shadow map, moved off its surface so that it does not shade itself.
vec3 inLight() {
    return (shadowView * vec4(worldPosition + normalize(worldNormal) * 0.06, 1.0)).xyz - vec3(0.0, 0.0, 0.0004);
}

#else

#ifdef FADING
flat in float presence;
#endif

float spot(ivec2 at) {
    uint h = uint(at.x) * 374761393u + uint(at.y) * 668265263u;
    h = (h ^ (h >> 13)) * 1274126177u;
    return float((h ^ (h >> 16)) & 1023u) / 1023.0;
}

// Noise from 0 to 1 for dissolving objects without a noise texture.
float cloud(sampler2D picture, vec2 uv) {
    if (textureSize(picture, 0).x > 1)
        return texture(picture, uv).r;
    float sum = 0.0;
    for (int i = 0; i < 2; i++) {
        vec2 at = uv * (i == 0 ? 14.0 : 37.0);
        ivec2 cell = ivec2(floor(at));
        vec2 t = smoothstep(0.0, 1.0, fract(at));
        sum += mix(mix(spot(cell), spot(cell + ivec2(1, 0)), t.x), mix(spot(cell + ivec2(0, 1)), spot(cell + 1), t.x), t.y) * (i == 0 ? 0.65 : 0.35);
    }
    return sum;
}

// Whether a pixel is within this part of a hole, given as the squared radius. Without a hole its depth is 0 and nothing is in front of it.
// A hole with 1 / radius = 0 is unlimited.
bool isIn(vec4 hole, float part) {
    vec2 way = (gl_FragCoord.xy - hole.xy) * hole.w;
    return gl_FragCoord.z < hole.z && dot(way, way) <= part;
}

// Whether this pixel is left out, so that the hero and his opponent are visible behind the object. It is a dither pattern. Most objects
// fade as a whole; others get a hole around the two.
bool isOpen() {
#if defined(OPENING) || defined(OPPONENTOPENING) || defined(FADING)
    // The 16 thresholds of a 4 x 4 dither pattern. In a round hole, the first pixels are left out nearly up to its edge, the last three
    // stay. Computed, because a lookup table is much slower without a graphics card.
    ivec2 at = ivec2(gl_FragCoord.xy);
    int side = at.x ^ at.y;
    int number = (side & 1) << 3 | (at.y & 1) << 2 | (side & 2) | (at.y >> 1 & 1);
#ifdef FADING
    return float(number) >= presence * 16.0;
#else
    float part = number > 12 ? 0.0 : 0.84 - 0.044 * float(number);
    bool open = false;
#if defined(OPENING) && defined(BONES)
    // A smaller hole in large monsters: only what covers the hero, because their head may be beside him.
    open = isIn(vec4(opening.xy, depthLimits.z, opening.w), part * 0.6);
#elif defined(OPENING)
    open = isIn(opening, part);
#endif
#ifdef OPPONENTOPENING
    open = open || isIn(opponentOpening, part);
#endif
    return open;
#endif
#else
    return false;
#endif
}

uniform sampler2DShadow shadowMap;

// How much of a place from inLight() is lit, from 0 to 1.
float seenByLight(vec3 at) {
#if DETAIL < 200
    return texture(shadowMap, at);
#else
    // Until a light casts shadows there is no shadow map.
    vec2 pixel = 1.0 / vec2(max(textureSize(shadowMap, 0), 1));
    vec3 a = vec3(0.3 * pixel.x, 0.9 * pixel.y, 0.0), b = vec3(0.9 * pixel.x, -0.3 * pixel.y, 0.0);
    return (texture(shadowMap, at - a) + texture(shadowMap, at + b) + texture(shadowMap, at + a) + texture(shadowMap, at - b)) * 0.25;
#endif
}

// How much of the main light arrives at a place, after shadows.
float keyLight(vec3 at) {
    return 1.0 - shadowAt(at) * (1.0 - seenByLight(at));
}

vec3 inFog(vec3 lit, float way) {
    return mix(lit, fogColor.rgb, fog(way));
}

#endif
