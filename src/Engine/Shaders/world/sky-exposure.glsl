// Weather occlusion. The scene's depth is rendered once from above, and a point well below that height is under a roof.
uniform sampler2D _GroundDepthTexture;
uniform vec3 _DepthMin = vec3(-1e3);            // world bounds that the depth texture covers
uniform vec3 _DepthMax = vec3(1e3);
uniform float _GroundHeightOffset;              // metres below a roof at which shelter begins
uniform float _GroundHeightSpread = 1.0;        // increase of shelter per metre below that

// Returns 1 under the open sky and 0 under a roof.
float skyExposure(vec3 position)
{
    vec2 mapUv = (position.xz - _DepthMin.xz) / (_DepthMax.xz - _DepthMin.xz);
    float roofHeight = mix(_DepthMax.y, _DepthMin.y, textureLod(_GroundDepthTexture, mapUv, 0.0).r);
    float shelter = clamp((roofHeight - position.y - _GroundHeightOffset) * _GroundHeightSpread, 0.0, 1.0);
    bool isOutsideMap = any(greaterThan(abs(mapUv - 0.5), vec2(0.5)));
    return isOutsideMap ? 1.0 : 1.0 - shelter;
}
