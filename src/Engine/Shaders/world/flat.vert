// Flat pieces anywhere in the world, one instance each; their corners come from the number of the vertex.
layout(location = 0) in vec3 corner;
layout(location = 1) in vec3 across;
layout(location = 2) in vec3 up;
layout(location = 3) in vec4 source;
layout(location = 4) in vec4 ownTint;
uniform mat4 _View, _ViewProjection;
uniform vec4 _BaseColor = vec4(1);
uniform float _LuminosityBoost, _Alpha = 1.0;
out vec2 place;
flat out vec4 tint;

void main()
{
    vec2 share = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    place = mix(source.xy, source.zw, share);
    tint = ownTint * _BaseColor * vec4(vec3(1.0 + _LuminosityBoost), _Alpha);
    gl_Position = _ViewProjection * vec4(corner + across * share.x + up * share.y, 1);
}
