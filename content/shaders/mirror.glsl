// A mirror. Shows the image of a camera on its other side, slightly paler.
//# "Artist/Scene/MobileMirrorStandard"
#include "common"

uniform vec4 _Color = vec4(0.92, 0.95, 0.96, 1);
uniform sampler2D _ReflectTex;
uniform mat4 _ProjMat;
uniform mat4 _ProjMat1;

#ifdef VERTEX

out vec4 seen;

void main() {
    place();
    seen = _ProjMat * _ProjMat1 * vec4(worldPosition, 1.0);
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in vec4 seen;
out vec4 pixel;

void main() {
    pixel = vec4(texture(_ReflectTex, seen.xy / seen.w * 0.5 + 0.5).rgb * _Color.rgb + 0.02, 1.0);
}

#endif
