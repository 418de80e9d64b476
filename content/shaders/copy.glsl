// Hands a picture on as it is.
//# "Hidden/Copy"
//# "Hidden/GrabPass" queue=2999
#include "screen"

#ifdef FRAGMENT

void main() {
    pixel = texture(_MainTex, at);
}

#endif
