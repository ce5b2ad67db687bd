in vec2 place, point, dial;
flat in vec4 limits, tint;
flat in float angle;
flat in int picture;

uniform sampler2D pictures[2];

out vec4 result;

void main()
{
    // First, for next to a dot that was discarded graphics cards cannot tell how small a picture is seen.
    result = (picture == 0 ? texture(pictures[0], place) : texture(pictures[1], place)) * tint;
    if (any(lessThan(point, limits.xy)) || any(greaterThan(point, limits.zw))) discard;
    if (angle < 1.0 && fract(atan(dial.x, dial.y) / 6.2831853 + 1.0) > angle) discard;
}
