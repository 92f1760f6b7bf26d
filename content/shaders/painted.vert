// All that is not plain and solid: texts, pictures, glows, highlights, and whatever is unlit or blends.
#include "light.glsl"
#include "item.glsl"
#include "vertex_light.glsl"

out vec3 atAndAlpha;
flat out vec4 manner;                      // each 0 or 1: distance field, covers what is behind, scanline, opaque

const float PATTERNS_IN_METRE = 10.0;
const float PRINT_LIFT = 1e-5;             // what blends wins over a surface that it lies in

vec2 patternPlace() {
    vec3 facing = abs(ownNormal.xyz);
    vec2 at = facing.x > facing.y && facing.x > facing.z ? ownPlace.yz
              : facing.y > facing.z                      ? ownPlace.xz
                                                         : ownPlace.xy;
    return at * PATTERNS_IN_METRE;
}

void main() {
    Item item = readItem();
    item.place += item.normal * item.outline;
    if (has(item, TWO_SIDED)) item.normal = faceforward(item.normal, item.place - eye, item.normal);
    lightVertex(item);
    if (has(item, UNLIT)) inLight = inShade = item.glow;

    atAndAlpha = vec3(has(item, PATTERN) ? patternPlace() : uv, item.colour.a);
    manner = vec4(has(item, DISTANCE_FIELD), !has(item, ADDITIVE), has(item, SCANLINE), has(item, OPAQUE));
    gl_Position = toScreen * vec4(item.place, 1.0);
    if (!has(item, OPAQUE)) gl_Position.z -= PRINT_LIFT;
    if (has(item, ON_TOP)) gl_Position.z = mix(-gl_Position.w, gl_Position.z, 0.001);
}
