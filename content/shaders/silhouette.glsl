// Objects in one flat colour, or their distance, for outlines, afterimages and masks.
//# "Hidden/RimSilhouette"
//# "Hidden/OrthoSilhouette"
//# "Unlit/Outline"
//# "Hidden/EyeDepth" _Distance
#include "common"

uniform vec4 _Color = vec4(1);
uniform vec4 _OutlineCenter = vec4(0);
uniform float _Extend = 0;              // enlarges the object by this number of pixels
uniform bool _Distance;

#ifdef VERTEX

void main() {
    place();
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
    vec2 way = gl_Position.xy / gl_Position.w - _OutlineCenter.xy;
    gl_Position.xy += way / max(length(way), 0.001) * _Extend * 2.0 / clock.zw * gl_Position.w;
    // Slightly in front of the object itself, which would hide it otherwise.
    gl_Position.z -= 0.0005 * gl_Position.w;
}

#else

out vec4 pixel;

void main() {
    pixel = _Distance ? vec4(vec3(gl_FragCoord.z), 1.0) : _Color;
}

#endif
