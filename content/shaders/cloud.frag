// Material for clouds: pale above, tinted by the sky below, with noise that drifts over the border between the two.
#define CUSTOM_ALBEDO
#include "../../engine/shaders/world/painted.frag"

uniform vec3 _TopColor = vec3(1);
uniform float _AmbientLightFactor = 0.5;        // how strongly the horizon's colour tints the cloud
uniform float _Offset;                          // horizontal offset of the noise in metres
uniform float _Speed = 0.1;                     // drift of the noise in metres per second
uniform float _Tile;                            // selects a row of the noise, so that clouds differ
uniform vec4 _Tiling;                           // xy: additional frequency of the noise, zw: its UV offset

vec3 customAlbedo(vec3 albedo)
{
    vec2 drift = vec2(_Offset + _Speed * _UnscaledTime, _Tile * 1.7);
    vec2 noiseUv = (paperPosition.xy - drift) * (1.0 + _Tiling.xy) * vec2(0.11, 0.22) + _Tiling.zw;
    float underside = fadeOut(0.16, 0.30, paperPosition.y + (texture(_NoiseTex, noiseUv).g - 0.5) * 1.1);

    vec3 heightTint = mix(_TopColor, mix(vec3(1), _BottomColor, 0.4), underside);
    vec3 horizonTint = mix(vec3(1), _AmbientLight, _AmbientLightFactor * 0.2);
    return varyByPart(albedo) * heightTint * horizonTint;
}
