// Draws a textured UI quad with premultiplied alpha, cut to its clip rectangle and its radial fill.
in vec2 uv;
in vec2 canvasPosition;
in vec2 fromCentre;
flat in vec4 clipRect;
flat in vec4 tint;
flat in float radialFill;
flat in int textureIndex;

uniform sampler2D textures[2];

out vec4 outColour;

void main()
{
    // Sampled first: after a discard, the derivatives that choose the mip level are undefined for neighbouring pixels.
    outColour = (textureIndex == 0 ? texture(textures[0], uv) : texture(textures[1], uv)) * tint;

    if (any(lessThan(canvasPosition, clipRect.xy)) || any(greaterThan(canvasPosition, clipRect.zw))) discard;
    if (radialFill < 1.0 && fract(atan(fromCentre.x, fromCentre.y) / 6.2831853 + 1.0) > radialFill) discard;
}
