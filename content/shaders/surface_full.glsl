// The surface shader with all features. Materials that need none of them use the short version.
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

// Baked light from textures with their own texture coordinates: ambient light, its main direction, and how much of the main light arrives.
uniform bool _LIGHT_MAP;
uniform bool _LIGHT_MAP_DIR;
uniform vec4 _LightMap_ST = vec4(1, 1, 0, 0);
uniform sampler2D _LightMap;
uniform sampler2D _LightMapDir;
uniform sampler2D _ShadowMask;

#include "looks"
#include "surface"
