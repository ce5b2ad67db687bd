// Gouache on card: paint, light in steps, cast shadows, lamps, snow and rain. Writes colour, and the shape that the ink pass reads.
// A shader that defines OWN_PAINT and includes this file mixes its paint itself.
#include "common.glsl"
#include "fade.glsl"
#include "roofs.glsl"
in vec3 world, worldNormal, sheet, sheetNormal, paint;
in vec2 place;
flat in vec4 part;                      // paint, surface, part, thickness of the outline
#ifdef INSTANCED
flat in vec4 instance;
flat in vec2 instanceSize;
#endif

uniform sampler2D _BaseTexture;
uniform sampler2D _ShadingLUT;          // how much light a face gets, from turned away from the sun to facing it
uniform sampler2D _NormalShadingLUT;    // how much of its shade comes from above, from looking down to looking up
uniform vec3 _TerrainColor = vec3(1);   // what has fallen: snow, leaves
uniform float _GlobalGroundFactor, _GlobalSkyFactor, _RainFactor;       // how much of it lies on the ground, and on things; how wet they are
uniform float _TerrainYDirectionContribution = 1.0, _TerrainDepthContribution = 1.0;    // how far it minds slopes, and roofs
uniform float _OpenSky = 1.0;           // 0 where all is indoors
uniform float _GroundNoiseTiling = 1.0, _GroundNoiseStrength;          // how finely, and by how many metres, it is blown about
uniform mat4 _View, _ToShadowMap;
uniform sampler2DShadow _ShadowMap;
uniform float _ShadowSoftness;
uniform float _LampCount;
uniform vec4 _LampPlaces[16];           // xyz, one by its reach
uniform vec4 _LampColors[16];
uniform vec4 _LampFacings[16];          // the half of the world it shines into, and how much gets to the border of that

layout(location = 0) out vec4 colour;
layout(location = 1) out vec4 shape;    // normal as the camera sees it, part, ink

const int EDGE = 1, GLOW = 2, PLAIN = 4;
const float EDGE_WIDTH = 0.05;          // metres of card

// No two parts have quite the same mix.
vec3 mixed(vec3 paint) { return paint * (1.0 + (part.z - 0.5) * 0.10); }

#ifdef OWN_PAINT
vec3 ownPaint(vec3 paint);
#endif
#ifdef GROUND_ON
#include "ground.glsl"
#endif

float lookUp(sampler2D table, float from) { return textureLod(table, vec2(from * 0.5 + 0.5, 0.5), 0.0).r; }

// How much sun gets through to here. The borders are rough, for every dot looks into the map at places of its own.
float sunlight(vec3 normal)
{
#ifdef SOFT_SHADOWS_ON
    const int LOOKS = 6;
#else
    const int LOOKS = 2;
#endif
    vec3 at = (_ToShadowMap * vec4(world + normal * 0.03, 1)).xyz * 0.5 + 0.5;
    if (any(greaterThan(abs(at.xy - 0.5), vec2(0.49)))) return 1.0;
    float sum = 0.0, turn = hash(gl_FragCoord.xy) * 6.2832;
    for (int i = 0; i < LOOKS; i++)
    {
        float far = sqrt((float(i) + 0.5) / float(LOOKS)) * _ShadowSoftness, angle = turn + float(i) * 2.4;
        sum += texture(_ShadowMap, vec3(at.xy + far * vec2(cos(angle), sin(angle)), at.z - 0.0006));
    }
    return smoothstep(0.15, 0.85, sum / float(LOOKS));
}

// Three rings of light around each lamp. At dusk this is a third of all the work, so it does without dividing.
vec3 lamplight(vec3 normal, float blotch)
{
    vec3 light = vec3(0);
    for (int i = 0; i < int(_LampCount); i++)
    {
        vec3 way = _LampPlaces[i].xyz - world;
        float square = dot(way, way), toUnit = inversesqrt(square), near = 1.0 - square * toUnit * _LampPlaces[i].w + blotch * 0.05;
        float rings = dot(clamp(near * vec3(20, 17, 13) - vec3(0, 5.1, 7.5), 0.0, 1.0), vec3(0.28, 0.30, 0.42));
        float turned = clamp(dot(normal, way) * toUnit * 3.0 + 0.65, 0.0, 1.0) * clamp(_LampFacings[i].w - dot(_LampFacings[i].xyz, way) * toUnit * 8.0, 0.0, 1.0);
        light += _LampColors[i].rgb * (rings * turned);
    }
    return light;
}

// How much of the weather gets here.
float exposure()
{
    if (_GlobalGroundFactor + _GlobalSkyFactor + _RainFactor == 0.0) return 1.0;
    float blown = (textureLod(_NoiseTex, world.xz * 0.1 * _GroundNoiseTiling, 0.0).g - 0.5) * _GroundNoiseStrength;
    return _OpenSky * mix(1.0, openSky(world + vec3(blown, 0, blown)), _TerrainDepthContribution);
}

// Bright light levels off without changing its colour.
vec3 expose(vec3 paint, vec3 light)
{
    float peak = max(light.r, max(light.g, light.b));
    if (peak > 1.1) light *= (1.1 + 0.2 * (1.0 - exp((1.1 - peak) * 1.5))) / peak;
    vec3 shown = paint * light;
    peak = max(shown.r, max(shown.g, shown.b));
    return peak > 1.0 ? mix(shown / peak, vec3(1), min((peak - 1.0) * 0.6, 0.35)) : shown;
}

void main()
{
    int surface = int(part.y + 0.5);
    vec3 normal = normalize(worldNormal), side = abs(sheetNormal);
    vec2 at = side.y > side.x && side.y > side.z ? sheet.xz : side.x > side.z ? sheet.zy : sheet.xy;
    vec4 grain = texture(_GrainTex, at * 0.37 + part.z * 5.3) - 0.5;
    grain.r = grain.r * 0.4 + texture(_GrainTex, at * 1.7).r - 0.5;

    // Paint, with blotches, streaks, and the fibre of the paper.
    vec3 c = paint;
#ifdef HAS_BaseTexture
    c *= texture(_BaseTexture, place).rgb;
#endif
    vec3 rough = vec3(0.11, 0.20, 0.07);        // fibre, blotches, streaks
#if defined(GROUND_ON)
    c = mixed(groundPaint());
    rough = vec3(0.09, 0.08, 0.0);
#elif defined(OWN_PAINT)
    c = ownPaint(c);
#else
    c = mixed(c);
#endif
    // A cut edge that is thinner than a dot would be a row of dashes: it fades into the card instead.
    float width = surface == EDGE ? smoothstep(0.3, 1.3, EDGE_WIDTH / max(length(dFdx(world)), length(dFdy(world)))) : 1.0;
    if (surface == EDGE) c = mix(c, _EdgeColor, 0.6 * width);
    float strength = _GrainStrength;
#ifdef SKINNED
    strength *= 0.6;
#endif
    c *= 1.0 + strength * dot(grain.rgb, rough);
    c += strength * grain.g * vec3(0.035, 0.0, -0.035);

    // Snow and rain fall on whatever looks up to the sky; people shake them off.
#ifndef SKINNED
    float up = mix(1.0, normal.y, _TerrainYDirectionContribution), open = up > 0.3 ? exposure() : 0.0;
#ifdef GROUND_ON
    float snow = groundCover(grain.g);
#else
    float snow = surface == GLOW || surface == PLAIN ? 0.0 : _GlobalSkyFactor * smoothstep(0.55, 0.66, up + grain.g * 0.3);
#endif
    c = mix(c, _TerrainColor * (1.0 + grain.r * 0.05), snow * open);
#ifdef IS_RAINING_ON
    c *= mix(vec3(1), c * 0.35 + 0.62, smoothstep(0.3, 0.8, up) * open);    // wet things are darker
#endif
#endif

    // Light in steps: shade, half light, full light. The speckle roughens the borders like a dry brush.
    float facing = dot(normal, normalize(_SunDirection)) + grain.g * 0.10 + grain.a * 0.04;
#ifdef SKINNED
    facing = facing * 0.8 + 0.2;                // light is kind to faces
#endif
    float lit = lookUp(_ShadingLUT, facing) * sunlight(normal);
    vec3 light = mix(_ShadowColorBottom, _ShadowColorTop, lookUp(_NormalShadingLUT, normal.y));
#ifdef SKINNED
    lit = max(lit, 0.3);                        // nobody's face is lost in a shadow, nor cold
    light *= vec3(1.12, 1.02, 0.92);
#endif
    light = mix(light, _AmbientTint, lit) + lamplight(normal, grain.g);
    vec3 shown = expose(c, light);
#if defined(GROUND_ON) && defined(IS_RAINING_ON)
    shown = puddles(shown, grain, open);
#endif

    // Windows and lamps come on one after the other as the evening falls.
    if (surface == GLOW)
        shown = mix(shown, paint * (1.06 + grain.g * 0.25), smoothstep(part.z * 0.6, part.z * 0.6 + 0.3, _NightFactor));

    fade(sheet);
    colour = vec4(shown, 1);
    vec3 seen = mat3(_View) * normal * width;
#ifdef GROUND_ON
    shape = vec4(seen.xy * 0.5 + 0.5, 0, 1);
#else
    shape = vec4(seen.xy * 0.5 + 0.5, 0.02 + 0.96 * part.z, (surface == GLOW ? 0.5 : 1.0) * min(part.w * 10.0, 1.0));
#endif
}
