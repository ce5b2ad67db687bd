// Soft round things in bulk: shadows that lie on the ground, or with HALO the light around lamps, which faces the viewer.
layout(location = 0) in vec4 spot;      // xyz, turn
layout(location = 1) in vec4 look;      // shadow: both radii; halo: rgb, radius
uniform mat4 _View, _ViewProjection;
out vec2 place;
flat out vec3 tint;

void main()
{
    place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    tint = look.rgb;
#ifdef HALO
    vec3 right = vec3(_View[0].x, _View[1].x, _View[2].x), up = vec3(_View[0].y, _View[1].y, _View[2].y), ahead = vec3(_View[0].z, _View[1].z, _View[2].z);
    vec3 corner = spot.xyz + (right * place.x + up * place.y) * look.w - ahead * 0.25;
#else
    vec2 way = place * look.xy;
    vec3 corner = spot.xyz + vec3(way.x * cos(spot.w) + way.y * sin(spot.w), 0.012, way.y * cos(spot.w) - way.x * sin(spot.w));
#endif
    gl_Position = _ViewProjection * vec4(corner, 1);
}
