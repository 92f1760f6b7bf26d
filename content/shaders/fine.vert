// Solid surfaces at the highest quality level.
#include "item.glsl"

out vec3 place, normal, inObject, side, tint;
out vec2 baked;
out vec4 inShadowMap;
flat out float whichShadowMap;
flat out vec4 finish;
out vec3 glow;

const vec2 FIBRES = vec2(0.08, 1.4);       // how wood draws the grain out, along its boards and across

void main() {
    Item item = readItem();
    place = item.place;
    normal = item.normal;
    bool isWood = has(item, WOOD);         // then uv is the place on its board
    inObject = isWood ? vec3(uv * FIBRES, 0.0) : ownPlace;
    side = isWood ? vec3(0.0, 0.0, 1.0) : ownNormal.xyz;
    tint = item.colour.rgb;
    baked = openAndEdge;
    inShadowMap = shadowPlace(item);
    whichShadowMap = float(has(item, IN_FOCUS));
    finish = vec4(item.roughness, item.metalness, item.wears, float(isWood));
    glow = item.glow;
    gl_Position = toScreen * vec4(place, 1.0);
}
