// Opaque surfaces are never blended: they fade by a noise dissolve (alpha test).
// The discard is compiled only for materials and renderers that set _Alpha.
#include "common.glsl"

uniform float _Alpha = 1.0;

void dissolve(vec3 position)
{
#ifdef HAS_Alpha
    float noiseValue = textureLod(_NoiseTex, (position.xy + position.z * vec2(0.6, 0.8)) * 0.5, 0.0).g;
    if (_Alpha <= min(smoothstep(0.2, 0.8, noiseValue), 0.99)) discard;
#endif
}
