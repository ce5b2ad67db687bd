// Uniforms and helpers for all world shaders. Uniforms whose names begin with an underscore come from ShaderValues;
// the current mood sets most of them.
uniform vec3 _SunDirection;             // points towards the sun
uniform vec3 _AmbientTint;              // light on a fully lit surface
uniform vec3 _ShadowColorTop;           // light on a shadowed surface that faces up
uniform vec3 _ShadowColorBottom;        // light on a shadowed surface that faces down
uniform vec3 _ZenithColor;
uniform vec3 _SkyMiddleColor;
uniform vec3 _AmbientLight;             // sky colour at the horizon
uniform vec3 _BottomColor;              // sky colour below the horizon
uniform vec3 _OutlineBaseColor;         // ink colour
uniform vec3 _EdgeColor;                // colour of the pale cut edge of card
uniform float _NightFactor;             // 0 by day, 1 when all lamps and windows are lit
uniform float _GrainStrength;
uniform float _UnscaledTime;            // seconds
uniform vec2 _StageEdge = vec2(-1e4, -2e4);     // world z where the stage starts and ends fading into its margin

// Tiling noise textures. r: paper fibre, g: blotches, b: brush streaks, a: white noise.
uniform sampler2D _GrainTex;            // grain of painted surfaces
uniform sampler2D _GritTex;             // paper grain over the whole image
uniform sampler2D _NoiseTex;            // irregular shapes and borders

const float TAU = 6.2832;
const float GOLDEN_ANGLE = 2.4;         // radians between the samples of a spiral kernel

// Returns a pseudo-random number from 0 to 1.
float hash(float seed) { return fract(sin(seed * 127.1) * 43758.5453); }
float hash(vec2 seed) { return fract(sin(dot(seed, vec2(127.1, 311.7))) * 43758.5453); }

// Returns 1 on the stage and 0 on the printed margin in front of it, which the weather leaves alone.
float stageMask(float z) { return smoothstep(_StageEdge.y, _StageEdge.x, z); }

// A smoothstep that falls from 1 to 0. Swapping the edges of smoothstep itself is undefined behaviour.
float fadeOut(float from, float to, float x) { return 1.0 - smoothstep(from, to, x); }

// Returns the corner of the unit square for a vertex of a quad that is drawn as two triangles (six vertices).
// Bit n of the two masks is the x and the y of vertex n.
vec2 quadCorner(int vertex) { return vec2((ivec2(0x34, 0x1A) >> (vertex % 6)) & 1); }

// Converts a value of a perspective depth buffer to the distance along the view axis in metres.
float linearDepth(float depth, vec2 nearFar)
{
    return nearFar.x * nearFar.y / (nearFar.y - depth * (nearFar.y - nearFar.x));
}
