// One quad per instance: a blob shadow that lies on the ground or, with HALO, a billboard around a lamp.
layout(location = 0) in vec4 positionAndYaw;
layout(location = 1) in vec4 parameters;        // shadow: xy are the radii; halo: rgb is the colour, w the radius

uniform mat4 _View;
uniform mat4 _ViewProjection;

out vec2 fromCentre;                    // -1 to 1 across the quad
flat out vec3 tint;

const float HALO_PULL = 0.25;           // metres towards the camera, so that the lamp does not hide its halo
const float SHADOW_LIFT = 0.012;        // metres above the ground, against z-fighting

void main()
{
    fromCentre = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    tint = parameters.rgb;
    vec3 centre = positionAndYaw.xyz;

#ifdef HALO
    vec3 right = vec3(_View[0].x, _View[1].x, _View[2].x);
    vec3 up = vec3(_View[0].y, _View[1].y, _View[2].y);
    vec3 forward = vec3(_View[0].z, _View[1].z, _View[2].z);
    vec3 position = centre + (right * fromCentre.x + up * fromCentre.y) * parameters.w - forward * HALO_PULL;
#else
    vec2 offset = fromCentre * parameters.xy;
    float yaw = positionAndYaw.w;
    vec3 position = centre + vec3(
        offset.x * cos(yaw) + offset.y * sin(yaw),
        SHADOW_LIFT,
        offset.y * cos(yaw) - offset.x * sin(yaw));
#endif

    gl_Position = _ViewProjection * vec4(position, 1);
}
