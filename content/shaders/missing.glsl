// Seen wherever a shader is missing or broken.
#include "common"

#ifdef VERTEX

void main() {
    place();
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

out vec4 pixel;

void main() {
    pixel = vec4(1.0, 0.0, 1.0, 1.0);
}

#endif
