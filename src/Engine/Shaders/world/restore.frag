// Brings back a part of the finished world: colour, shape and depth.
in vec2 place;
uniform sampler2D _PictureColor, _PictureShape, _PictureDepth;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;

void main()
{
    colour = texture(_PictureColor, place);
    shape = texture(_PictureShape, place);
    gl_FragDepth = texture(_PictureDepth, place).r;
}
