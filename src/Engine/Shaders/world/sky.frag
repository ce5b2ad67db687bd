// The sky is torn paper: sheets from top colour to low colour, each with a pale torn rim and a soft shadow on the next.
#include "common.glsl"
in vec2 place;
uniform vec3 _CameraRight, _CameraUp, _CameraAhead;     // to the edges and the middle of the picture, one metre away
uniform float _StarFactor;
uniform vec4 _Background;               // a plain colour, for cameras that want no sky
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;

void main()
{
    vec3 way = normalize(_CameraAhead + _CameraRight * (place.x * 2.0 - 1.0) + _CameraUp * (place.y * 2.0 - 1.0));
    float height = way.y, angle = atan(way.x, way.z);
    vec4 grain = texture(_GrainTex, vec2(angle, height) * vec2(0.9, 1.4)) - 0.5;
    vec3 c = _ZenithColor;
    for (int i = 0; i < 5; i++)
    {
        float k = float(i), t = (k + 1.0) / 5.0;
        float rim = 0.30 * pow(0.50, k) - 0.006 + (0.016 - k * 0.002) * sin(angle * (3.0 + k) + k * 2.1) + 0.005 * sin(angle * 11.0 + k * 5.0);
        float torn = (texture(_NoiseTex, vec2(angle * 1.7 + k * 0.31, k * 0.2)).r - 0.5) * 0.006;
        float below = rim + torn - height;
        vec3 sheet = t < 0.5 ? mix(_ZenithColor, _SkyMiddleColor, t * 2.0) : mix(_SkyMiddleColor, _AmbientLight, t * 2.0 - 1.0);
        c *= 1.0 - 0.10 * exp(min(below, 0.0) * 70.0) * step(below, 0.0);
        c = mix(c, sheet, step(0.0, below));
        c = mix(c, mix(sheet, _EdgeColor, 0.36 * _AmbientLight.g), smoothstep(0.0, 0.0008, below) * fadeOut(0.0030, 0.0042, below - torn * 0.5));
    }
    c = mix(c, _BottomColor, fadeOut(-0.30, -0.05, height));
    vec2 cell = floor(vec2(angle, height) * 42.0), inCell = fract(vec2(angle, height) * 42.0) - 0.5;
    float far = length(inCell - (vec2(hash(cell), hash(cell + 5.0)) - 0.5) * 0.7) * (1.0 + hash(cell + 2.0));
    c = mix(c, _EdgeColor, fadeOut(0.045, 0.085, far) * step(0.6, hash(cell + 9.0)) * smoothstep(0.3, 1.0, _StarFactor) * smoothstep(0.0, 0.03, height));
    c *= 1.0 + _GrainStrength * dot(grain.rgb, vec3(0.05, 0.07, 0.06));
    colour = vec4(mix(c, _Background.rgb, _Background.a), 1);
    shape = vec4(0.5, 0.5, 0, 1);
}
