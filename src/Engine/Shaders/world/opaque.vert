// Vertex shader of all opaque meshes: plain, with GPU instancing (INSTANCED), or with skinning by one bone per vertex
// (SKINNED). The enum ShaderVariant describes the other defines.
#include "common.glsl"

layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec3 vertexNormal;
layout(location = 2) in vec2 vertexUv;
layout(location = 3) in vec4 vertexData;        // x: paint index, y: surface kind, z: part id, w: bone index

#ifdef SKINNED
layout(std140) uniform Bones { vec4 boneRows[192]; };   // three rows for each of BoneBuffer.MaxBones matrices
#else
uniform mat4 objectToWorld;
#endif

#ifdef INSTANCED
layout(location = 4) in mat4 instanceTransform;
layout(location = 8) in vec4 instanceShaderData;        // x: paint index, z: random number, y and w: up to the material
flat out vec4 instanceData;
flat out vec2 instanceSize;                             // width and height in metres
#endif

#ifdef TINTED
layout(location = 9) in vec4 vertexBaseColour;
layout(location = 10) in vec3 vertexOutlineColour;
layout(location = 11) in float vertexOutlineThickness;
#endif

uniform mat4 _ViewProjection;
uniform vec3 _Paints[64];
uniform vec4 _BaseColor = vec4(1);
uniform float _LuminosityBoost;
uniform float _OutlineThickness = 0.1;          // 0: no ink line, 0.1: the full line, up to 0.3: a rim around that
uniform vec4 _WindDirection;                    // its length is the wind's strength
uniform float _WindScale = 0.1;
uniform float _WindSpeed = 1.0;
uniform float _WindStrengthModifier = 1.0;
uniform float _WindSoftness;
uniform float _GLOBAL_REFLECTION_OFFSET;        // centimetres by which all reflections lie deeper
uniform float _Y_Offset_Obj;                    // the same for this object alone
uniform float _YPositionOffsetDepthPass;        // metres by which the object is raised in the height map of roofs
uniform float _Inflation;                       // metres by which it is widened there
uniform vec2 _TexelSize;
uniform float _LineWidth;                       // half the width of an ink line in pixels

out vec3 worldPosition;
out vec3 worldNormal;
out vec3 paperPosition;                         // object-space coordinates for the grain, so that it sticks to the mesh
out vec3 paperNormal;
out vec3 paintColour;
out vec2 uv;
flat out float surfaceKind;
flat out float partId;
flat out float outlineThickness;

// Values of the enum Surface.
const float EDGE = 1.0;
const int SWAYS = 16;
const int FLOATS = 32;

const float FAR_BELOW_GROUND = -500.0;          // metres

// Dilates a shape by drawing it several times: instances 0 to 7 are offset in eight directions, and instance 8 stays.
vec2 dilationOffset()
{
    float angle = float(gl_InstanceID) * TAU / 8.0;
    return gl_InstanceID < 8 ? vec2(cos(angle), sin(angle)) : vec2(0);
}

// Returns the horizontal displacement by wind. It depends on the position alone, so that adjoining faces stay joined.
vec2 windOffset(vec3 position)
{
    float time = _UnscaledTime * _WindSpeed;
    float frequency = _WindScale * 10.0;
    vec2 wave = vec2(
        sin(time * 1.3 + (position.x * 0.9 + position.y) * frequency),
        cos(time - position.z * frequency));
    vec2 swing = wave * _WindDirection.xz;
    return swing * 0.028 * _WindStrengthModifier / (1.0 + _WindSoftness) * clamp(position.y, 0.0, 2.0);
}

// Returns the displacement by the swell. What floats is carried round in a circle, and leans as the water slopes. Cards
// that stand one behind the other go round in turn, and so slide against each other.
vec3 swellOffset(vec3 position)
{
    float strength = 0.4 + 0.6 * length(_WindDirection);
    float angle = _UnscaledTime * 1.1 - position.x * 0.7 + position.z * 1.6;
    float slope = 0.035 * cos(angle) * strength;
    float height = clamp(position.y * 6.0, 0.0, 1.0);       // the feet of cards stay on the page
    float rise = 0.05 * (1.0 + sin(angle)) * strength * height;
    return vec3(0.13 * cos(angle) * strength + slope * position.y, rise, 0);
}

// Returns the colour of a paint index. A negative index holds an RGB colour itself: see PaintPalette.ToPaintIndex.
vec3 paintOf(float index)
{
    if (index > -0.5) return _Paints[int(index + 0.5)];

    int rgb = int(-index) - 1;
    return vec3(rgb >> 16, (rgb >> 8) & 255, rgb & 255) / 255.0;
}

void main()
{
    float paintIndex = vertexData.x;
    surfaceKind = vertexData.y;
    partId = vertexData.z;
    paperPosition = vec3(vertexPosition.xy, -vertexPosition.z);
    paperNormal = vertexNormal;
    uv = vertexUv;

    // The three rows of the affine transform to world space.
#ifdef SKINNED
    int firstRow = int(vertexData.w + 0.5) * 3;
    vec4 rowX = boneRows[firstRow];
    vec4 rowY = boneRows[firstRow + 1];
    vec4 rowZ = boneRows[firstRow + 2];
#else
    vec4 rowX = vec4(objectToWorld[0].x, objectToWorld[1].x, objectToWorld[2].x, objectToWorld[3].x);
    vec4 rowY = vec4(objectToWorld[0].y, objectToWorld[1].y, objectToWorld[2].y, objectToWorld[3].y);
    vec4 rowZ = vec4(objectToWorld[0].z, objectToWorld[1].z, objectToWorld[2].z, objectToWorld[3].z);
#endif

#ifdef INSTANCED
    rowX = rowX * instanceTransform;
    rowY = rowY * instanceTransform;
    rowZ = rowZ * instanceTransform;
    instanceData = instanceShaderData;
    instanceSize = vec2(length(vec3(rowX.x, rowY.x, rowZ.x)), length(vec3(rowX.y, rowY.y, rowZ.y)));

    // Each instance gets its own paint, piece of grain and part ids. Cut edges keep the first paint.
    float random = instanceShaderData.z;
    paperPosition = paperPosition * vec3(instanceSize, 0.2) + random * 7.0;
    paintIndex = surfaceKind == EDGE ? 0.0 : instanceShaderData.x;
    partId = fract(random * 13.7 + surfaceKind * 0.3);
#endif

    vec4 localPosition = vec4(vertexPosition, 1);
    worldPosition = vec3(dot(localPosition, rowX), dot(localPosition, rowY), dot(localPosition, rowZ));

    // Dividing each axis by its squared length equals the inverse transpose, as long as there is no shear.
    vec3 axisX = vec3(rowX.x, rowY.x, rowZ.x);
    vec3 axisY = vec3(rowX.y, rowY.y, rowZ.y);
    vec3 axisZ = vec3(rowX.z, rowY.z, rowZ.z);
    worldNormal = axisX * vertexNormal.x / dot(axisX, axisX)
                + axisY * vertexNormal.y / dot(axisY, axisY)
                + axisZ * vertexNormal.z / dot(axisZ, axisZ);

    if (int(surfaceKind + 0.5) >= FLOATS)
    {
        worldPosition += swellOffset(worldPosition);
        surfaceKind -= float(FLOATS);
    }
    if (int(surfaceKind + 0.5) >= SWAYS)
    {
#ifdef TOPDOWN
        worldPosition.y = FAR_BELOW_GROUND;             // flags and leaves keep off neither rain nor snow
#else
        worldPosition.xz += windOffset(worldPosition);
#endif
        surfaceKind -= float(SWAYS);
    }

    paintColour = paintOf(paintIndex) * _BaseColor.rgb * (1.0 + _LuminosityBoost);
    outlineThickness = _OutlineThickness;
#ifdef TINTED
    paintColour *= vertexBaseColour.rgb;
    outlineThickness = vertexOutlineThickness;
#endif

    vec3 drawnPosition = worldPosition;
#ifdef REFLECTED
    drawnPosition.y += 0.01 * (_GLOBAL_REFLECTION_OFFSET + _Y_Offset_Obj);
    gl_ClipDistance[0] = worldPosition.y - 0.01;        // clips at the ground; a discard would disable early-z
#endif
#ifdef TOPDOWN
    drawnPosition += vec3(dilationOffset() * max(_Inflation, 0.0), _YPositionOffsetDepthPass).xzy;
#endif
    gl_Position = _ViewProjection * vec4(drawnPosition, 1);

#ifdef RIM
#ifdef TINTED
    paintColour = vertexOutlineColour;
#else
    paintColour = _OutlineBaseColor;
#endif
    float rimPixels = clamp(outlineThickness * 5.0 - 0.5, 0.0, 1.0) * 4.0 * _LineWidth;
    gl_Position.xy += dilationOffset() * rimPixels * 2.0 * _TexelSize * gl_Position.w;
#endif
}
