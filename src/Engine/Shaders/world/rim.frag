// Fills the rim (an inverted-hull outline) of an object whose outline is thicker than the default ink line.
#include "dissolve.glsl"

in vec3 paintColour;
in vec3 paperPosition;
flat in float partId;

layout(location = 0) out vec4 outColour;
layout(location = 1) out vec4 outInkData;       // xy: view-space normal, z: part id, w: ink strength

void main()
{
    dissolve(paperPosition);
    outColour = vec4(paintColour, 1);
    outInkData = vec4(0.5, 0.5, 0.02 + 0.96 * partId, 0);
}
