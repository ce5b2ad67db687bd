// What all shaders of the world may read. The names are those of ShaderValues; the mood of the day sets most of them.
uniform vec3 _SunDirection;             // towards the sun
uniform vec3 _AmbientTint;              // full light
uniform vec3 _ShadowColorTop, _ShadowColorBottom;   // shade, as it falls from above and as the ground throws it back
uniform vec3 _ZenithColor, _SkyMiddleColor, _AmbientLight, _BottomColor;    // the sky from top to horizon, and what is below that
uniform vec3 _OutlineBaseColor;         // ink
uniform vec3 _EdgeColor;                // the pale cut edge of card
uniform float _NightFactor;             // how far lamps and windows are lit
uniform float _GrainStrength, _UnscaledTime;
// Each has fibre in r, blotches in g, brush streaks in b, speckle in a.
uniform sampler2D _GrainTex;            // of paint
uniform sampler2D _GritTex;             // of the sheet of paper that the whole picture is on
uniform sampler2D _NoiseTex;            // for whatever takes an uneven shape

float hash(float n) { return fract(sin(n * 127.1) * 43758.5453); }
float hash(vec2 p) { return fract(sin(dot(p, vec2(127.1, 311.7))) * 43758.5453); }

// From 1 down to 0. What smoothstep makes of edges in falling order is up to the driver.
float fadeOut(float from, float to, float x) { return 1.0 - smoothstep(from, to, x); }

// The corners of a square from 0 to 1, for vertices that come in sixes: two triangles. Each bit is one corner's x, or its y.
vec2 cornerOf(int vertex) { return vec2(ivec2(0x34, 0x1A) >> vertex % 6 & 1); }
