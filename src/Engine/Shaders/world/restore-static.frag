// Copies colour, ink data and depth from the cached static scene back into the scene buffer.
in vec2 uv;

uniform sampler2D _SceneColor;
uniform sampler2D _SceneInkData;
uniform sampler2D _SceneDepth;

layout(location = 0) out vec4 outColour;
layout(location = 1) out vec4 outInkData;

void main()
{
    outColour = texture(_SceneColor, uv);
    outInkData = texture(_SceneInkData, uv);
    gl_FragDepth = texture(_SceneDepth, uv).r;
}
