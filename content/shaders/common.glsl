// What every shader of the world shares: the camera's values, and where a corner stands.

layout(std140) uniform Frame {
    mat4 viewProjection;
    mat4 view;
    mat4 shadowView;
    vec4 eye;           // w is 1 for an orthographic lens
    vec4 forward;
    vec4 clock;         // seconds, -, width and height of the picture
    vec4 keyDirection;  // toward the light; w is how dark its shadows are
    vec4 keyColor;
    vec4 skyLight;
    vec4 groundLight;
    vec4 fogColor;
    vec4 fogRange;      // start, 1 / length
    vec4 lens;          // the nearest and the farthest that is drawn; the depth of the opening in bodies
    vec4 opening;       // around what must stay in sight: middle in pixels, depth, 1 / radius
    vec4 opponentOpening;
    vec4 clouds;        // how dark their shadows are, 1 / size, metres a second
};

// The direction to the camera, and in w how far it is.
vec4 toEye(vec3 from) {
    vec3 way = eye.xyz - from;
    float far = length(way);
    return vec4(eye.w > 0.5 ? -forward.xyz : way / far, far);
}

// How much of a thing the fog takes, from 0 to 1.
float fog(float way) {
    float far = clamp((way - fogRange.x) * fogRange.y, 0.0, 1.0);
    return far * far * (3.0 - 2.0 * far);
}

// How dark a shadow is at a place that inLight() gave: the map ends softly.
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
flat out float presence;        // how much is left of the whole thing
#endif

// Fills the two above: bends the corner by its bones, if it has any, and puts it where its object stands.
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

// Where the corner stands in the shadow map; a little off its surface, so that it does not shade itself.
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

// A cloud from 0 to 1 that things dissolve by, where no picture says how.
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

// Whether a pixel lies in that part of a hole, told as the square of its radius. Where there is no hole its depth is 0, and nothing lies before
// it; one without a rim reaches everywhere.
bool isIn(vec4 hole, float part) {
    vec2 way = (gl_FragCoord.xy - hole.xy) * hole.w;
    return gl_FragCoord.z < hole.z && dot(way, way) <= part;
}

// Whether this pixel is left out, so that hero and foe are seen behind it: dot by dot. Most things go as a whole; others open around the two.
bool isOpen() {
#if defined(OPENING) || defined(OPPONENTOPENING) || defined(FADING)
    // The sixteen dots of each square in an order that spreads them: the first are left out up to the rim, the last three stay.
    // To look it up in a list costs a weak machine far more.
    ivec2 at = ivec2(gl_FragCoord.xy);
    int side = at.x ^ at.y;
    int number = (side & 1) << 3 | (at.y & 1) << 2 | (side & 2) | (at.y >> 1 & 1);
#ifdef FADING
    return float(number) >= presence * 16.0;
#else
    float part = number > 12 ? 0.0 : 0.84 - 0.044 * float(number);
    bool open = false;
#if defined(OPENING) && defined(BONES)
    // No more of a foe than hides the hero: its head may be beside him.
    open = isIn(vec4(opening.xy, lens.z, opening.w), part * 0.6);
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

// Whether the light sees a place that inLight() gave, from 0 to 1.
float seenByLight(vec3 at) {
#if DETAIL < 200
    return texture(shadowMap, at);
#else
    // Where no light throws shadows there is no map.
    vec2 pixel = 1.0 / vec2(max(textureSize(shadowMap, 0), 1));
    vec3 a = vec3(0.3 * pixel.x, 0.9 * pixel.y, 0.0), b = vec3(0.9 * pixel.x, -0.3 * pixel.y, 0.0);
    return (texture(shadowMap, at - a) + texture(shadowMap, at + b) + texture(shadowMap, at + a) + texture(shadowMap, at - b)) * 0.25;
#endif
}

// How much of the key light arrives there.
float keyLight(vec3 at) {
    return 1.0 - shadowAt(at) * (1.0 - seenByLight(at));
}

vec3 inFog(vec3 lit, float way) {
    return mix(lit, fogColor.rgb, fog(way));
}

#endif
