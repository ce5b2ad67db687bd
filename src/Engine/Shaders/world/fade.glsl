// Card is never seen through: it fades by losing one scrap after another. Only what has an _Alpha pays for that.
#include "common.glsl"
uniform float _Alpha = 1.0;

void fade(vec3 sheet)
{
#ifdef HAS_Alpha
    float scrap = textureLod(_NoiseTex, (sheet.xy + sheet.z * vec2(0.6, 0.8)) * 0.5, 0.0).g;
    if (_Alpha <= min(smoothstep(0.2, 0.8, scrap), 0.99)) discard;
#endif
}
