// The plain rim of a thing that has more than the common line.
in vec3 paint;
flat in vec4 part;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;

void main()
{
    colour = vec4(paint, 1);
    shape = vec4(0.5, 0.5, 0.02 + 0.96 * part.z, 0);
}
