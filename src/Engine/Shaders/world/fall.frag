in vec2 place;
flat in vec3 tint;
flat in int kind;
flat in float strength;
uniform vec3 _AmbientTint;
uniform sampler2D behind;               // over the ink there is no depth to test against but this picture of it
uniform vec2 _Pixel;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // its alpha takes away the ink of what is behind

const int DROP = 0, FLAKE = 1, LEAF = 2, MIST = 3;

void main()
{
    float inside = kind == DROP ? 1.0 : kind == FLAKE ? 1.0 - length(place) : 1.0 - place.x * place.x - abs(place.y);
    if (inside < 0.0 || gl_FragCoord.z > textureLod(behind, gl_FragCoord.xy * _Pixel, 0.0).r) discard;
    float cover = kind == DROP ? 0.42 * (1.0 - abs(place.y) * 0.6) : kind == MIST ? 0.5 * min(inside * 6.0, 1.0) : 0.95;
    colour = shape = vec4(tint * mix(vec3(1), min(_AmbientTint, 1.0), 0.6), cover * strength);
}
