// A book: painted card with a title, bands and the genre's mark on its spine. All sizes in metres, so that thick and thin books share one type size.
#define OWN_PAINT
#include "../../engine/shaders/world/painted.frag"
uniform sampler2D _SpineTexture;        // titles in four columns, and the signs of the genres below them

// What makes a book its own: paint, genre, a number by chance, title.

// How much is printed at a place in a cell. Looked up outside of it too: within a branch, graphics cards cannot tell how small it is seen.
float printed(vec2 corner, vec2 size, vec2 at)
{
    return texture(_SpineTexture, (corner + at * size) / 1024.0).a * float(all(lessThan(abs(at - 0.5), vec2(0.5))));
}

vec3 spine(vec3 cover)
{
    float width = instanceSize.x, height = instanceSize.y, own = instance.z;
    vec2 at = vec2(place.x - 1.5, place.y) * instanceSize;
    vec3 light = mix(_EdgeColor, vec3(0.98, 0.82, 0.50), step(0.6, fract(own * 7.3)));
    if (dot(cover, vec3(0.3, 0.6, 0.1)) > 0.5) light = _OutlineBaseColor;
    vec3 c = cover * (1.0 + (fract(own * 31.7) - 0.5) * 0.22), print = light;
    float style = fract(own * 3.1), rule = 0.0;
    if (style < 0.3)
    {
        if (at.y > height * 0.30 && at.y < height * 0.92) { c = mix(c, _EdgeColor, 0.9); print = mix(_OutlineBaseColor, cover, 0.25); }
    }
    else if (style < 0.65) rule = step(abs(at.y - height * 0.94), 0.003) + step(abs(at.y - height * 0.27), 0.003);
    else rule = step(abs(at.y - height * 0.95), 0.006) + step(abs(at.y - height * 0.04), 0.006);
    c = mix(c, light, min(rule, 1.0) * 0.85);

    float length_ = min(height * 0.58, width * 0.82 * 6.4);
    vec2 title = vec2(0.5 - (at.y - height * 0.61) / length_, 0.5 - at.x / (length_ / 6.4));
    c = mix(c, print, printed(vec2(mod(instance.w, 4.0), floor(instance.w / 4.0)) * vec2(256, 40), vec2(256, 40), title));
    float size = min(width * 0.72, 0.05);
    vec2 mark = vec2(at.x, height * 0.155 - at.y) / size + 0.5;
    return mix(c, light, printed(vec2(instance.y * 128.0, 840), vec2(128), mark));
}

vec3 ownPaint(vec3 cover) { return place.x > 0.5 ? spine(cover) : mixed(cover); }
