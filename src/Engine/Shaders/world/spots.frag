#include "common.glsl"
in vec2 place;
flat in vec3 tint;
layout(location = 0) out vec4 colour;

void main()
{
    float far = length(place);
#ifdef HALO
    float rings = fadeOut(0.0, 1.0, far) * 0.5 + fadeOut(0.92, 1.0, far) * 0.10 + fadeOut(0.55, 0.62, far) * 0.14;
    colour = vec4(tint * vec3(1.0, 0.72, 0.45) * rings * 0.6, 0);      // screened
#else
    colour = vec4(mix(vec3(1), _ShadowColorTop * 0.78, fadeOut(0.25, 1.0, far) * 0.62), 1);      // multiplied
#endif
}
