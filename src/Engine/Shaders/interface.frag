in vec2 place, point, dial;
flat in vec4 limits, tint;
flat in float angle;
flat in int picture;

uniform sampler2D pictures[8];

out vec4 result;

// Textures can only be chosen by a number that stands in the source.
vec4 read()
{
    if (picture < 2) return picture == 0 ? texture(pictures[0], place) : texture(pictures[1], place);
    if (picture < 4) return picture == 2 ? texture(pictures[2], place) : texture(pictures[3], place);
    if (picture < 6) return picture == 4 ? texture(pictures[4], place) : texture(pictures[5], place);
    return picture == 6 ? texture(pictures[6], place) : texture(pictures[7], place);
}

void main()
{
    if (any(lessThan(point, limits.xy)) || any(greaterThan(point, limits.zw))) discard;
    if (angle < 1.0 && fract(atan(dial.x, dial.y) / 6.2831853 + 1.0) > angle) discard;
    result = read() * tint;
}
