#include "light.glsl"
#include "surface.glsl"
#include "shadow_map.glsl"

in vec3 place, normal, inObject, side, tint;
in vec2 baked;
flat in vec4 finish;
in vec3 glow;
out vec4 pixel;

void main() {
    vec3 facing = abs(side);
    vec2 grainAt = facing.x > facing.y && facing.x > facing.z ? inObject.yz
                   : facing.y > facing.z                      ? inObject.xz
                                                              : inObject.xy;
    vec2 held = clamp(baked, 0.0, 1.0);    // a smoothed edge's pixel can lie outside its triangle
    Finish material = Finish(tint, finish.x, finish.y, polishOf(finish.x));
    Surface surface = Surface(place, normal, grainAt, material, finish.z, finish.w, held.x, held.y);
    pixel = vec4(develop(shade(surface, softShadow()) + glow), 1.0);
}
