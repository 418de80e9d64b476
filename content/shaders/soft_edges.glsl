// Anti-aliasing of the finished scene, without the interface, for machines that are too slow for several samples per pixel.
//# "Hidden/SoftEdges"
#include "screen"

#ifdef FRAGMENT

const vec3 brightness = vec3(0.3, 0.59, 0.11);

void main() {
    ivec2 here = ivec2(gl_FragCoord.xy);
    ivec2 last = textureSize(_MainTex, 0) - 1;
    vec3 color = texelFetch(_MainTex, here, 0).rgb;
    vec3 up = texelFetch(_MainTex, min(here + ivec2(0, 1), last), 0).rgb;
    vec3 down = texelFetch(_MainTex, max(here - ivec2(0, 1), ivec2(0)), 0).rgb;
    vec3 right = texelFetch(_MainTex, min(here + ivec2(1, 0), last), 0).rgb;
    vec3 left = texelFetch(_MainTex, max(here - ivec2(1, 0), ivec2(0)), 0).rgb;
    // Mixes neighbours along the edge, not across it. Areas of one colour stay unchanged.
    float aside = abs(dot(right - left, brightness));
    float upright = abs(dot(up - down, brightness));
    vec3 along = mix(left + right, up + down, aside / max(aside + upright, 0.001)) * 0.5;
    pixel = vec4(mix(color, along, clamp((aside + upright) * 5.0 - 0.5, 0.0, 0.5)), 1.0);
}

#endif
