// A blob shadow (for multiplicative blending) or, with HALO, the glow around a lamp (for screen blending).
#include "common.glsl"

in vec2 fromCentre;
flat in vec3 tint;

layout(location = 0) out vec4 outColour;

void main()
{
    float radius = length(fromCentre);
#ifdef HALO
    float glow = fadeOut(0.0, 1.0, radius) * 0.5
               + fadeOut(0.92, 1.0, radius) * 0.10
               + fadeOut(0.55, 0.62, radius) * 0.14;
    outColour = vec4(tint * vec3(1.0, 0.72, 0.45) * glow * 0.6, 0);
#else
    outColour = vec4(mix(vec3(1), _ShadowColorTop * 0.78, fadeOut(0.25, 1.0, radius) * 0.62), 1);
#endif
}
