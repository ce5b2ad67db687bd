// Brings a picture that was drawn larger down to size: four looks for a factor of two.
in vec2 place;
uniform sampler2D _PictureColor;
uniform vec2 _Pixel;                    // of the large picture
layout(location = 0) out vec4 colour;

vec4 at(float x, float y) { return texture(_PictureColor, place + vec2(x, y) * 0.5 * _Pixel); }

void main() { colour = (at(1.0, 1.0) + at(-1.0, -1.0) + at(1.0, -1.0) + at(-1.0, 1.0)) * 0.25; }
