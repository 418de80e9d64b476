// The sky: pale at the horizon to match the fog, with a glow around the sun and thin clouds.
//# "Hidden/Sky"
#include "common"

uniform vec4 _SkyColor = vec4(0.36, 0.58, 0.86, 1);

#ifdef VERTEX

out vec3 way;

void main() {
    vec2 at = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    gl_Position = vec4(at, 1.0, 1.0);
    mat4 back = inverse(viewProjection);
    vec4 near = back * vec4(at, -1.0, 1.0);
    vec4 far = back * vec4(at, 1.0, 1.0);
    way = far.xyz / far.w - near.xyz / near.w;
}

#else

in vec3 way;
out vec4 pixel;

void main() {
    vec3 v = normalize(way);
    float high = clamp(v.y, 0.0, 1.0);
    vec3 color = mix(fogColor.rgb, _SkyColor.rgb, 1.0 - exp(-high * 4.0));
    vec2 at = v.xz / (v.y + 0.25) * 2.2 + clock.x * 0.004;
    float cloud = sin(at.x * 1.7 + sin(at.y * 2.3)) + sin(at.y * 3.1 + sin(at.x * 2.9 + 1.0)) * 0.6 + sin(at.x * 6.3 + at.y * 5.1) * 0.25;
    color = mix(color, vec3(1.0, 0.98, 0.95), smoothstep(0.5, 1.7, cloud) * 0.55 * smoothstep(0.02, 0.25, v.y));
    float sun = clamp(dot(v, keyDirection.xyz), 0.0, 1.0);
    color += keyColor.rgb * (pow(sun, 12.0) * 0.18 + pow(sun, 900.0) * 0.8);
    pixel = vec4(color, 1.0);
}

#endif
