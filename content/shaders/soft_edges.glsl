// Softens the stairs along edges when the picture is finished: weak machines cannot draw several samples a pixel.
//# "Hidden/SoftEdges"
#include "screen"

#ifdef FRAGMENT

float bright(ivec2 place) {
    return dot(texelFetch(_MainTex, place, 0).rgb, vec3(0.3, 0.59, 0.11));
}

void main() {
    ivec2 here = ivec2(gl_FragCoord.xy);
    ivec2 last = textureSize(_MainTex, 0) - 1;
    vec3 color = texelFetch(_MainTex, here, 0).rgb;
    float up = bright(min(here + ivec2(0, 1), last));
    float down = bright(max(here - ivec2(0, 1), ivec2(0)));
    float right = bright(min(here + ivec2(1, 0), last));
    float left = bright(max(here - ivec2(1, 0), ivec2(0)));
    // Along the edge, not across it, neighbours are mixed; what is one colour stays as it is.
    vec2 along = vec2(down - up, right - left);
    if (max(max(up, down), max(left, right)) - min(min(up, down), min(left, right)) > 0.1) {
        along = clamp(along / max(min(abs(along.x), abs(along.y)), 0.02), -3.0, 3.0) * _MainTex_TexelSize.xy * 0.4;
        color = (texture(_MainTex, at + along).rgb + texture(_MainTex, at - along).rgb) * 0.5;
    }
    pixel = vec4(color, 1.0);
}

#endif
