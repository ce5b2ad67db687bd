// Fast approximate anti-aliasing (FXAA): finds an edge's direction from the luma gradient, and blurs along it.
in vec2 uv;

uniform sampler2D _SceneColor;
uniform vec2 _TexelSize;

layout(location = 0) out vec4 outColour;

const float MIN_CONTRAST = 0.06;        // pixels with a smaller luma range around them are left alone
const float MAX_SPAN = 4.0;             // texels

vec4 colourAt(vec2 uvOffset) { return texture(_SceneColor, uv + uvOffset); }

// Transparency counts as white, so that the dark outline of a cut-out object is smoothed on both sides.
float luma(vec4 colour) { return dot(colour.rgb + 1.0 - colour.a, vec3(0.3, 0.6, 0.1)); }
float lumaAt(float x, float y) { return luma(colourAt(vec2(x, y) * _TexelSize)); }

void main()
{
    vec4 original = colourAt(vec2(0));
    float centre = luma(original);
    float lowerLeft = lumaAt(-1.0, -1.0);
    float lowerRight = lumaAt(1.0, -1.0);
    float upperLeft = lumaAt(-1.0, 1.0);
    float upperRight = lumaAt(1.0, 1.0);
    float minLuma = min(centre, min(min(lowerLeft, lowerRight), min(upperLeft, upperRight)));
    float maxLuma = max(centre, max(max(lowerLeft, lowerRight), max(upperLeft, upperRight)));

    // The edge runs at right angles to the gradient.
    vec2 alongEdge = vec2(
        (upperLeft + upperRight) - (lowerLeft + lowerRight),
        (lowerLeft + upperLeft) - (lowerRight + upperRight));
    float lumaSum = lowerLeft + lowerRight + upperLeft + upperRight;
    float divisor = min(abs(alongEdge.x), abs(alongEdge.y)) + lumaSum * 0.03 + 0.005;
    alongEdge = clamp(alongEdge / divisor, -MAX_SPAN, MAX_SPAN) * _TexelSize;

    // The wide blur is rejected if it leaves the local luma range, because it has then crossed another edge.
    vec4 narrowBlur = 0.5 * (colourAt(alongEdge * 0.17) + colourAt(alongEdge * -0.17));
    vec4 wideBlur = 0.5 * narrowBlur + 0.25 * (colourAt(alongEdge * 0.5) + colourAt(alongEdge * -0.5));
    float wideLuma = luma(wideBlur);
    vec4 blurred = wideLuma < minLuma || wideLuma > maxLuma ? narrowBlur : wideBlur;
    outColour = maxLuma - minLuma < MIN_CONTRAST ? original : blurred;
}
