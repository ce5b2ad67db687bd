// For a picture drawn at its own size: softens stair steps by averaging along an edge, never across it.
in vec2 place;
uniform sampler2D _PictureColor;
uniform vec2 _Pixel;
layout(location = 0) out vec4 colour;

vec3 at(vec2 off) { return texture(_PictureColor, place + off).rgb; }
float grey(vec3 c) { return dot(c, vec3(0.3, 0.6, 0.1)); }
float corner(float x, float y) { return grey(at(vec2(x, y) * _Pixel)); }

void main()
{
    vec3 own = at(vec2(0));
    float a = corner(-1.0, -1.0), b = corner(1.0, -1.0), c = corner(-1.0, 1.0), d = corner(1.0, 1.0), middle = grey(own);
    float low = min(middle, min(min(a, b), min(c, d))), high = max(middle, max(max(a, b), max(c, d)));
    vec2 along = vec2((c + d) - (a + b), (a + c) - (b + d));        // across the slope, so along the edge
    along = clamp(along / (min(abs(along.x), abs(along.y)) + (a + b + c + d) * 0.03 + 0.005), -4.0, 4.0) * _Pixel;
    vec3 near = 0.5 * (at(along * 0.17) + at(along * -0.17));
    vec3 wide = 0.5 * near + 0.25 * (at(along * 0.5) + at(along * -0.5));
    float weight = grey(wide);
    colour = vec4(high - low < 0.06 ? own : weight < low || weight > high ? near : wide, 1);
}
