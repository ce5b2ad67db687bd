// Default material of opaque surfaces, in the look of gouache on card: paint with grain, snow and wetness, cel-shaded
// light and emissive windows. Writes the colour, and the data from which ink-outline.frag finds edges.
// A custom material defines CUSTOM_ALBEDO, includes this file and implements customAlbedo.
#extension GL_ARB_derivative_control : enable
#include "common.glsl"
#include "dissolve.glsl"
#include "sky-exposure.glsl"

// See opaque.vert.
in vec3 worldPosition;
in vec3 worldNormal;
in vec3 paperPosition;
in vec3 paperNormal;
in vec3 paintColour;
in vec2 uv;
flat in float surfaceKind;
flat in float partId;
flat in float outlineThickness;
#ifdef INSTANCED
flat in vec4 instanceData;
flat in vec2 instanceSize;
#endif

uniform sampler2D _BaseTexture;
uniform mat4 _View;
uniform vec3 _TerrainColor = vec3(1);                   // colour of the coverage: snow or fallen leaves
uniform float _GlobalGroundFactor;                      // coverage of the ground, 0 to 1
uniform float _GlobalSkyFactor;                         // coverage of roofs and objects, 0 to 1
uniform float _RainFactor;                              // wetness, 0 to 1
uniform float _TerrainYDirectionContribution = 1.0;     // 0 lets weather settle on steep faces too
uniform float _TerrainDepthContribution = 1.0;          // 0 lets weather settle under roofs too
uniform float _OpenSky = 1.0;                           // 0 in indoor scenes
uniform float _GroundNoiseTiling = 1.0;                 // frequency of the noise that distorts the borders of shelter
uniform float _GroundNoiseStrength;                     // amplitude of that noise in metres

layout(location = 0) out vec4 outColour;                // a: how much soft shadows darken the surface
layout(location = 1) out vec4 outInkData;               // xy: view-space normal, z: part id, w: ink strength

// Values of the enum Surface.
const int EDGE = 1;
const int GLOW = 2;
const int PLAIN = 3;

const float EDGE_WIDTH = 0.05;                          // thickness of card in metres

// Varies the brightness a little by part id, so that no two parts have quite the same colour.
vec3 varyByPart(vec3 albedo) { return albedo * (1.0 + (partId - 0.5) * 0.10); }

#ifdef CUSTOM_ALBEDO
vec3 customAlbedo(vec3 albedo);
#endif

#include "lighting.glsl"
#ifdef GROUND_ON
#include "ground.glsl"
#endif

// Returns the grain from -0.5 to 0.5, projected along the dominant axis of the normal (box mapping).
vec4 sampleGrain()
{
    vec3 weight = abs(paperNormal);
    vec2 point = weight.x > weight.z ? paperPosition.zy : paperPosition.xy;
    if (weight.y > weight.x && weight.y > weight.z) point = paperPosition.xz;

    vec4 grain = texture(_GrainTex, point * 0.37 + partId * 5.3) - 0.5;
    grain.r = grain.r * 0.4 + texture(_GrainTex, point * 1.7).r - 0.5;
    return grain;
}

vec3 baseAlbedo()
{
    vec3 albedo = paintColour;
#ifdef HAS_BaseTexture
    albedo *= texture(_BaseTexture, uv).rgb;
#endif

#if defined(GROUND_ON)
    return varyByPart(groundAlbedo());
#elif defined(CUSTOM_ALBEDO)
    return customAlbedo(albedo);
#else
    return varyByPart(albedo);
#endif
}

vec3 applyGrain(vec3 albedo, vec4 grain)
{
#ifdef GROUND_ON
    const vec3 WEIGHTS = vec3(0.09, 0.08, 0.0);         // fibre, blotches, brush streaks
#else
    const vec3 WEIGHTS = vec3(0.11, 0.20, 0.07);
#endif

    float strength = _GrainStrength;
#ifdef SKINNED
    strength *= 0.6;
#endif

    albedo *= 1.0 + strength * dot(grain.rgb, WEIGHTS);
    return albedo + strength * grain.g * vec3(0.035, 0.0, -0.035);      // blotches lean warm or cool
}

// Returns how much snow and rain reach the surface: 1 under the open sky, 0 under a roof.
float weatherExposure()
{
    if (_GlobalGroundFactor + _GlobalSkyFactor + _RainFactor == 0.0) return 1.0;

    float noiseValue = textureLod(_NoiseTex, worldPosition.xz * 0.1 * _GroundNoiseTiling, 0.0).g - 0.5;
    float drift = noiseValue * _GroundNoiseStrength;
    return _OpenSky * mix(1.0, skyExposure(worldPosition + vec3(drift, 0, drift)), _TerrainDepthContribution);
}

// Covers upward faces with snow or leaves, and darkens them in the rain.
vec3 applyWeather(vec3 albedo, int surface, vec4 grain, float upness, float exposure)
{
#ifdef GROUND_ON
    float coverage = groundCoverage(grain.g);
#else
    bool staysBare = surface == GLOW || surface == PLAIN;
    float coverage = staysBare ? 0.0 : _GlobalSkyFactor * smoothstep(0.42, 0.66, upness + grain.g * 0.3);
#endif
    albedo = mix(albedo, _TerrainColor * (1.0 + grain.r * 0.05), coverage * exposure);

#ifdef IS_RAINING_ON
    albedo *= mix(vec3(1), albedo * 0.35 + 0.62, smoothstep(0.3, 0.8, upness) * exposure);
#endif
    return albedo;
}

// Returns how much the soft shadows of proxy shapes darken the surface. They are weaker where the sun's shadow map has
// darkened it already. People and lit windows get none.
float softShadowStrength(int surface, float sunlight)
{
#ifdef SKINNED
    return 0.0;
#else
    return surface == GLOW ? 0.0 : mix(0.7, 1.0, sunlight);
#endif
}

vec4 encodeInkData(vec3 viewNormal, int surface)
{
    vec2 encodedNormal = viewNormal.xy * 0.5 + 0.5;
#ifdef GROUND_ON
    return vec4(encodedNormal, 0, 1);
#else
    float inkStrength = (surface == GLOW ? 0.5 : 1.0) * min(outlineThickness * 10.0, 1.0);
    return vec4(encodedNormal, 0.02 + 0.96 * partId, inkStrength);
#endif
}

void main()
{
    int surface = int(surfaceKind + 0.5);
    vec3 normal = normalize(worldNormal);
    vec4 grain = sampleGrain();
    vec3 albedo = baseAlbedo();

    // A cut edge that is thinner than a pixel would alias into dashes, so it fades into the card.
    float edgeVisibility = 1.0;
    if (surface == EDGE)
    {
        float metresPerPixel = max(length(dFdx(worldPosition)), length(dFdy(worldPosition)));
        edgeVisibility = smoothstep(0.3, 1.3, EDGE_WIDTH / metresPerPixel);
        albedo = mix(albedo, _EdgeColor, 0.6 * edgeVisibility);
    }
    albedo = applyGrain(albedo, grain);

    // People get neither snow nor wetness.
#ifndef SKINNED
    float upness = mix(1.0, normal.y, _TerrainYDirectionContribution);
    float exposure = upness > 0.3 ? weatherExposure() : 0.0;
    albedo = applyWeather(albedo, surface, grain, upness, exposure);
#endif

    float sunlight;
    vec3 colour = toneMap(albedo, incomingLight(normal, grain, sunlight));
#if defined(GROUND_ON) && defined(IS_RAINING_ON)
    colour = applyPuddles(colour, grain, exposure);
#endif

    // The part id staggers windows and lamps, so that they light up one after another in the evening.
    if (surface == GLOW)
    {
        float emission = smoothstep(partId * 0.6, partId * 0.6 + 0.3, _NightFactor);
        colour = mix(colour, paintColour * (1.06 + grain.g * 0.25), emission);
    }

    dissolve(paperPosition);
    outColour = vec4(colour, softShadowStrength(surface, sunlight));
    outInkData = encodeInkData(mat3(_View) * normal * edgeVisibility, surface);
}
