// Cuts the shape of a raindrop, snowflake, leaf or patch of mist out of a billboard.
#include "precipitation.glsl"

in vec2 fromCentre;                     // -1 to 1 across the billboard
flat in vec3 tint;
flat in int kind;
flat in float opacity;
flat in float seed;

uniform vec2 _TexelSize;
uniform sampler2D sceneDepth;           // for a manual depth test where the target has no depth buffer

layout(location = 0) out vec4 outColour;
layout(location = 1) out vec4 outInkData;       // only alpha is written: it hides the ink lines behind the particle

// Returns how far the pixel lies inside the particle's shape; negative outside.
float insideShape()
{
    if (kind == DROP) return 1.0;
    if (kind == FLAKE) return 1.0 - length(fromCentre);
    if (kind == LEAF) return 1.0 - fromCentre.x * fromCentre.x - abs(fromCentre.y);

    // Mist is a row of humps, the highest in the middle.
    float hump = fract(fromCentre.x * 2.6 + seed * 9.0) * 2.0 - 1.0;
    return (1.0 - fromCentre.x * fromCentre.x) * (2.0 - 0.55 * hump * hump) - 1.0 - fromCentre.y;
}

float coverage(float inside)
{
    if (kind == DROP) return 0.42 * (1.0 - abs(fromCentre.y) * 0.6);
    if (kind == MIST) return 0.7 * min(inside * 16.0, 1.0) * min(fromCentre.y + 1.0, 1.0);
    if (kind == FLAKE) return 0.95 * min(inside * mix(1.2, 3.5, seed), 1.0);        // some are soft, some crisp
    return 0.95;
}

void main()
{
    float inside = insideShape();
    if (inside < 0.0 || gl_FragCoord.z > textureLod(sceneDepth, gl_FragCoord.xy * _TexelSize, 0.0).r) discard;

    vec4 colour = vec4(tint, coverage(inside) * opacity);
    outColour = colour;
    outInkData = colour;
}
