// The unlit shader with everything that it can do; materials that need none of it are drawn with the plain one.
#define FULL
#include "effects"
#include "unlit"
