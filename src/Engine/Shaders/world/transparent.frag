// Default material of sprites, lines and particles: texture times tint times ambient light, with premultiplied alpha.
#include "common.glsl"

in vec2 uv;
flat in vec4 tint;

uniform sampler2D rendererTexture;
uniform sampler2D _BaseTexture;
uniform float ambientStrength;

layout(location = 0) out vec4 outColour;
layout(location = 1) out vec4 outInkData;       // only alpha is written: it hides the ink lines behind the quad

void main()
{
    vec3 light = mix(vec3(1), _AmbientTint, ambientStrength);
    outColour = texture(rendererTexture, uv) * vec4(tint.rgb * light, 1) * tint.a;
#ifdef HAS_BaseTexture
    outColour *= texture(_BaseTexture, uv);
#endif
    outInkData = vec4(0, 0, 0, outColour.a);
}
