#include "common.glsl"
in vec2 place;
flat in vec4 tint;
uniform sampler2D picture, _BaseTexture;
uniform float shading;
layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // its alpha takes away the ink of what is behind

void main()
{
    colour = texture(picture, place) * vec4(tint.rgb * mix(vec3(1), _AmbientTint, shading), 1) * tint.a;
#ifdef HAS_BaseTexture
    colour *= texture(_BaseTexture, place);
#endif
    shape = vec4(0, 0, 0, colour.a);
}
