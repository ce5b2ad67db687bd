// Stateless GPU particles for rain, snow, leaves and mist. Each instance is one PrecipitationVolume, and each six
// vertices are one billboard, whose position follows from its index and the volume's time alone.
#include "common.glsl"
#include "precipitation.glsl"
#include "sky-exposure.glsl"

layout(location = 0) in vec4 volumeOrigin;      // xyz: centre of the volume's floor, w: particle count
layout(location = 1) in vec4 volumeSize;        // xyz: size, w: how often the particles have fallen through
layout(location = 2) in float volumeKind;

uniform mat4 _View;
uniform mat4 _ViewProjection;
uniform vec4 _WindDirection;
uniform vec3 _PrecipitationTints[3];
uniform float _FocusDistance;
uniform float _LampCount;
uniform vec4 _LampPositions[16];
uniform vec4 _LampColors[16];

out vec2 fromCentre;
flat out vec3 tint;
flat out int kind;
flat out float opacity;
flat out float seed;                    // 0 to 1, constant for a particle

// Returns 0 for a particle that the camera sees in front of the printed margin, whose letters have to be read.
float clearOfMargin(vec3 position)
{
    vec3 camera = -_View[3].xyz * mat3(_View);
    float height = camera.y - position.y;
    return height > 0.0 ? stageMask(camera.z + (position.z - camera.z) * camera.y / height) : 1.0;
}

// Returns the light on a snowflake or leaf: that of the lamps around it, and enough daylight to show against the dark.
vec3 lightOnFlake(vec3 position)
{
    vec3 light = mix(vec3(1), min(_AmbientTint, 1.0), 0.3);
    for (int i = 0; i < int(_LampCount); i++)
    {
        float nearness = 1.0 - distance(_LampPositions[i].xyz, position) * _LampPositions[i].w;
        light += _LampColors[i].rgb * smoothstep(0.0, 0.6, nearness);
    }
    return min(light, 1.0);
}

void main()
{
    kind = int(volumeKind + 0.5);
    float index = float(gl_VertexID / 6);
    float volumeSeed = hash(volumeOrigin.xz);
    seed = hash(vec2(index, volumeSeed));

    // Each particle has its own phase and speed, and comes down somewhere else in each cycle.
    float cycles = seed * 7.0 + volumeSize.w * (0.8 + 0.4 * hash(seed));
    float cycle = mod(floor(cycles), 97.0);
    float progress = fract(cycles);
    vec2 random = vec2(hash(vec2(seed, cycle)), hash(vec2(cycle, seed)));
    vec3 position = volumeOrigin.xyz + vec3(random.x - 0.5, 1.0 - progress, random.y - 0.5) * volumeSize.xyz;

    // The count is fractional, so that particles fade in and out as the density changes.
    opacity = clamp((volumeOrigin.w - index - volumeSeed) * 8.0, 0.0, 1.0);

    vec2 halfSize;
    float angle = 0.0;
    vec3 light = mix(vec3(1), min(_AmbientTint, 1.0), 0.6);
    if (kind == MIST)
    {
        halfSize = vec2(1.6 + 1.2 * random.x, 0.3 + 0.2 * random.x);
        position = vec3(position.x + (progress - 0.5) * 5.0, halfSize.y + 2.4 * seed * seed, position.z);
        opacity *= sin(progress * 3.1416);
    }
    else if (kind == DROP)
    {
        angle = 0.2 * _WindDirection.x;
        position.x += (progress - 0.5) * volumeSize.y * tan(angle);
        halfSize = vec2(0.007, 0.22 + 0.2 * seed);
    }
    else
    {
        position.x += (progress - 0.5) * 2.5 * _WindDirection.x + sin(cycles * 19.0) * 0.18;
        angle = cycles * 40.0 * (seed - 0.5);
        halfSize = kind == FLAKE ? vec2(0.02 + 0.034 * pow(hash(random), 2.0)) : vec2(0.07, 0.04);
        halfSize *= clearOfMargin(position);
        light = lightOnFlake(position);

        // Shrinks at both ends of the fall, because beside the stage there is no ground to sink into.
        halfSize *= min(40.0 * progress * (1.0 - progress), 1.0);
    }

    tint = _PrecipitationTints[int(seed * 2.99)] * light;

    // Mist stays behind the stage, clear of faces. Other particles vanish near the camera and under roofs.
    vec3 viewPosition = (_View * vec4(position, 1)).xyz;
    if (kind == MIST) opacity *= smoothstep(2.5, 3.2, viewPosition.z - _FocusDistance);
    else halfSize *= smoothstep(3.0, 9.0, length(viewPosition)) * skyExposure(position);

    // Invisible particles collapse to a point and cost no fill rate.
    fromCentre = quadCorner(gl_VertexID) * 2.0 - 1.0;
    mat2 rotation = mat2(cos(angle), sin(angle), -sin(angle), cos(angle));
    vec2 offset = rotation * (fromCentre * halfSize) * sign(opacity);
    vec3 cameraRight = vec3(_View[0].x, _View[1].x, _View[2].x);
    vec3 cameraUp = vec3(_View[0].y, _View[1].y, _View[2].y);
    gl_Position = _ViewProjection * vec4(position + cameraRight * offset.x + cameraUp * offset.y, 1);
}
