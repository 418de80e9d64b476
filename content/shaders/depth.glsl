// Only how far away something is: shadow maps and things that hide others.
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
