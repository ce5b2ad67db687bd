// One triangle that covers the picture, or two for each of some patches of it.
#include "common.glsl"
uniform int patchCount;
uniform vec4 patches[16];               // lower left and upper right, from 0 to 1
out vec2 place;

void main()
{
    vec4 part = patches[gl_VertexID / 6];
    place = patchCount == 0 ? vec2(gl_VertexID == 2 ? 2 : 0, gl_VertexID == 1 ? 2 : 0) : mix(part.xy, part.zw, cornerOf(gl_VertexID));
    gl_Position = vec4(place * 2.0 - 1.0, 1, 1);
}
