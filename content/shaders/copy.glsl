// Copies a texture.
//# "Hidden/Copy"
//# "Hidden/GrabPass" queue=2999
#include "screen"

#ifdef FRAGMENT

void main() {
    pixel = texture(_MainTex, at);
}

#endif
