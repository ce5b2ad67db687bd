// Post-process for the hand-drawn look. Applies ambient occlusion, then ink outlines and pale card edges (by edge
// detection on depth, normals and part ids), then distance haze, paper grain and a vignette.
#include "common.glsl"

in vec2 uv;

uniform sampler2D _SceneColor;          // a: how much soft shadows darken the surface
uniform sampler2D _SceneInkData;        // xy: view-space normal, z: part id, w: ink strength
uniform sampler2D _SceneDepth;
uniform sampler2D _OcclusionTexture;
uniform sampler2D _ProxyShadowTexture;  // the soft shadows of proxy shapes; white where there are none
uniform float _ProxyShadowShadowQuality;        // 0 if there are none
uniform vec2 _TexelSize;
uniform vec2 _NearFar;
uniform float _LineWidth;               // half the width of an ink line in pixels
uniform float _FocusDistance;
uniform vec3 _HazeColor;
uniform float _HazeNear;                // metres behind the focus distance where haze begins
uniform float _HazeFar = 100.0;         // metres behind the focus distance where haze is complete
uniform float _HazeStrength;
uniform float _VignetteStrength;
uniform vec4 _LineJitter;               // xy: noise offset; changes a few times a second, so that the lines boil
uniform float _GlobalSquiggelRemovalFactor;     // 1 turns the wobble of the lines off
uniform float _BackgroundOpacity;       // 0 leaves only the objects and their lines

layout(location = 0) out vec4 outColour;

// What edge detection finds at a pixel.
struct Edges
{
    float silhouette;                   // 0 to 1: a step in depth
    float seam;                         // 0 to 1: a change of part id
    float curvature;                    // positive on convex edges, negative in creases
    float inkStrength;
    float nearestDepth;                 // of the four neighbours
};

float depthAt(vec2 point) { return texture(_SceneDepth, point).r; }
vec4 inkDataAt(vec2 point) { return texture(_SceneInkData, point); }

float hazeAt(float viewDistance)
{
    return smoothstep(_HazeNear, _HazeFar, viewDistance - _FocusDistance) * _HazeStrength;
}

// Returns the ambient occlusion, blurred with four taps to hide its noise. 1 is unoccluded.
float blurredOcclusion()
{
    vec2 offset = _TexelSize * 2.0;
    float sum = texture(_OcclusionTexture, uv + offset * vec2(-1, -1)).r
              + texture(_OcclusionTexture, uv + offset * vec2(1, -1)).r
              + texture(_OcclusionTexture, uv + offset * vec2(-1, 1)).r
              + texture(_OcclusionTexture, uv + offset * vec2(1, 1)).r;
    return sum * 0.25;
}

// Returns the pixel's UV displaced by two octaves of noise, so that lines stray from the paint as if drawn by hand.
vec2 wobbledUv(vec2 aspect)
{
    vec2 coarse = texture(_NoiseTex, uv * aspect * 1.3 + _LineJitter.xy).gb - 0.5;
    vec2 fine = texture(_NoiseTex, uv * aspect * 5.0 + _LineJitter.xy).gb - 0.5;
    vec2 wobble = coarse * 2.2 + fine * 1.1;
    return uv + wobble * (1.0 - _GlobalSquiggelRemovalFactor) * _LineWidth * _TexelSize * 1.3;
}

Edges detectEdges(vec2 point, vec2 radius)
{
    vec2 dx = vec2(radius.x, 0);
    vec2 dy = vec2(0, radius.y);
    Edges edges;

    // Depth buffer values are linear across a plane, so their second difference is zero except at steps.
    float centre = depthAt(point);
    float left = depthAt(point - dx);
    float right = depthAt(point + dx);
    float below = depthAt(point - dy);
    float above = depthAt(point + dy);
    float secondDifference = max(abs(left + right - 2.0 * centre), abs(below + above - 2.0 * centre));
    edges.nearestDepth = min(min(left, right), min(below, above));
    edges.silhouette = smoothstep(0.010, 0.030, secondDifference / max(1.0 - edges.nearestDepth, 1e-5));

    vec4 centreData = inkDataAt(point);
    vec4 leftData = inkDataAt(point - dx);
    vec4 rightData = inkDataAt(point + dx);
    vec4 belowData = inkDataAt(point - dy);
    vec4 aboveData = inkDataAt(point + dy);
    vec4 partChange = abs(vec4(leftData.z, rightData.z, belowData.z, aboveData.z) - centreData.z);
    edges.seam = smoothstep(0.004, 0.012, max(max(partChange.x, partChange.y), max(partChange.z, partChange.w)));
    edges.curvature = (rightData.x - leftData.x) + (aboveData.y - belowData.y);     // divergence of the normals
    edges.inkStrength = centreData.w;
    return edges;
}

// Returns the opacity of the ink at the pixel.
float inkAmount(Edges edges, float brushStreak, float isSky)
{
    float crease = fadeOut(-0.55, -0.25, edges.curvature);
    float ink = max(edges.silhouette, edges.seam * 0.62);
    ink = max(ink, crease * 0.35) * min(edges.inkStrength + 0.35, 1.0);
    ink *= (0.86 + brushStreak * 0.5) * min(inkDataAt(uv).w * 2.0, 1.0);

    // The sky gets no haze, so lines that stray onto it are faded by the haze of the object they belong to.
    return ink * (1.0 - isSky * smoothstep(0.35, 1.0, hazeAt(linearDepth(edges.nearestDepth, _NearFar))));
}

void main()
{
    vec2 aspect = vec2(_TexelSize.y / _TexelSize.x, 1);
    float depth = depthAt(uv);
    float viewDistance = linearDepth(depth, _NearFar);
    float isSky = step(0.99999, depth);
    vec4 scene = texture(_SceneColor, uv);
    vec3 colour = scene.rgb;
    vec4 grain = texture(_GritTex, uv * aspect * 2.0) - 0.5;

    if (_ProxyShadowShadowQuality > 0.0)
    {
        vec3 shadow = (1.0 - texture(_ProxyShadowTexture, uv).rgb) * scene.a;
        colour *= mix(vec3(1), _ShadowColorTop * 0.78, shadow);
    }

#ifdef AMBIENT_OCCLUSION
    colour *= mix(_ShadowColorTop * vec3(0.62, 0.58, 0.70), vec3(1), blurredOcclusion());
#endif

    // Lines get thinner with distance.
    Edges edges = detectEdges(wobbledUv(aspect), _TexelSize * _LineWidth * clamp(13.0 / viewDistance, 0.55, 1.5));
    float ink = inkAmount(edges, grain.b, isSky);
    vec3 paleEdge = mix(colour, _EdgeColor * mix(_ShadowColorTop, _AmbientTint, 0.8), 0.45);
    colour = mix(colour, paleEdge, smoothstep(0.22, 0.5, edges.curvature) * (1.0 - ink) * edges.inkStrength);
    colour = mix(colour, mix(_OutlineBaseColor, colour * 0.42, 0.45), clamp(ink, 0.0, 1.0) * 0.9);

    colour = mix(colour, _HazeColor, hazeAt(viewDistance) * (1.0 - isSky));

    float blotch = texture(_GritTex, uv * aspect * 0.7).g - 0.5;
    colour *= 1.0 + _GrainStrength * (grain.r * 0.042 + blotch * 0.03);

    vec2 fromCentre = uv - 0.5;
    float vignette = _VignetteStrength * smoothstep(0.15, 0.62, dot(fromCentre, fromCentre) * 1.6);
    colour *= mix(vec3(1), _ShadowColorTop * 1.05, vignette);

    float opacity = max(1.0 - isSky * (1.0 - clamp(ink, 0.0, 1.0)), _BackgroundOpacity);
    outColour = vec4(colour * opacity, opacity);
}
