// Material for sprites of light, which brighten whatever lies behind them and leave its ink lines as they are.
in vec2 uv;
flat in vec4 tint;

uniform sampler2D rendererTexture;

layout(location = 0) out vec4 outColour;        // without opacity, colours are added
layout(location = 1) out vec4 outInkData;

void main()
{
    outColour = vec4(texture(rendererTexture, uv).rgb * tint.rgb * tint.a, 0);
    outInkData = vec4(0);
}
