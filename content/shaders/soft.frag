// Goes with plain.vert at the middle quality level, and at the lowest while the view is at rest.
#include "shadow_map.glsl"

in vec3 inLight, inShade;
out vec4 pixel;

void main() {
    pixel = vec4(mix(inShade, inLight, softShadow()), 1.0);
}
