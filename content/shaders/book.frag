// Material for instanced books: painted card with a title, bands and the genre's symbol on the spine.
// Sizes are in metres, so that thick and thin books share one type size.
// instanceData holds x: paint index, y: genre index plus the spine's roundness from 0 to 1, z: a random number,
// w: title index, or -1 for none.
#define CUSTOM_ALBEDO
#include "../../engine/shaders/world/painted.frag"

uniform sampler2D _SpineTexture;        // atlas with a row of genre symbols, and columns of titles below it

const float TITLE_COLUMNS = 8.0;
const vec2 TITLE_CELL = vec2(256, 40);  // texels
const float TITLE_ASPECT = 6.4;
const float SYMBOL_CELL = 128.0;        // texels

// Returns the coverage of an atlas cell at cellUv, or 0 outside the cell. The texture is sampled outside the cell too,
// because the derivatives that choose the mip level are undefined inside a branch.
float sampleCell(vec2 cellOrigin, vec2 cellSize, vec2 cellUv)
{
    vec2 atlasSize = vec2(textureSize(_SpineTexture, 0));
    float coverage = texture(_SpineTexture, (cellOrigin + cellUv * cellSize) / atlasSize).a;
    bool isInside = all(lessThan(abs(cellUv - 0.5), vec2(0.5)));
    return coverage * float(isInside);
}

// Returns 1 inside a horizontal band and 0 outside it.
float band(float y, float centre, float halfWidth) { return step(abs(y - centre), halfWidth); }

vec3 spineAlbedo(vec3 cover)
{
    float width = instanceSize.x;
    float height = instanceSize.y;
    float genre = floor(instanceData.y);
    float roundness = fract(instanceData.y);
    float random = instanceData.z;
    float title = instanceData.w;
    vec2 point = vec2(uv.x - 1.5, uv.y) * instanceSize;     // from the middle of the spine's lower edge

    // Dark covers are printed in cream or gold, light ones in ink.
    vec3 accent = mix(_EdgeColor, vec3(0.98, 0.82, 0.50), step(0.6, fract(random * 7.3)));
    if (dot(cover, vec3(0.3, 0.6, 0.1)) > 0.5) accent = _OutlineBaseColor;
    vec3 titleColour = accent;
    vec3 albedo = cover * (1.0 + (fract(random * 31.7) - 0.5) * 0.22);

    // Three styles: a paper label, thin bands around the title, or thick bands at both ends.
    float style = fract(random * 3.1);
    float bands = 0.0;
    if (style < 0.3)
    {
        if (point.y > height * 0.30 && point.y < height * 0.92)
        {
            albedo = mix(albedo, _EdgeColor, 0.9);
            titleColour = mix(_OutlineBaseColor, cover, 0.25);
        }
    }
    else if (style < 0.65) bands = band(point.y, height * 0.94, 0.003) + band(point.y, height * 0.27, 0.003);
    else bands = band(point.y, height * 0.95, 0.006) + band(point.y, height * 0.04, 0.006);
    albedo = mix(albedo, accent, min(bands, 1.0) * 0.85);

    // The title runs from the top down.
    float titleLength = min(height * 0.58, width * 0.82 * TITLE_ASPECT);
    vec2 titleUv = vec2(0.5 - (point.y - height * 0.61) / titleLength, 0.5 - point.x / (titleLength / TITLE_ASPECT));
    vec2 titleCell = vec2(mod(title, TITLE_COLUMNS), floor(title / TITLE_COLUMNS));
    vec2 titleOrigin = titleCell * TITLE_CELL + vec2(0, SYMBOL_CELL);
    albedo = mix(albedo, titleColour, sampleCell(titleOrigin, TITLE_CELL, titleUv) * step(0.0, title));

    float symbolSize = min(width * 0.72, 0.05);
    vec2 symbolUv = vec2(point.x, height * 0.155 - point.y) / symbolSize + 0.5;
    albedo = mix(albedo, accent, sampleCell(vec2(genre * SYMBOL_CELL, 0), vec2(SYMBOL_CELL), symbolUv));

    // A round spine darkens towards its edges.
    float fromMiddle = 2.0 * point.x / width;
    return albedo * (1.0 - 0.25 * roundness * fromMiddle * fromMiddle);
}

// The book mesh gives its spine a u from 1 to 2, and all other faces a u of 0.
vec3 customAlbedo(vec3 cover) { return uv.x > 0.5 ? spineAlbedo(cover) : varyByPart(cover); }
