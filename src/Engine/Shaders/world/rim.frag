// The plain rim of a thing that has more than the common line.
#include "fade.glsl"
in vec3 paint, sheet;
flat in vec4 part;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;

void main()
{
    fade(sheet);
    colour = vec4(paint, 1);
    shape = vec4(0.5, 0.5, 0.02 + 0.96 * part.z, 0);
}
