// One triangle that covers the picture, or two for each of some patches of it.
uniform int patchCount;
uniform vec4 patches[16];               // lower left and upper right, from 0 to 1
out vec2 place;

void main()
{
    vec4 part = patches[gl_VertexID / 6];
    int corner = gl_VertexID % 6;
    place = patchCount == 0 ? vec2(corner == 2 ? 2 : 0, corner == 1 ? 2 : 0) : mix(part.xy, part.zw, vec2(0x34 >> corner & 1, 0x1A >> corner & 1));
    gl_Position = vec4(place * 2.0 - 1.0, 1, 1);
}
