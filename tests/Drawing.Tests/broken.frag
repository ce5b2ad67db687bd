#include "broken.glsl"
layout(location = 0) out vec4 colour;
void main() { colour = paint(); }
