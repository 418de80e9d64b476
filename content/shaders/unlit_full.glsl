// The unlit shader with everything that it can do; materials that need none of it are drawn with the plain one.
//# "Unlit/Texture"
//# "Unlit/Transparent Colored" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0
//# "Unlit/Transparent Gray" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0
//# "Unlit/Gray" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _GRAY
//# "Unlit/Text" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _Text
//# "HUD/Sprites" queue=3000 blend=alpha _ZWrite=0 _TwoSided _ZTest=0 _Bars
#define FULL
#include "effects"
#include "unlit"
