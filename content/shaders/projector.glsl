// The shadow of one character, projected onto the ground. As dark as other shadows, and not darker where both overlap.
//# "Hidden/ShadowProjector" queue=2499 _SrcBlend=2 _DstBlend=0 _ZWrite=0
#include "common"

uniform sampler2D _MainTex;             // distance of the character to the light; white where there is none
uniform float _ShadowStrength = 0.5;
uniform mat4 _Projector;

#ifdef VERTEX

out vec3 thrown;
out vec3 lightPlace;
out vec3 fromPosition;
out vec3 fromNormal;

void main() {
    place();
    thrown = (_Projector * vec4(worldPosition, 1.0)).xyz;
    lightPlace = inLight();
    fromPosition = worldPosition;
    fromNormal = worldNormal;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
    gl_Position.z -= 0.0002 * gl_Position.w;
}

#else

in vec3 thrown;
in vec3 lightPlace;
in vec3 fromPosition;
in vec3 fromNormal;
out vec4 pixel;

void main() {
    vec3 rim = abs(thrown * 2.0 - 1.0);
    if (max(rim.x, max(rim.y, rim.z)) > 0.99 || isOpen())
        discard;
    vec2 wide = 1.3 / vec2(textureSize(_MainTex, 0));
    float cover = 0.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            cover += clamp((thrown.z - texture(_MainTex, thrown.xy + vec2(x, y) * wide).r) * 60.0 - 0.6, 0.0, 1.0);
    cover /= 9.0;
    if (cover == 0.0)
        discard;
    vec3 n = normalize(fromNormal);
    vec4 sight = toEye(fromPosition);
    float shine = clamp(dot(n, keyDirection.xyz) * 0.6 + 0.4, 0.0, 1.0);
    vec3 key = keyColor.rgb * (shine * shine);
    vec3 around = mix(groundLight.rgb, skyLight.rgb, n.y * 0.5 + 0.5);
    float before = keyLight(lightPlace);
    vec3 left = (around + key * min(before, 1.0 - _ShadowStrength * cover)) / (around + key * before);
    pixel = vec4(mix(left, vec3(1.0), fog(sight.w)), 1.0);
}

#endif
