// Solid surfaces at the lower quality levels.
#include "light.glsl"
#include "item.glsl"
#include "vertex_light.glsl"

void main() {
    Item item = readItem();
    lightVertex(item);
    gl_Position = toScreen * vec4(item.place, 1.0);
}
