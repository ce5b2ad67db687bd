// Screen-space ambient occlusion (SSAO) at half resolution. Writes 1 where nothing occludes the surface.
#include "common.glsl"

in vec2 uv;

uniform sampler2D _SceneDepth;
uniform sampler2D _SceneInkData;        // xy: view-space normal
uniform vec2 _NearFar;
uniform vec2 _HalfViewSize;             // tangents of half the horizontal and vertical field of view

layout(location = 0) out vec4 outColour;

const int SAMPLE_COUNT = 10;
const float RADIUS = 0.55;              // metres

// Reconstructs a view-space position from the depth buffer, with z pointing at the viewer.
vec3 viewPositionAt(vec2 point)
{
    float viewDistance = linearDepth(texture(_SceneDepth, point).r, _NearFar);
    return vec3((point * 2.0 - 1.0) * _HalfViewSize * viewDistance, -viewDistance);
}

void main()
{
    vec3 position = viewPositionAt(uv);
    bool isSky = -position.z > _NearFar.y * 0.9;
    if (isSky)
    {
        outColour = vec4(1);
        return;
    }

    vec3 normal = vec3(texture(_SceneInkData, uv).xy * 2.0 - 1.0, 0);
    normal.z = sqrt(max(0.0, 1.0 - dot(normal.xy, normal.xy)));

    // The samples lie on a spiral whose rotation repeats every four pixels; the ink pass blurs that pattern away.
    vec2 uvRadius = RADIUS / (_HalfViewSize * -position.z) * 0.5;
    float rotation = hash(mod(gl_FragCoord.xy, 4.0)) * TAU;
    float occlusion = 0.0;
    for (int i = 0; i < SAMPLE_COUNT; i++)
    {
        float spread = (float(i) + 0.6) / float(SAMPLE_COUNT);
        float angle = rotation + float(i) * GOLDEN_ANGLE;
        vec3 toSample = viewPositionAt(uv + vec2(cos(angle), sin(angle)) * spread * uvRadius) - position;
        float sampleDistance = length(toSample);
        float elevation = max(0.0, dot(normal, toSample) / (sampleDistance + 0.02) - 0.10);
        occlusion += elevation * fadeOut(RADIUS * 0.2, RADIUS * 1.3, sampleDistance);
    }

    outColour = vec4(vec3(clamp(1.0 - occlusion * 0.17, 0.0, 1.0)), 1);
}
