#include "light.glsl"
#include "surface.glsl"

uniform highp sampler2DShadow shadowMap;

in vec3 place, normal, inObject, side, tint;
in vec2 baked;
in vec4 inShadowMap;
flat in vec3 finish;
in vec3 glow;
out vec4 pixel;

float softShadow() {
    vec3 at = inShadowMap.xyz / inShadowMap.w;
    vec3 step = vec3(0.5, -0.5, 0.0) / float(textureSize(shadowMap, 0).x);
    return 0.25 * (texture(shadowMap, at + step.xxz) + texture(shadowMap, at + step.xyz)
                 + texture(shadowMap, at + step.yxz) + texture(shadowMap, at + step.yyz));
}

void main() {
    vec3 facing = abs(side);
    vec2 grainAt = facing.x > facing.y && facing.x > facing.z ? inObject.yz : facing.y > facing.z ? inObject.xz : inObject.xy;
    vec2 held = clamp(baked, 0.0, 1.0);    // a smoothed edge's pixel can lie outside its triangle
    Surface surface = Surface(place, normal, grainAt, Finish(tint, finish.x, finish.y), finish.z, held.x, held.y);
    pixel = vec4(develop(shade(surface, softShadow()) + glow), 1.0);
}
