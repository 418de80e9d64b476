// Hands a picture on as it is.
#include "screen"

#ifdef FRAGMENT

void main() {
    pixel = texture(_MainTex, at);
}

#endif
