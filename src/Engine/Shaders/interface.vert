// One instance a quad; its four corners come from the number of the vertex.
layout(location = 0) in vec2 corner;
layout(location = 1) in vec2 across;
layout(location = 2) in vec2 up;
layout(location = 3) in vec4 source;
layout(location = 4) in vec4 clip;
layout(location = 5) in vec4 colour;
layout(location = 6) in vec2 sweepAndPicture;

uniform mat4 toPicture;
uniform vec4 light;

out vec2 place, point, dial;
flat out vec4 limits, tint;
flat out float angle;
flat out int picture;

void main()
{
    vec2 share = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    point = corner + across * share.x + up * share.y;
    place = mix(source.xy, source.zw, share);
    dial = share * 2.0 - 1.0;
    limits = clip;
    tint = vec4(colour.rgb * light.rgb * colour.a, colour.a);
    angle = sweepAndPicture.x;
    picture = int(sweepAndPicture.y);
    gl_Position = toPicture * vec4(point, 0.0, 1.0);
}
