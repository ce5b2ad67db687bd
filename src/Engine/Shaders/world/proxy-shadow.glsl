// What the shaders for the soft shadows of proxy shapes share. See ProxyShadowRenderFeatureComponent.
#include "common.glsl"

uniform sampler2D _SceneDepth;
uniform mat4 _ClipToWorld;
uniform vec4 _ProxyShadowLight;         // xyz: direction to the sun or, if w is 1, the position of a lamp
uniform vec2 _ProxyShadowSize;          // pixels of the reduced image
uniform float _ProxyShadowTiles;        // number of tiles in a row

const int TILE_SIZE = 32;               // pixels of the reduced image
const int MAX_SHAPES = 1024;

// The kinds of shapes.
const int SPHERE = 1;
const int CAPSULE = 2;
const int BOX = 3;
const int CHEAP_BOX = 4;

// See ProxyShadowEntry. Single floats, because vectors would be aligned differently.
struct Shape
{
    float conePosition[3];
    float coneLength;
    float coneSpread;
    float coneStart;
    float matrix[16];
    float distances[3];
    float colour[3];
};

layout(std430, binding = 0) readonly buffer Shapes { Shape shapes[]; };

vec3 toVector(float values[3]) { return vec3(values[0], values[1], values[2]); }
vec4 rowOf(Shape shape, int row)
{
    int i = row * 4;
    return vec4(shape.matrix[i], shape.matrix[i + 1], shape.matrix[i + 2], shape.matrix[i + 3]);
}

vec3 worldPositionAt(vec2 point, float depth)
{
    vec4 position = _ClipToWorld * vec4(vec3(point, depth) * 2.0 - 1.0, 1);
    return position.xyz / position.w;
}

// Returns the direction in which the light shines at a shape. Only spheres and capsules are lit by lamps.
vec3 lightDirection(Shape shape)
{
    if (_ProxyShadowLight.w == 0.0) return -_ProxyShadowLight.xyz;

    vec3 begin = rowOf(shape, 0).xyz;
    vec3 end = int(shape.matrix[15]) == CAPSULE ? rowOf(shape, 1).xyz : begin;
    return normalize((begin + end) * 0.5 - _ProxyShadowLight.xyz);
}
