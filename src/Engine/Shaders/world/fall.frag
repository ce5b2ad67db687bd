in vec2 place;
flat in vec3 tint;
flat in int kind;
flat in float strength, own;
uniform vec3 _AmbientTint;
uniform sampler2D behind;               // over the ink there is no depth to test against but this picture of it
uniform vec2 _Pixel;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // its alpha takes away the ink of what is behind

const int DROP = 0, FLAKE = 1, LEAF = 2, MIST = 3;

// Mist is cut from tracing paper: a row of humps, the highest in the middle.
float belowHumps()
{
    float across = fract(place.x * 2.6 + own * 9.0) * 2.0 - 1.0;
    return (1.0 - place.x * place.x) * (2.0 - 0.55 * across * across) - 1.0 - place.y;
}

void main()
{
    float inside = kind == DROP ? 1.0 : kind == FLAKE ? 1.0 - length(place) : kind == MIST ? belowHumps() : 1.0 - place.x * place.x - abs(place.y);
    if (inside < 0.0 || gl_FragCoord.z > textureLod(behind, gl_FragCoord.xy * _Pixel, 0.0).r) discard;
    float cover = kind == DROP ? 0.42 * (1.0 - abs(place.y) * 0.6) : kind == MIST ? 0.7 * min(inside * 16.0, 1.0) * min(place.y + 1.0, 1.0) : 0.95;
    colour = shape = vec4(tint * mix(vec3(1), min(_AmbientTint, 1.0), 0.6), cover * strength);
}
