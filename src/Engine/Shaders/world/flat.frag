#include "common.glsl"
in vec2 place;
flat in vec4 tint;
uniform sampler2D picture;
uniform float shading;
uniform vec4 _BaseColor = vec4(1);
uniform float _Alpha = 1.0;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // its alpha takes away the ink of what is behind

void main()
{
    vec4 own = tint * _BaseColor;
    colour = texture(picture, place) * vec4(own.rgb * mix(vec3(1), _AmbientTint, shading), 1) * own.a * _Alpha;
    shape = vec4(0, 0, 0, colour.a);
}
