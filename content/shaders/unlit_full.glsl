// The unlit shader with all features. Materials that need none of them use the short version.
//# "Unlit/Texture"
//# "Unlit/Transparent Colored" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0
//# "Unlit/Transparent Gray" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0
//# "Unlit/Gray" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _GRAY
//# "Unlit/Text" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _Text
//# "HUD/Sprites" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _Bars
#define FULL
#include "effects"
#include "unlit"
