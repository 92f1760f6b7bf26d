#include "item.glsl"

void main() {
    gl_Position = toScreen * vec4(readItem().place, 1.0);
}
