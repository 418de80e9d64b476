// Replaces missing shaders and those with errors. Shapes stay visible, so that the game can be played.
#include "common"

#ifdef VERTEX

out float light;

void main() {
    place();
    light = normalize(worldNormal).y * 0.4 + 0.6;
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

in float light;
out vec4 pixel;

void main() {
    pixel = vec4(light, 0.0, light, 1.0);
}

#endif
