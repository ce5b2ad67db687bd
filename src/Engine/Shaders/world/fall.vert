// What falls from the sky, worked out from the number of the instance alone.
#include "common.glsl"
uniform mat4 _View, _ViewProjection;
uniform vec3 _FallCentre;
uniform float _FallKind;                // 1 rain, 2 snow, 3 leaves
uniform float _WeatherSpeed = 1.0;
uniform vec4 _WindDirection;
uniform vec3 _FallTints[3];
out vec2 place;
flat out vec3 tint;

void main()
{
    float i = float(gl_InstanceID), r0 = hash(i), r1 = hash(i + 0.31), r2 = hash(i + 0.73), r3 = hash(i + 0.17);
    int kind = int(_FallKind + 0.5);
    float speed = (kind == 1 ? 1.3 : 0.12) * _WeatherSpeed;
    vec3 at = _FallCentre + vec3(r0 * 22.0 - 11.0, fract(r1 - _UnscaledTime * speed * (0.8 + 0.4 * r3)) * 9.0, 9.0 - r2 * 18.0);
    place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    vec2 size = kind == 1 ? vec2(0.007, 0.22 + 0.2 * r3) : kind == 2 ? vec2(0.035 + 0.03 * r3) : vec2(0.07, 0.04);
    size *= smoothstep(3.0, 9.0, length((_View * vec4(at, 1)).xyz));        // nothing large in front of the lens
    float turn = kind == 1 ? 0.2 * _WindDirection.x : r3 * 6.2832 + _UnscaledTime * (r0 - 0.5) * 3.0;
    vec2 corner = place * size;
    corner = vec2(corner.x * cos(turn) - corner.y * sin(turn), corner.x * sin(turn) + corner.y * cos(turn));
    tint = _FallTints[int(r0 * 2.99)];
    vec3 right = vec3(_View[0].x, _View[1].x, _View[2].x), up = vec3(_View[0].y, _View[1].y, _View[2].y);
    gl_Position = _ViewProjection * vec4(at + right * corner.x + up * corner.y, 1);
}
