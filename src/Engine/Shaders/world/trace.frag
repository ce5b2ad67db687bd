// Against stair steps, keener than smooth.frag: follows each step to both its ends, and mixes in as much as a straight line would cover.
in vec2 place;
uniform sampler2D _PictureColor;
uniform vec2 _Pixel;
layout(location = 0) out vec4 colour;

const int FURTHEST = 6;
const float EDGE = 0.08;

vec3 at(vec2 off) { return textureLod(_PictureColor, place + off * _Pixel, 0.0).rgb; }
float grey(vec2 off) { return dot(at(off), vec3(0.3, 0.6, 0.1)); }

// How many dots the step goes on, and whether at its end the other side comes over to this one.
vec2 follow(vec2 along, vec2 across, float own, float other)
{
    for (int i = 1; i <= FURTHEST; i++)
    {
        float here = grey(along * float(i)), there = grey(along * float(i) + across);
        if ((there - here) * sign(other - own) < abs(other - own) * 0.5) return vec2(float(i) - 0.5, abs(here - other) < abs(here - own) ? 1 : 0);
    }
    return vec2(FURTHEST, 0);
}

void main()
{
    float own = grey(vec2(0));
    vec4 around = vec4(grey(vec2(-1, 0)), grey(vec2(1, 0)), grey(vec2(0, -1)), grey(vec2(0, 1))), gap = abs(around - own);
    float widest = max(max(gap.x, gap.y), max(gap.z, gap.w)), share = 0.0;
    vec2 across = widest == gap.x ? vec2(-1, 0) : widest == gap.y ? vec2(1, 0) : widest == gap.z ? vec2(0, -1) : vec2(0, 1);
    if (widest > EDGE)
    {
        float other = grey(across);
        vec2 a = follow(across.yx, across, own, other), b = follow(-across.yx, across, own, other), nearer = a.x < b.x || a.x == b.x && a.y > b.y ? a : b;
        share = nearer.y * max(0.5 - nearer.x / (a.x + b.x), 0.125);
    }
    colour = vec4(at(across * share), 1);
}
