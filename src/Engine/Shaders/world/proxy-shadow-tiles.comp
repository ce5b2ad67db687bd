// Sorts the proxy shapes into screen tiles: one thread group lists the shapes whose shadows may reach its tile.
#include "proxy-shadow.glsl"

layout(local_size_x = 8, local_size_y = 8) in;

layout(std430, binding = 1) writeonly buffer Indices { uint indices[]; };
layout(std430, binding = 2) writeonly buffer Tiles { uvec2 tiles[]; };      // x: first index, y: number of indices
layout(std430, binding = 3) buffer Counter { uint indexCount; };

const int THREADS = 64;
const int PIXELS_PER_THREAD = TILE_SIZE / 8;

shared uint nearest, furthest;                          // depths, as the bits of floats that are not negative
shared uint reachingShapes[MAX_SHAPES / 32];            // one bit for each shape, which keeps them in order

// Finds the range of depths that is seen in the tile, without the sky.
void measureDepth()
{
    uint low = 0xffffffffu, high = 0u;                  // of this thread, because atomics are slow in software
    for (int y = 0; y < PIXELS_PER_THREAD; y++)
    {
        for (int x = 0; x < PIXELS_PER_THREAD; x++)
        {
            uvec2 pixel = gl_WorkGroupID.xy * TILE_SIZE + gl_LocalInvocationID.xy * PIXELS_PER_THREAD + uvec2(x, y);
            vec2 uv = (vec2(pixel) + 0.5) / _ProxyShadowSize;
            float depth = textureLod(_SceneDepth, uv, 0.0).r;
            if (depth >= 1.0 || uv.x > 1.0 || uv.y > 1.0) continue;

            low = min(low, floatBitsToUint(depth));
            high = max(high, floatBitsToUint(depth));
        }
    }
    atomicMin(nearest, low);
    atomicMax(furthest, high);
}

// Returns the bounding sphere of what is seen in the tile.
vec4 boundTile()
{
    vec2 low = vec2(gl_WorkGroupID.xy * TILE_SIZE) / _ProxyShadowSize;
    vec2 high = min(low + float(TILE_SIZE) / _ProxyShadowSize, vec2(1));
    float depths[2] = float[](uintBitsToFloat(nearest), uintBitsToFloat(furthest));

    vec3 corners[8];
    vec3 centre = vec3(0);
    for (int i = 0; i < 8; i++)
    {
        vec2 uv = vec2((i & 1) == 0 ? low.x : high.x, (i & 2) == 0 ? low.y : high.y);
        corners[i] = worldPositionAt(uv, depths[i >> 2]);
        centre += corners[i] / 8.0;
    }

    float radius = 0.0;
    for (int i = 0; i < 8; i++) radius = max(radius, distance(centre, corners[i]));
    return vec4(centre, radius);
}

// Returns whether a sphere may touch the capped cone that holds a shape's shadow.
bool reaches(Shape shape, vec4 sphere)
{
    vec3 direction = lightDirection(shape);
    vec3 fromTip = sphere.xyz - toVector(shape.conePosition);
    float along = dot(fromTip, direction);
    if (along < shape.coneStart - sphere.w || along > shape.coneLength + sphere.w) return false;

    float across = length(fromTip - direction * along);
    return across < (along + sphere.w) * shape.coneSpread + sphere.w;
}

void main()
{
    uint thread = gl_LocalInvocationIndex;
    if (thread == 0u)
    {
        nearest = 0xffffffffu;
        furthest = 0u;
    }
    if (thread < MAX_SHAPES / 32) reachingShapes[thread] = 0u;
    barrier();

    measureDepth();
    barrier();

    bool isSky = nearest > furthest;
    if (!isSky)
    {
        vec4 bounds = boundTile();
        for (uint i = thread; i < MAX_SHAPES; i += THREADS)
        {
            if (shapes[i].coneSpread > 0.0 && reaches(shapes[i], bounds))
                atomicOr(reachingShapes[i / 32u], 1u << (i % 32u));
        }
    }
    barrier();

    if (thread != 0u) return;

    uint count = 0u;
    for (int i = 0; i < MAX_SHAPES / 32; i++) count += bitCount(reachingShapes[i]);

    uint next = atomicAdd(indexCount, count);
    tiles[gl_WorkGroupID.y * uint(_ProxyShadowTiles) + gl_WorkGroupID.x] = uvec2(next, count);
    for (uint i = 0u; i < MAX_SHAPES / 32; i++)
    {
        for (uint bits = reachingShapes[i]; bits != 0u; bits &= bits - 1u)
        {
            indices[next] = i * 32u + uint(findLSB(bits));
            next++;
        }
    }
}
