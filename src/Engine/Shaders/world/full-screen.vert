// Draws one full-screen triangle at the far plane or, if there are dirty rectangles, two triangles for each of them.
#include "common.glsl"

uniform int dirtyRectangleCount;
uniform vec4 dirtyRectangles[64];       // bottom left and top right corner in UV

out vec2 uv;

void main()
{
    vec4 rectangle = dirtyRectangles[gl_VertexID / 6];
    vec2 triangleCorner = vec2(gl_VertexID == 2 ? 2 : 0, gl_VertexID == 1 ? 2 : 0);
    uv = dirtyRectangleCount == 0 ? triangleCorner : mix(rectangle.xy, rectangle.zw, quadCorner(gl_VertexID));
    gl_Position = vec4(uv * 2.0 - 1.0, 1, 1);
}
