// The part of painted.frag that lights a surface: cel shading from the sun, shadow mapping, lamps and tone mapping.
uniform sampler2D _ShadingLUT;          // toon ramp: sunlight by the cosine between normal and sun, from -1 to 1
uniform sampler2D _NormalShadingLUT;    // weight of _ShadowColorTop by the normal's y, from -1 to 1
uniform mat4 _WorldToShadowMap;
uniform sampler2DShadow _ShadowMap;
uniform float _ShadowSoftness;          // filter radius in shadow map UV
uniform vec4 _LampGrid[32];             // for each cell of 16 by 8 on the ground, the lamps that reach it, as bits
uniform vec4 _LampGridArea;             // xy: world x and z of the grid's corner, zw: cells per metre
uniform vec4 _LampPositions[16];        // xyz: world position, w: 1 / range
uniform vec4 _LampColors[16];
uniform vec4 _LampDirections[16];       // xyz: axis of the lit hemisphere (0 for all around), w: intensity at its rim

// Samples a lookup table whose input runs from -1 to 1.
float sampleRamp(sampler2D ramp, float x) { return textureLod(ramp, vec2(x * 0.5 + 0.5, 0.5), 0.0).r; }

// Coarse derivatives, which are the default of many GPUs, know only three pixels of a block of two by two.
#ifdef GL_ARB_derivative_control
#define FINE_DFDX dFdxFine
#define FINE_DFDY dFdyFine
#else
#define FINE_DFDX dFdx
#define FINE_DFDY dFdy
#endif

// Returns the mean of a value over the block of two by two pixels that the GPU shades together.
float averageOverBlock(float value)
{
    vec2 toNeighbour = 1.0 - 2.0 * mod(floor(gl_FragCoord.xy), 2.0);
    value += 0.5 * toNeighbour.x * FINE_DFDX(value);
    return value + 0.5 * toNeighbour.y * FINE_DFDY(value);
}

// Returns a point of a spiral that fills the unit circle evenly. With constant arguments, the compiler computes it.
vec2 spiralPoint(int index, int count)
{
    float angle = float(index) * GOLDEN_ANGLE;
    return sqrt((float(index) + 0.5) / float(count)) * vec2(cos(angle), sin(angle));
}

// Returns 1 in the sun and 0 in a cast shadow. Uses percentage-closer filtering (PCF) on a spiral. Four neighbouring
// pixels take turns at its samples and share the result, since so few samples for each pixel would leave speckles.
float sampleShadowMap(vec3 normal)
{
#ifdef SOFT_SHADOWS_ON
    const int SAMPLE_COUNT = 6;
#else
    const int SAMPLE_COUNT = 2;
#endif
    const float NORMAL_BIAS = 0.03;     // metres
    const float DEPTH_BIAS = 0.0006;

    vec3 coords = (_WorldToShadowMap * vec4(worldPosition + normal * NORMAL_BIAS, 1)).xyz * 0.5 + 0.5;
    vec2 turn = mod(floor(gl_FragCoord.xy), 2.0);
    float sum = 0.0;
    for (int i = 0; i < SAMPLE_COUNT; i++)
    {
        const int COUNT = SAMPLE_COUNT * 4;
        vec2 lower = mix(spiralPoint(i * 4, COUNT), spiralPoint(i * 4 + 1, COUNT), turn.x);
        vec2 upper = mix(spiralPoint(i * 4 + 2, COUNT), spiralPoint(i * 4 + 3, COUNT), turn.x);
        vec2 offset = mix(lower, upper, turn.y) * _ShadowSoftness;
        sum += texture(_ShadowMap, vec3(coords.xy + offset, coords.z - DEPTH_BIAS));
    }

    float sunlight = smoothstep(0.15, 0.85, averageOverBlock(sum / float(SAMPLE_COUNT)));
    bool isOutsideMap = any(greaterThan(abs(coords.xy - 0.5), vec2(0.49)));
    return isOutsideMap ? 1.0 : sunlight;
}

// Returns the lamps that may reach the surface, as bits.
int findLamps()
{
    vec2 cell = floor((worldPosition.xz - _LampGridArea.xy) * _LampGridArea.zw);
    if (any(lessThan(cell, vec2(0))) || any(greaterThanEqual(cell, vec2(16, 8)))) return 0;

    int index = int(cell.y * 16.0 + cell.x);
    return int(_LampGrid[index >> 2][index & 3]);
}

// Returns the light of all lamps (point lights), each falling off in three bands.
// At dusk this loop is a third of the frame's work, so it avoids divisions.
vec3 lampLight(vec3 normal, float blotch)
{
    vec3 light = vec3(0);
    for (int lamps = findLamps(), lamp; lamps != 0; lamps -= 1 << lamp)
    {
        lamp = (floatBitsToInt(float(lamps)) >> 23) - 127;      // the highest bit, by the exponent
        vec3 toLamp = _LampPositions[lamp].xyz - worldPosition;
        float distanceSquared = dot(toLamp, toLamp);
        float inverseDistance = inversesqrt(distanceSquared);

        float nearness = 1.0 - distanceSquared * inverseDistance * _LampPositions[lamp].w + blotch * 0.05;
        vec3 bands = clamp(nearness * vec3(20, 17, 13) - vec3(0, 5.1, 7.5), 0.0, 1.0);
        float attenuation = dot(bands, vec3(0.28, 0.30, 0.42));

        float diffuse = clamp(dot(normal, toLamp) * inverseDistance * 3.0 + 0.65, 0.0, 1.0);
        vec4 direction = _LampDirections[lamp];
        float hemisphere = clamp(direction.w - dot(direction.xyz, toLamp) * inverseDistance * 8.0, 0.0, 1.0);
        light += _LampColors[lamp].rgb * (attenuation * (diffuse * hemisphere));
    }
    return light;
}

// Returns all light that reaches the surface, and how much of it is sunlight, from 0 to 1. The grain roughens the
// borders between the steps like a dry brush.
vec3 incomingLight(vec3 normal, vec4 grain, out float sunlight)
{
    float sunCosine = dot(normal, normalize(_SunDirection)) + grain.g * 0.10 + grain.a * 0.04;
#ifdef SKINNED
    sunCosine = sunCosine * 0.8 + 0.2;          // wrap lighting, which flatters faces
#endif

    sunlight = sampleRamp(_ShadingLUT, sunCosine) * sampleShadowMap(normal);
    vec3 shade = mix(_ShadowColorBottom, _ShadowColorTop, sampleRamp(_NormalShadingLUT, normal.y));
#ifdef SKINNED
    sunlight = max(sunlight, 0.3);              // people stay readable in shadow
    shade *= vec3(1.12, 1.02, 0.92);            // and warm
#endif

    return mix(shade, _AmbientTint, sunlight) + lampLight(normal, grain.g);
}

// Multiplies albedo and light, and compresses bright results without shifting their hue.
vec3 toneMap(vec3 albedo, vec3 light)
{
    float peak = max(light.r, max(light.g, light.b));
    if (peak > 1.1) light *= (1.1 + 0.2 * (1.0 - exp((1.1 - peak) * 1.5))) / peak;

    vec3 colour = albedo * light;
    peak = max(colour.r, max(colour.g, colour.b));
    return peak > 1.0 ? mix(colour / peak, vec3(1), min((peak - 1.0) * 0.6, 0.35)) : colour;
}
