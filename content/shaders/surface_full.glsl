// The surface shader with everything that it can do; materials that need none of it are drawn with the plain one.
//# "Artist/PlayerCharacter"
//# "Artist/NPCCharacter"
//# "Artist/MatCap"
//# "Artist/Mobile Specular Standard"
//# "Artist/Scene/Terrain Bump Mobile"
//# "Artist/GoldCharacter" _REF_SPEC
//# "Artist/GoldCharacter_2D" _REF_SPEC
//# "Artist/NPCCharacter_SV" queue=3000 blend=alpha
//# "Artist/Wine" queue=3000 blend=alpha
//# "Artist/GrayDissolve" _GrayScale
//# "Hidden/Portrait Diffuse" _FAKE_LIGHT
//# "Artist/Scene/Tree" _Sways _TwoSided
#define FULL
#include "looks"
#include "surface"
