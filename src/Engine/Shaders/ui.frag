// Draws a textured UI quad with premultiplied alpha, cut to its clip rectangle and its radial fill.
in vec2 uv;
in vec2 canvasPosition;
in vec2 fromCentre;
flat in vec4 clipRect;
flat in vec4 tint;
flat in float radialFill;
flat in int textureIndex;

uniform sampler2D textures[TEXTURE_COUNT];        // 2 or 8

out vec4 outColour;

// GLSL 3.30 indexes samplers by constants only. The gradients are taken outside the branches, where they are defined.
vec4 sampleTexture()
{
#if TEXTURE_COUNT > 2
    vec2 dx = dFdx(uv), dy = dFdy(uv);
    switch (textureIndex)
    {
        case 0: return textureGrad(textures[0], uv, dx, dy);
        case 1: return textureGrad(textures[1], uv, dx, dy);
        case 2: return textureGrad(textures[2], uv, dx, dy);
        case 3: return textureGrad(textures[3], uv, dx, dy);
        case 4: return textureGrad(textures[4], uv, dx, dy);
        case 5: return textureGrad(textures[5], uv, dx, dy);
        case 6: return textureGrad(textures[6], uv, dx, dy);
    }
    return textureGrad(textures[7], uv, dx, dy);
#else
    return textureIndex == 0 ? texture(textures[0], uv) : texture(textures[1], uv);
#endif
}

void main()
{
    // Sampled first: after a discard, the derivatives that choose the mip level are undefined for neighbouring pixels.
    outColour = sampleTexture() * tint;

    if (any(lessThan(canvasPosition, clipRect.xy)) || any(greaterThan(canvasPosition, clipRect.zw))) discard;
    if (radialFill < 1.0 && fract(atan(fromCentre.x, fromCentre.y) / 6.2831853 + 1.0) > radialFill) discard;
}
