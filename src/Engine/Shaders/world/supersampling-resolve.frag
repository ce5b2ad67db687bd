// Downsamples a supersampled image with four bilinear taps, which is an exact box filter for a factor of two.
in vec2 uv;

uniform sampler2D _SceneColor;
uniform vec2 _TexelSize;                // of the supersampled image

layout(location = 0) out vec4 outColour;

vec4 tap(float x, float y) { return texture(_SceneColor, uv + vec2(x, y) * 0.5 * _TexelSize); }

void main()
{
    outColour = (tap(1.0, 1.0) + tap(-1.0, -1.0) + tap(1.0, -1.0) + tap(-1.0, 1.0)) * 0.25;
}
