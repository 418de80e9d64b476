// A dark overlay with a round hole, for the tutorial. Lengths are in interface units from the centre of the overlay.
//# "UI/Guide Mask" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0
#include "common"

uniform vec4 _Size = vec4(1);
uniform vec4 _Center = vec4(0);
uniform float _Silder = 0;

#ifdef VERTEX

out vec2 at;
out vec4 shade;

void main() {
    place();
    at = (uv - 0.5) * vec2(_Size.x, _Size.y);
    shade = color;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in vec2 at;
in vec4 shade;
out vec4 pixel;

void main() {
    pixel = vec4(shade.rgb, shade.a * smoothstep(0.0, 6.0, distance(at, _Center.xy) - _Silder));
}

#endif
