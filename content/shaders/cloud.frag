// A cloud: paler above than below, where it takes on the colour of the sky, with wisps that drift over it.
#define OWN_PAINT
#include "../../engine/shaders/world/painted.frag"
uniform vec3 _TopColor = vec3(1);
uniform float _AmbientLightFactor = 0.5;        // how much of the horizon's colour it has
uniform float _Offset, _Speed = 0.1;            // where the wisps are, and how many metres they drift in a second
uniform float _Tile;                            // which wisps
uniform vec4 _Tiling;                           // how much finer they are across and up; how far they are moved

vec3 ownPaint(vec3 card)
{
    vec2 at = (sheet.xy - vec2(_Offset + _Speed * _UnscaledTime, _Tile * 1.7)) * (1.0 + _Tiling.xy) * vec2(0.11, 0.22) + _Tiling.zw;
    float below = fadeOut(0.16, 0.30, sheet.y + (texture(_NoiseTex, at).g - 0.5) * 1.1);
    return mixed(card) * mix(_TopColor, mix(vec3(1), _BottomColor, 0.4), below) * mix(vec3(1), _AmbientLight, _AmbientLightFactor * 0.2);
}
