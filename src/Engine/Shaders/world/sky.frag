// Procedural sky in the look of torn paper: five sheets from the zenith's colour to the horizon's, and stars by night.
#include "common.glsl"

in vec2 uv;

// World-space vectors that span the view at a distance of one metre.
uniform vec3 _CameraRight;
uniform vec3 _CameraUp;
uniform vec3 _CameraForward;

uniform float _StarFactor;
uniform vec4 _Background;               // solid colour that replaces the sky as far as its alpha says

layout(location = 0) out vec4 outColour;
layout(location = 1) out vec4 outInkData;       // xy: view-space normal, z: part id, w: ink strength

const int SHEET_COUNT = 5;

// Returns the sky's gradient, from the zenith at 0 to the horizon at 1.
vec3 skyGradient(float t)
{
    if (t < 0.5) return mix(_ZenithColor, _SkyMiddleColor, t * 2.0);
    return mix(_SkyMiddleColor, _AmbientLight, t * 2.0 - 1.0);
}

// Lays one sheet over the colour, with a pale torn edge and a soft shadow on the sheet behind it.
vec3 addSheet(vec3 colour, float index, float azimuth, float height)
{
    float edgeHeight = 0.30 * pow(0.50, index) - 0.006
                     + (0.016 - index * 0.002) * sin(azimuth * (3.0 + index) + index * 2.1)
                     + 0.005 * sin(azimuth * 11.0 + index * 5.0);
    float tear = (texture(_NoiseTex, vec2(azimuth * 1.7 + index * 0.31, index * 0.2)).r - 0.5) * 0.006;
    float belowEdge = edgeHeight + tear - height;
    vec3 sheetColour = skyGradient((index + 1.0) / float(SHEET_COUNT));

    float shadow = 0.10 * exp(min(belowEdge, 0.0) * 70.0) * step(belowEdge, 0.0);
    colour *= 1.0 - shadow;
    colour = mix(colour, sheetColour, step(0.0, belowEdge));

    float tornEdge = smoothstep(0.0, 0.0008, belowEdge) * fadeOut(0.0030, 0.0042, belowEdge - tear * 0.5);
    return mix(colour, mix(sheetColour, _EdgeColor, 0.36 * _AmbientLight.g), tornEdge);
}

// Returns the brightness of the stars. A grid cell holds at most one, at a random position and size.
float stars(float azimuth, float height)
{
    vec2 cell = floor(vec2(azimuth, height) * 42.0);
    vec2 inCell = fract(vec2(azimuth, height) * 42.0) - 0.5;
    vec2 centre = (vec2(hash(cell), hash(cell + 5.0)) - 0.5) * 0.7;
    float disc = fadeOut(0.045, 0.085, length(inCell - centre) * (1.0 + hash(cell + 2.0)));
    float hasStar = step(0.6, hash(cell + 9.0));
    return disc * hasStar * smoothstep(0.3, 1.0, _StarFactor) * smoothstep(0.0, 0.03, height);
}

void main()
{
    vec3 direction = normalize(_CameraForward + _CameraRight * (uv.x * 2.0 - 1.0) + _CameraUp * (uv.y * 2.0 - 1.0));
    float height = direction.y;
    float azimuth = atan(direction.x, direction.z);
    vec4 grain = texture(_GrainTex, vec2(azimuth, height) * vec2(0.9, 1.4)) - 0.5;

    vec3 colour = _ZenithColor;
    for (int i = 0; i < SHEET_COUNT; i++) colour = addSheet(colour, float(i), azimuth, height);
    colour = mix(colour, _BottomColor, fadeOut(-0.30, -0.05, height));
    colour = mix(colour, _EdgeColor, stars(azimuth, height));
    colour *= 1.0 + _GrainStrength * dot(grain.rgb, vec3(0.05, 0.07, 0.06));

    outColour = vec4(mix(colour, _Background.rgb, _Background.a), 1);
    outInkData = vec4(0.5, 0.5, 0, 1);
}
