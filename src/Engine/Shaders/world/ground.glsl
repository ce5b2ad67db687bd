// The part of painted.frag that shades the ground: its texture, its snow cover, and puddles with planar reflections.
// The three textures are those of PaintedGround. Each has the rows of a homography from world (x, z, 1) to (u, v, w).
uniform sampler2D _GroundCloseUpTexture, _GroundExpectedTexture, _GroundOverviewTexture;
uniform vec3 _GroundCloseUpProjection[3], _GroundExpectedProjection[3], _GroundOverviewProjection[3];
uniform vec2 _GroundOrigin;             // world x and z of the ground's object
uniform vec4 _WashColor;                // rgb: the base paint's colour as baked into the texture, a: 1 if there is one
uniform sampler2D _ReflectionTexture;   // result of the planar reflection pass
uniform mat4 _ReflectionViewProjection; // finds the reflection of a point on the ground
uniform sampler2D _ShapeTex;            // puddles lie where the green channel is bright
uniform vec4 _RimColor;                 // multiplied onto the borders of puddles

// Finds this point of the ground in a texture, and returns whether the texture has it.
bool project(vec3 rows[3], out vec2 textureUv)
{
    vec3 point = vec3(worldPosition.xz - _GroundOrigin, 1);
    float w = dot(rows[2], point);
    textureUv = vec2(dot(rows[0], point), dot(rows[1], point)) / w;
    return w > 0.0 && all(lessThan(abs(textureUv - 0.5), vec2(0.5)));
}

vec3 samplePainting()
{
    vec2 textureUv;
    if (project(_GroundCloseUpProjection, textureUv)) return textureLod(_GroundCloseUpTexture, textureUv, 0.0).rgb;
    if (project(_GroundExpectedProjection, textureUv)) return textureLod(_GroundExpectedTexture, textureUv, 0.0).rgb;

    project(_GroundOverviewProjection, textureUv);
    return textureLod(_GroundOverviewTexture, textureUv, 0.0).rgb;
}

vec3 groundAlbedo()
{
    vec3 baked = samplePainting();

    // Texels near the baked base paint (grass, sea) follow that paint's current colour.
    float likeness = fadeOut(0.12, 0.17, distance(baked, _WashColor.rgb));
    return baked + (paintColour - _WashColor.rgb) * _WashColor.a * likeness;
}

// Returns how much snow or foliage covers the ground, from 0 to 1.
float groundCoverage(float blotch)
{
    float stage = stageMask(worldPosition.z);
    vec2 point = vec2(worldPosition.x, -worldPosition.z);
    float amount = texture(_NoiseTex, point * 0.045).g + blotch * 0.2 + 0.13 * stage - 0.34 * (1.0 - stage);
    return _GlobalGroundFactor * smoothstep(0.30, 0.42, amount);
}

// Returns the strength of the expanding ring of a raindrop. A grid cell holds at most one drop.
float rainRipple(vec2 point, float wetness)
{
    vec2 cell = floor(point * 2.2);
    vec2 inCell = fract(point * 2.2) - 0.5;
    float age = fract(_UnscaledTime * 0.7 + hash(cell));
    float distanceToRing = abs(length(inCell - (hash(cell + 7.0) - 0.5) * 0.4) - age * 0.34);
    float hasDrop = step(0.45, hash(cell + 3.0));
    return wetness * fadeOut(0.012, 0.030, distanceToRing) * (1.0 - age) * hasDrop;
}

// Adds puddles to the lit colour: a tinted border, the planar reflection, and ripples.
vec3 applyPuddles(vec3 colour, vec4 grain, float exposure)
{
    vec2 point = vec2(worldPosition.x, -worldPosition.z);
    float puddle = smoothstep(0.47, 0.53, texture(_ShapeTex, point * 0.055 + 0.37).g + grain.g * 0.08);
    float wetness = _RainFactor * exposure * stageMask(worldPosition.z);
    colour = mix(colour, colour * _RimColor.rgb, _RimColor.a * wetness * 4.0 * puddle * (1.0 - puddle));

    float ripple = rainRipple(point, wetness);
    vec4 reflected = _ReflectionViewProjection * vec4(worldPosition, 1);
    vec2 reflectionUv = reflected.xy / reflected.w * 0.5 + 0.5 + grain.gb * 0.008 + ripple * 0.004;
    vec3 reflection = texture(_ReflectionTexture, reflectionUv).rgb * vec3(0.86, 0.90, 0.96);
    return mix(colour, reflection, wetness * mix(0.14, 0.62, puddle)) + ripple * 0.22;
}
