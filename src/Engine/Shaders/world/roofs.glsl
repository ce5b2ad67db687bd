// Where the weather gets to: the world is seen once from above, and whatever lies well below what was seen there is under a roof.
uniform sampler2D _GroundDepthTexture;
uniform vec3 _DepthMin = vec3(-1e3), _DepthMax = vec3(1e3);     // the box that was seen
uniform float _GroundHeightOffset, _GroundHeightSpread = 1.0;   // metres below a roof at which its shelter begins; how quickly that grows

// 1 under the open sky, 0 in the dry.
float openSky(vec3 at)
{
    vec2 place = (at.xz - _DepthMin.xz) / (_DepthMax.xz - _DepthMin.xz);
    float roof = mix(_DepthMax.y, _DepthMin.y, textureLod(_GroundDepthTexture, place, 0.0).r);
    return any(greaterThan(abs(place - 0.5), vec2(0.5))) ? 1.0 : 1.0 - clamp((roof - at.y - _GroundHeightOffset) * _GroundHeightSpread, 0.0, 1.0);
}
