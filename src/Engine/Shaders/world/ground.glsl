// The ground of a place: one picture, painted as the camera sees it, so that near stones get the most of its dots.
uniform sampler2D _GroundTexture;
uniform vec3 _GroundMap[3];             // from x and z to the dot, before the division
uniform vec4 _WashColor;                // what the paint of the mesh looked like when the picture was painted
uniform vec2 _StageEdge = vec2(-1e4, -2e4); // z from where to where the ground becomes a margin that the weather leaves alone
uniform sampler2D _MirrorTexture;       // the world upside down, for puddles
uniform sampler2D _ShapeTex;            // they stand where its green is bright
uniform vec4 _RimColor;
uniform vec2 _PictureSize;

vec3 groundPaint()
{
    vec3 at = vec3(world.xz, 1);
    vec3 c = texture(_GroundTexture, vec2(dot(_GroundMap[0], at), dot(_GroundMap[1], at)) / dot(_GroundMap[2], at)).rgb;
    return c + (paint - _WashColor.rgb) * _WashColor.a * fadeOut(0.12, 0.17, distance(c, _WashColor.rgb));
}

float onStage() { return smoothstep(_StageEdge.y, _StageEdge.x, world.z); }

float groundCover(float blotch)
{
    float stage = onStage();
    vec2 at = vec2(world.x, -world.z);
    return _GlobalGroundFactor * smoothstep(0.30, 0.42, texture(_NoiseTex, at * 0.045).g + blotch * 0.2 + 0.13 * stage - 0.34 * (1.0 - stage));
}

// Puddles mirror the world and carry the rings of the drops.
vec3 puddles(vec3 shown, vec4 grain, float open)
{
    vec2 at = vec2(world.x, -world.z);
    float pool = smoothstep(0.47, 0.53, texture(_ShapeTex, at * 0.055 + 0.37).g + grain.g * 0.08), wet = _RainFactor * open * onStage();
    shown = mix(shown, shown * _RimColor.rgb, _RimColor.a * wet * 4.0 * pool * (1.0 - pool));
    vec2 cell = floor(at * 2.2), inCell = fract(at * 2.2) - 0.5;
    float age = fract(_UnscaledTime * 0.7 + hash(cell)), ring = abs(length(inCell - (hash(cell + 7.0) - 0.5) * 0.4) - age * 0.34);
    float drop = wet * fadeOut(0.012, 0.030, ring) * (1.0 - age) * step(0.45, hash(cell + 3.0));
    vec3 mirrored = texture(_MirrorTexture, gl_FragCoord.xy / _PictureSize + grain.gb * 0.008 + drop * 0.004).rgb;
    return mix(shown, mirrored * vec3(0.86, 0.90, 0.96), wet * mix(0.14, 0.62, pool)) + drop * 0.22;
}
