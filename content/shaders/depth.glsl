// Writes only the depth, for shadow maps.
//# "Hidden/DepthOnly"
#include "common"

#ifdef VERTEX

void main() {
    place();
    gl_Position = viewProjection * vec4(worldPosition, 1.0);
}

#else

void main() {
}

#endif
