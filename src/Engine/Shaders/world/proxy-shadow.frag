// Shades the soft shadows of proxy shapes at a reduced resolution. Each shape hides a part of the light, which is seen
// from the surface as a disc in the sky.
#include "proxy-shadow.glsl"

in vec2 uv;

layout(std430, binding = 1) readonly buffer Indices { uint indices[]; };
layout(std430, binding = 2) readonly buffer Tiles { uvec2 tiles[]; };       // x: first index, y: number of indices

uniform float _ProxyShadowAngle;        // half the angular size of the light, in radians
uniform float _ProxyShadowStrength;
uniform float _ProxyShadowRange;        // how far a lamp reaches, in metres
uniform float _ProxyShadowIsIndirect;
uniform vec2 _NearFar;
uniform mat4 _View;
uniform sampler2D _SceneInkData;        // xy: view-space normal

layout(location = 0) out vec4 outColour;            // rgb: the light that is left, a: distance to the camera

// Returns the part of the light that a sphere hides.
float hiddenBySphere(vec3 toCentre, float radius, vec3 toLight)
{
    float centreDistance = max(length(toCentre), radius);
    float sine = radius / centreDistance;
    float size = asin(sine);
    float angle = acos(clamp(dot(toCentre, toLight) / centreDistance, -1.0, 1.0));
    float overlap = fadeOut(abs(_ProxyShadowAngle - size), _ProxyShadowAngle + size, angle);
    return overlap * min((1.0 - sqrt(1.0 - sine * sine)) / (1.0 - cos(_ProxyShadowAngle)), 1.0);
}

// Returns the point of a capsule's axis that lies closest to the way to the light.
vec3 closestOnAxis(vec3 begin, vec3 end, vec3 position, vec3 toLight)
{
    vec3 axis = end - begin;
    vec3 toBegin = begin - position;
    vec3 axisAcross = axis - toLight * dot(axis, toLight);
    vec3 beginAcross = toBegin - toLight * dot(toBegin, toLight);
    float t = -dot(beginAcross, axisAcross) / max(dot(axisAcross, axisAcross), 1e-5);
    return begin + axis * clamp(t, 0.0, 1.0);
}

float distanceToBox(vec3 position, vec3 halfSize)
{
    vec3 outside = abs(position) - halfSize;
    return length(max(outside, 0.0)) + min(max(outside.x, max(outside.y, outside.z)), 0.0);
}

// Returns the part of the light that a box with rounded edges hides: all of it at the box, and less further away.
float hiddenByBox(vec3 position, vec3 toLight, vec3 halfSize, float reach)
{
    float softness = reach * mix(0.5, 1.0, _ProxyShadowAngle / (TAU / 4.0));
    vec3 towardsLight = position + toLight * softness * 0.5;
    float rounding = 0.7 * min(halfSize.x, min(halfSize.y, halfSize.z));
    float boxDistance = distanceToBox(towardsLight, halfSize - rounding) - rounding;

    // Whatever is lower than the surface, as seen from the light, hides nothing.
    vec3 toBox = clamp(towardsLight, -halfSize, halfSize) - position;
    float isTowardsLight = smoothstep(0.0, 0.3, dot(toBox, toLight) / (length(toBox) + 0.01));
    return fadeOut(-0.5 * softness, softness, boxDistance) * isTowardsLight;
}

// Returns the normal of the surface that is seen at a point of the image.
vec3 worldNormalAt(vec2 point)
{
    vec2 across = textureLod(_SceneInkData, point, 0.0).xy * 2.0 - 1.0;
    return vec3(across, -sqrt(max(1.0 - dot(across, across), 0.0))) * mat3(_View);      // the inverse rotation
}

// Returns the part of the light that a shape hides from a point of a surface, from 0 to 1.
float hiddenByShape(Shape shape, vec3 position, vec3 normal)
{
    vec3 toLight = _ProxyShadowLight.w == 0.0 ? _ProxyShadowLight.xyz : normalize(_ProxyShadowLight.xyz - position);
    int kind = int(shape.matrix[15]);
    float hidden, shapeDistance;
    vec3 toCentre;                      // in the local space of a box
    if (kind == SPHERE || kind == CAPSULE)
    {
        vec4 sphere = rowOf(shape, 0);
        vec3 centre = sphere.xyz;
        if (kind == CAPSULE) centre = closestOnAxis(centre, rowOf(shape, 1).xyz, position, toLight);

        float radius = _ProxyShadowIsIndirect > 0.0 ? sphere.w * 0.5 : sphere.w;
        toCentre = centre - position;
        hidden = hiddenBySphere(toCentre, radius, toLight);
        shapeDistance = length(toCentre) - radius;
    }
    else
    {
        vec4 x = rowOf(shape, 0), y = rowOf(shape, 1), z = rowOf(shape, 2);
        vec3 halfSize = vec3(x.w, y.w, z.w);
        vec3 localPosition = x.xyz * position.x + y.xyz * position.y + z.xyz * position.z + rowOf(shape, 3).xyz;
        vec3 localToLight = x.xyz * toLight.x + y.xyz * toLight.y + z.xyz * toLight.z;
        toCentre = -localPosition;
        normal = x.xyz * normal.x + y.xyz * normal.y + z.xyz * normal.z;
        shapeDistance = distanceToBox(localPosition, halfSize);
        hidden = kind == BOX
            ? hiddenByBox(localPosition, localToLight, halfSize, shape.distances[1])
            : hiddenBySphere(-localPosition / halfSize, 1.0, normalize(localToLight / halfSize));
    }

    // The object itself gets no shadow from its shape: its surface lies in the shape, or faces away from it.
    hidden *= smoothstep(-shape.distances[0], 0.0, shapeDistance);
    hidden *= smoothstep(-0.5, -0.15, dot(toCentre, normal) / (length(toCentre) + 0.1));
    if (_ProxyShadowIsIndirect > 0.0) hidden *= fadeOut(0.0, shape.distances[1], shapeDistance);

    // No shadow leaves its cone, or the borders of tiles would show.
    vec3 direction = lightDirection(shape);
    vec3 fromTip = position - toVector(shape.conePosition);
    float along = dot(fromTip, direction);
    float across = length(fromTip - direction * along);
    float edge = max(across / max(along * shape.coneSpread, 1e-5), along / shape.coneLength);
    return hidden * fadeOut(0.7, 1.0, edge);
}

void main()
{
    float depth = textureLod(_SceneDepth, uv, 0.0).r;
    outColour = vec4(1, 1, 1, linearDepth(depth, _NearFar));
    if (depth >= 1.0) return;

    vec3 position = worldPositionAt(uv, depth);
    vec3 normal = worldNormalAt(uv);
    float strength = _ProxyShadowStrength;
    float lampDistance = distance(position, _ProxyShadowLight.xyz);
    if (_ProxyShadowRange > 0.0) strength *= fadeOut(0.3, 1.0, lampDistance / _ProxyShadowRange);

    // The square root of the squares' sum joins shadows softly, and hardly darkens where they overlap.
    ivec2 tile = ivec2(gl_FragCoord.xy) / TILE_SIZE;
    uvec2 list = tiles[tile.y * int(_ProxyShadowTiles) + tile.x];
    vec3 sum = vec3(0);
    for (uint i = list.x; i < list.x + list.y; i++)
    {
        Shape shape = shapes[indices[i]];
        vec3 hidden = hiddenByShape(shape, position, normal) * (1.0 - toVector(shape.colour));
        sum += hidden * hidden;
    }
    vec3 hidden = min(sqrt(sum), vec3(1));
    outColour.rgb = 1.0 - strength * hidden * (2.0 - hidden);
}
