// Soft shade in nooks and where things touch: a few looks around each point, at half size.
#include "common.glsl"
in vec2 place;
uniform sampler2D _PictureDepth, _PictureShape;
uniform vec2 _NearFar, _HalfLens;       // tangents of half the lens, across and up
layout(location = 0) out vec4 colour;

vec3 locate(vec2 at)
{
    float depth = texture(_PictureDepth, at).r, far = _NearFar.x * _NearFar.y / (_NearFar.y - depth * (_NearFar.y - _NearFar.x));
    return vec3((at * 2.0 - 1.0) * _HalfLens * far, -far);
}

void main()
{
    vec3 here = locate(place);
    if (-here.z > _NearFar.y * 0.9) { colour = vec4(1); return; }
    vec3 normal = vec3(texture(_PictureShape, place).xy * 2.0 - 1.0, 0);
    normal.z = sqrt(max(0.0, 1.0 - dot(normal.xy, normal.xy)));
    const float REACH = 0.55;
    vec2 size = REACH / (_HalfLens * -here.z) * 0.5;
    float dark = 0.0, turn = hash(mod(gl_FragCoord.xy, 4.0)) * 6.2832;
    for (int i = 0; i < 10; i++)
    {
        float far = (float(i) + 0.6) / 10.0, angle = turn + float(i) * 2.4;
        vec3 way = locate(place + vec2(cos(angle), sin(angle)) * far * size) - here;
        float length_ = length(way);
        dark += max(0.0, dot(normal, way) / (length_ + 0.02) - 0.10) * fadeOut(REACH * 0.2, REACH * 1.3, length_);
    }
    colour = vec4(vec3(clamp(1.0 - dark * 0.17, 0.0, 1.0)), 1);
}
