// Effects with everything that they can do; most need none of it and are drawn with the plain shader.
//# "Artist/Tint Particle" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld _QueueOffset=0
//# "Artist/Effect/FlowTexture" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld _Layered
//# "Hidden/SilhouetteQuad" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld
#define FULL
#include "effects"
#include "unlit"
