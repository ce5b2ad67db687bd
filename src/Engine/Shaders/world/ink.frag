// Nook shade, ink lines with a wobble, pale paper edges, haze, and one sheet of paper over everything.
#include "common.glsl"
in vec2 place;
uniform sampler2D _PictureColor, _PictureShape, _PictureDepth, _NookTexture;
uniform vec2 _Pixel, _NearFar;
uniform float _LineWidth;               // half the width in pixels
uniform float _Focus;                   // how far away the stage is; haze begins behind it
uniform vec3 _HazeColor;
uniform float _HazeNear, _HazeFar = 100.0, _HazeStrength, _VignetteStrength;
uniform vec4 _LineJitter;               // changes a few times a second: then the hand draws the lines anew
uniform float _GlobalSquiggelRemovalFactor;     // at 1 the hand is steady
layout(location = 0) out vec4 colour;

float depthAt(vec2 at) { return texture(_PictureDepth, at).r; }
vec4 shapeAt(vec2 at) { return texture(_PictureShape, at); }
float distanceOf(float depth) { return _NearFar.x * _NearFar.y / (_NearFar.y - depth * (_NearFar.y - _NearFar.x)); }
float hazeAt(float far) { return smoothstep(_HazeNear, _HazeFar, far - _Focus) * _HazeStrength; }

void main()
{
    vec2 aspect = vec2(_Pixel.y / _Pixel.x, 1);
    float depth = depthAt(place);
    float far = distanceOf(depth), isSky = step(0.99999, depth);
    vec3 c = texture(_PictureColor, place).rgb;
    vec4 grain = texture(_GritTex, place * aspect * 2.0) - 0.5;

#ifdef NOOKS
    vec2 two = _Pixel * 2.0;
    float nook = texture(_NookTexture, place + two * vec2(-1, -1)).r + texture(_NookTexture, place + two * vec2(1, -1)).r
               + texture(_NookTexture, place + two * vec2(-1, 1)).r + texture(_NookTexture, place + two * vec2(1, 1)).r;
    c *= mix(_ShadowColorTop * vec3(0.62, 0.58, 0.70), vec3(1), nook * 0.25);
#endif

    // Lines are looked up a little off their place, so that they stray from the paint like a hand does.
    vec2 stray = (texture(_NoiseTex, place * aspect * 1.3 + _LineJitter.xy).gb - 0.5) * 2.2 + (texture(_NoiseTex, place * aspect * 5.0 + _LineJitter.xy).gb - 0.5) * 1.1;
    vec2 at = place + stray * (1.0 - _GlobalSquiggelRemovalFactor) * _LineWidth * _Pixel * 1.3;
    vec2 reach = _Pixel * _LineWidth * clamp(13.0 / far, 0.55, 1.5), dx = vec2(reach.x, 0), dy = vec2(0, reach.y);
    float here = depthAt(at), left = depthAt(at - dx), right = depthAt(at + dx), below = depthAt(at - dy), above = depthAt(at + dy);
    vec4 shape = shapeAt(at), shapeL = shapeAt(at - dx), shapeR = shapeAt(at + dx), shapeB = shapeAt(at - dy), shapeA = shapeAt(at + dy);
    // A depth buffer is flat on flat surfaces, so its second difference is zero everywhere but at steps.
    float nearest = min(min(left, right), min(below, above));
    float jump = max(abs(left + right - 2.0 * here), abs(below + above - 2.0 * here)) / max(1.0 - nearest, 1e-5);
    float outline = smoothstep(0.010, 0.030, jump);
    vec4 part = abs(vec4(shapeL.z, shapeR.z, shapeB.z, shapeA.z) - shape.z);
    float seam = smoothstep(0.004, 0.012, max(max(part.x, part.y), max(part.z, part.w)));
    float ridge = (shapeR.x - shapeL.x) + (shapeA.y - shapeB.y);        // normals part at an outer edge and meet in an inner one

    float ink = max(outline, seam * 0.62);
    ink = max(ink, fadeOut(-0.55, -0.25, ridge) * 0.35) * min(shape.w + 0.35, 1.0);
    ink *= (0.86 + grain.b * 0.5) * min(shapeAt(place).w * 2.0, 1.0);
    ink *= 1.0 - isSky * smoothstep(0.35, 1.0, hazeAt(distanceOf(nearest)));         // the sky has no haze, but fog swallows the lines that stray onto it
    c = mix(c, mix(c, _EdgeColor * mix(_ShadowColorTop, _AmbientTint, 0.8), 0.45), smoothstep(0.22, 0.5, ridge) * (1.0 - ink) * shape.w);
    c = mix(c, mix(_OutlineBaseColor, c * 0.42, 0.45), clamp(ink, 0.0, 1.0) * 0.9);
    c = mix(c, _HazeColor, hazeAt(far) * (1.0 - isSky));

    c *= 1.0 + _GrainStrength * (grain.r * 0.042 + (texture(_GritTex, place * aspect * 0.7).g - 0.5) * 0.03);
    vec2 off = place - 0.5;
    c *= mix(vec3(1), _ShadowColorTop * 1.05, _VignetteStrength * smoothstep(0.15, 0.62, dot(off, off) * 1.6));
    colour = vec4(c, 1);
}
