// Solid surfaces at the highest quality level.
#include "item.glsl"

out vec3 place, normal, inObject, side, tint;
out vec2 baked;
out vec4 inShadowMap;
flat out float whichShadowMap;
flat out vec3 finish;
out vec3 glow;

void main() {
    Item item = readItem();
    place = item.place;
    normal = item.normal;
    inObject = ownPlace;
    side = ownNormal.xyz;
    tint = item.colour.rgb;
    baked = openAndEdge;
    inShadowMap = shadowPlace(item);
    whichShadowMap = float(has(item, IN_FOCUS));
    finish = vec3(item.roughness, item.metalness, item.wears);
    glow = item.glow;
    gl_Position = toScreen * vec4(place, 1.0);
}
