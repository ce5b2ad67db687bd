in vec2 place;
flat in vec3 tint;
uniform float _FallKind;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // its alpha takes away the ink of what is behind

void main()
{
    int kind = int(_FallKind + 0.5);
    if (kind == 2 && length(place) > 1.0) discard;
    if (kind == 3 && abs(place.y) > 1.0 - place.x * place.x) discard;
    colour = shape = vec4(tint, kind == 1 ? 0.42 * (1.0 - abs(place.y) * 0.6) : 0.95);
}
