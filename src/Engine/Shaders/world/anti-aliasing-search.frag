// Morphological anti-aliasing in one pass, sharper than anti-aliasing-blur.frag: follows each aliased step to both of
// its ends, and blends with the neighbouring pixel by the area that a straight edge would cover.
in vec2 uv;

uniform sampler2D _SceneColor;
uniform vec2 _TexelSize;

layout(location = 0) out vec4 outColour;

const int MAX_SEARCH = 6;               // texels in each direction
const float MIN_CONTRAST = 0.08;        // a smaller difference in luma is no edge

vec3 colourAt(vec2 texelOffset) { return textureLod(_SceneColor, uv + texelOffset * _TexelSize, 0.0).rgb; }
float lumaAt(vec2 texelOffset) { return dot(colourAt(texelOffset), vec3(0.3, 0.6, 0.1)); }

// Searches along an edge for its end. Returns x: the distance in texels, and y: 1 if the colour from the far side of
// the edge crosses over to this side there, else 0.
vec2 findEdgeEnd(vec2 along, vec2 across, float nearLuma, float farLuma)
{
    for (int i = 1; i <= MAX_SEARCH; i++)
    {
        float nearSide = lumaAt(along * float(i));
        float farSide = lumaAt(along * float(i) + across);
        bool hasEnded = (farSide - nearSide) * sign(farLuma - nearLuma) < abs(farLuma - nearLuma) * 0.5;
        bool crossesOver = abs(nearSide - farLuma) < abs(nearSide - nearLuma);
        if (hasEnded) return vec2(float(i) - 0.5, crossesOver ? 1 : 0);
    }
    return vec2(MAX_SEARCH, 0);
}

// Returns the offset of the neighbour that has the given contrast. The order is left, right, below, above.
vec2 neighbourWith(float contrast, vec4 contrasts)
{
    if (contrast == contrasts.x) return vec2(-1, 0);
    if (contrast == contrasts.y) return vec2(1, 0);
    if (contrast == contrasts.z) return vec2(0, -1);
    return vec2(0, 1);
}

void main()
{
    float centre = lumaAt(vec2(0));
    vec4 neighbours = vec4(lumaAt(vec2(-1, 0)), lumaAt(vec2(1, 0)), lumaAt(vec2(0, -1)), lumaAt(vec2(0, 1)));
    vec4 contrasts = abs(neighbours - centre);
    float maxContrast = max(max(contrasts.x, contrasts.y), max(contrasts.z, contrasts.w));
    vec2 across = neighbourWith(maxContrast, contrasts);

    float blend = 0.0;
    if (maxContrast > MIN_CONTRAST)
    {
        float farLuma = lumaAt(across);
        vec2 first = findEdgeEnd(across.yx, across, centre, farLuma);
        vec2 second = findEdgeEnd(-across.yx, across, centre, farLuma);
        bool isFirstNearer = first.x < second.x || (first.x == second.x && first.y > second.y);
        vec2 nearer = isFirstNearer ? first : second;
        blend = nearer.y * max(0.5 - nearer.x / (first.x + second.x), 0.125);
    }

    outColour = vec4(colourAt(across * blend), 1);      // bilinear filtering does the blending
}
