// What falls from the sky: one instance for each box of air, and six corners for each piece in it, worked out from their numbers alone.
#include "common.glsl"
#include "roofs.glsl"
layout(location = 0) in vec4 middle;    // of the floor of the box; w: how many pieces there are
layout(location = 1) in vec4 size;      // w: how often they have fallen through it
layout(location = 2) in float piece;
uniform mat4 _View, _ViewProjection;
uniform vec4 _WindDirection;
uniform vec3 _FallTints[3];
uniform float _Focus;
out vec2 place;
flat out vec3 tint;
flat out int kind;
flat out float strength, own;

const int DROP = 0, FLAKE = 1, LEAF = 2, MIST = 3;

void main()
{
    kind = int(piece + 0.5);
    float number = float(gl_VertexID / 6), box = hash(middle.xz);
    own = hash(vec2(number, box));
    float way = own * 7.0 + size.w * (0.8 + 0.4 * hash(own)), lap = mod(floor(way), 97.0), fallen = fract(way);
    vec2 lot = vec2(hash(vec2(own, lap)), hash(vec2(lap, own)));        // each time it comes down somewhere else
    vec3 at = middle.xyz + vec3(lot.x - 0.5, 1.0 - fallen, lot.y - 0.5) * size.xyz;
    vec2 half_;
    float turn = 0.0;
    strength = clamp((middle.w - number - box) * 8.0, 0.0, 1.0);        // pieces come and go softly when the weather thickens or thins
    if (kind == MIST)
    {
        half_ = vec2(1.6 + 1.2 * lot.x, 0.3 + 0.2 * lot.x);
        at = vec3(at.x + (fallen - 0.5) * 5.0, half_.y + 2.4 * own * own, at.z);
        strength *= sin(fallen * 3.1416);
    }
    else if (kind == DROP)
    {
        turn = 0.2 * _WindDirection.x;
        at.x += (fallen - 0.5) * size.y * tan(turn);
        half_ = vec2(0.007, 0.22 + 0.2 * own);
    }
    else
    {
        at.x += (fallen - 0.5) * 2.5 * _WindDirection.x + sin(way * 19.0) * 0.18;
        turn = way * 40.0 * (own - 0.5);
        half_ = kind == FLAKE ? vec2(0.035 + 0.03 * own) : vec2(0.07, 0.04);
        half_ *= min(40.0 * fallen * (1.0 - fallen), 1.0);              // beside the page there is no ground to sink into
    }
    vec3 seen = (_View * vec4(at, 1)).xyz;
    if (kind == MIST) strength *= smoothstep(2.5, 3.2, seen.z - _Focus);        // behind the stage, clear of faces
    else half_ *= smoothstep(3.0, 9.0, length(seen)) * openSky(at);             // nothing large in front of the lens
    place = cornerOf(gl_VertexID) * 2.0 - 1.0;
    vec2 off = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * (place * half_) * sign(strength);
    tint = _FallTints[int(own * 2.99)];
    vec3 right = vec3(_View[0].x, _View[1].x, _View[2].x), up = vec3(_View[0].y, _View[1].y, _View[2].y);
    gl_Position = _ViewProjection * vec4(at + right * off.x + up * off.y, 1);
}
