// The effect shader with all features. Materials that need none of them use the short version.
//# "Artist/Tint Particle" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld _QueueOffset=0
//# "Artist/Effect/FlowTexture" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld _Layered
//# "Hidden/SilhouetteQuad" queue=3000 blend=alpha _ZWrite=0 _TwoSided _InWorld
#define FULL
#include "effects"
#include "unlit"
