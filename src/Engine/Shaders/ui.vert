// Expands one UIQuad per instance into a triangle strip of four vertices.
layout(location = 0) in vec2 quadOrigin;
layout(location = 1) in vec2 quadAxisX;
layout(location = 2) in vec2 quadAxisY;
layout(location = 3) in vec4 quadUvRect;
layout(location = 4) in vec4 quadClipRect;
layout(location = 5) in vec4 quadColour;
layout(location = 6) in vec2 quadFillAndTexture;

uniform vec2 screenSize;                // in pixels

out vec2 uv;
out vec2 canvasPosition;
out vec2 fromCentre;                    // -1 to 1 across the quad
flat out vec4 clipRect;
flat out vec4 tint;
flat out float radialFill;
flat out int textureIndex;

void main()
{
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    canvasPosition = quadOrigin + quadAxisX * corner.x + quadAxisY * corner.y;
    uv = mix(quadUvRect.xy, quadUvRect.zw, corner);
    fromCentre = corner * 2.0 - 1.0;
    clipRect = quadClipRect;
    tint = vec4(quadColour.rgb * quadColour.a, quadColour.a);
    radialFill = quadFillAndTexture.x;
    textureIndex = int(quadFillAndTexture.y);
    gl_Position = vec4(canvasPosition / screenSize * 2.0 - 1.0, 0.0, 1.0);
}
