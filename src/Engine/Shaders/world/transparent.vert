// Expands one WorldQuad per instance into a triangle strip of four vertices.
layout(location = 0) in vec3 quadOrigin;
layout(location = 1) in vec3 quadAxisX;
layout(location = 2) in vec3 quadAxisY;
layout(location = 3) in vec4 quadUvRect;
layout(location = 4) in vec4 quadColour;

uniform mat4 _ViewProjection;
uniform vec4 _BaseColor = vec4(1);
uniform float _LuminosityBoost;
uniform float _Alpha = 1.0;

out vec2 uv;
flat out vec4 tint;

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    uv = mix(quadUvRect.xy, quadUvRect.zw, corner);
    tint = quadColour * _BaseColor * vec4(vec3(1.0 + _LuminosityBoost), _Alpha);
    gl_Position = _ViewProjection * vec4(quadOrigin + quadAxisX * corner.x + quadAxisY * corner.y, 1);
}
