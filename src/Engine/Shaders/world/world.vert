// Takes every solid thing to its place: as it is, INSTANCED (many at once), or SKINNED (one bone for each corner).
#include "common.glsl"
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 look;      // paint, surface, part, bone

#ifdef SKINNED
layout(std140) uniform Bones { vec4 boneRows[192]; };
#else
uniform mat4 toWorld;
#endif
#ifdef INSTANCED
layout(location = 4) in mat4 own;       // where this one stands
layout(location = 8) in vec4 ownLook;   // paint, then whatever the material makes of it
flat out vec4 instance;
flat out vec2 instanceSize;             // width and height in metres
#endif
#ifdef DYED
layout(location = 9) in vec4 dye;
layout(location = 10) in vec3 dyedOutline;
layout(location = 11) in float dyedThickness;
#endif

uniform mat4 _ViewProjection;
uniform vec3 _Paints[64];
uniform vec4 _WindDirection;            // as long as the wind is strong
uniform float _WindScale = 0.1, _WindSpeed = 1.0, _WindStrengthModifier = 1.0, _WindSoftness;
uniform vec4 _BaseColor = vec4(1);
uniform float _LuminosityBoost;
uniform float _OutlineThickness = 0.1;  // 0 is no line, 0.1 a whole one, and up to 0.3 there is a rim around that
uniform float _GLOBAL_REFLECTION_OFFSET, _Y_Offset_Obj;     // centimetres by which mirror images lie deeper: all, and this one
uniform float _YPositionOffsetDepthPass, _Inflation;        // how much higher and how much fatter it is as a roof
uniform vec2 _Pixel;
uniform float _LineWidth;

out vec3 world, worldNormal, sheet, sheetNormal, paint;
out vec2 place;
flat out vec4 part;                     // paint, surface, part, thickness of the outline

const int SWAYS = 16;

// A shape grows on all sides when eight copies of it lie around it; the ninth is the shape itself.
vec2 aside()
{
    float angle = float(gl_InstanceID) * 6.2832 / 8.0;
    return gl_InstanceID < 8 ? vec2(cos(angle), sin(angle)) : vec2(0);
}

void main()
{
    sheet = vec3(position.xy, -position.z);
    sheetNormal = normal;
    place = uv;
    part = look;
#ifdef SKINNED
    int bone = int(look.w + 0.5) * 3;
    vec4 x = boneRows[bone], y = boneRows[bone + 1], z = boneRows[bone + 2];
#else
    vec4 x = vec4(toWorld[0].x, toWorld[1].x, toWorld[2].x, toWorld[3].x);
    vec4 y = vec4(toWorld[0].y, toWorld[1].y, toWorld[2].y, toWorld[3].y);
    vec4 z = vec4(toWorld[0].z, toWorld[1].z, toWorld[2].z, toWorld[3].z);
#endif
#ifdef INSTANCED
    x = x * own;
    y = y * own;
    z = z * own;
    instance = ownLook;
    instanceSize = vec2(length(vec3(x.x, y.x, z.x)), length(vec3(x.y, y.y, z.y)));
    sheet = sheet * vec3(instanceSize, 0.2) + ownLook.z * 7.0;
    part.x = look.y == 1.0 ? 0.0 : ownLook.x;
    part.z = fract(ownLook.z * 13.7 + look.y * 0.3);
#endif
    vec4 corner = vec4(position, 1);
    world = vec3(dot(corner, x), dot(corner, y), dot(corner, z));
    vec3 right = vec3(x.x, y.x, z.x), up = vec3(x.y, y.y, z.y), ahead = vec3(x.z, y.z, z.z);
    worldNormal = right * normal.x / dot(right, right) + up * normal.y / dot(up, up) + ahead * normal.z / dot(ahead, ahead);

    if (int(look.y + 0.5) >= SWAYS)     // a function of the place alone, so that neighbouring faces stay together
    {
        float time = _UnscaledTime * _WindSpeed, scale = _WindScale * 10.0;
        vec2 swing = vec2(sin(time * 1.3 + (world.x * 0.9 + world.y) * scale), cos(time - world.z * scale)) * _WindDirection.xz;
        world.xz += swing * 0.028 * _WindStrengthModifier / (1.0 + _WindSoftness) * clamp(world.y, 0.0, 2.0);
        part.y -= float(SWAYS);
    }
    paint = _Paints[int(part.x + 0.5)] * _BaseColor.rgb * (1.0 + _LuminosityBoost);
    part.w = _OutlineThickness;
#ifdef DYED
    paint *= dye.rgb;
    part.w = dyedThickness;
#endif

    vec3 shown = world;
#ifdef MIRRORED
    shown.y += 0.01 * (_GLOBAL_REFLECTION_OFFSET + _Y_Offset_Obj);
    gl_ClipDistance[0] = world.y - 0.01;            // nothing below the ground; a discard would cost early depth tests
#endif
#ifdef FROMABOVE
    shown += vec3(aside() * max(_Inflation, 0.0), _YPositionOffsetDepthPass).xzy;
#endif
    gl_Position = _ViewProjection * vec4(shown, 1);
#ifdef RIM
#ifdef DYED
    paint = dyedOutline;
#else
    paint = _OutlineBaseColor;
#endif
    float width = clamp(part.w * 5.0 - 0.5, 0.0, 1.0) * 4.0 * _LineWidth;
    gl_Position.xy += aside() * width * 2.0 * _Pixel * gl_Position.w;
#endif
}
