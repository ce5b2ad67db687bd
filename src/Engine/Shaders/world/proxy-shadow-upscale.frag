// Brings the soft shadows to full size. Of the four nearest pixels, those count most that show the same surface.
#include "common.glsl"

in vec2 uv;

uniform sampler2D _SourceTex;           // rgb: the light that is left, a: distance to the camera
uniform sampler2D _SceneDepth;
uniform vec2 _ProxyShadowSize;          // pixels of the reduced image
uniform vec2 _NearFar;

layout(location = 0) out vec4 outColour;

void main()
{
    const float TOLERANCE = 0.02;       // of the distance to the camera

    float viewDistance = linearDepth(textureLod(_SceneDepth, uv, 0.0).r, _NearFar);
    vec2 point = uv * _ProxyShadowSize - 0.5;
    ivec2 corner = ivec2(floor(point));
    ivec2 last = ivec2(_ProxyShadowSize) - 1;
    vec2 blend = point - floor(point);

    vec4 sum = vec4(0);
    for (int i = 0; i < 4; i++)
    {
        ivec2 offset = ivec2(i & 1, i >> 1);
        vec4 texel = texelFetch(_SourceTex, clamp(corner + offset, ivec2(0), last), 0);
        vec2 nearness = mix(1.0 - blend, blend, vec2(offset));
        float difference = (texel.a / viewDistance - 1.0) / TOLERANCE;
        float weight = nearness.x * nearness.y / (1.0 + difference * difference) + 1e-5;
        sum += vec4(texel.rgb, 1) * weight;
    }
    outColour = vec4(sum.rgb / sum.a, 1);
}
