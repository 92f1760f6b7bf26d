#include "picture.glsl"

in vec2 at;
in vec4 colour;
flat in float field;
out vec4 pixel;

void main() {
    vec4 shown = clamp(colour, 0.0, 1.0) * pictureAt(at, field > 0.5);
    pixel = vec4(shown.rgb * shown.a, shown.a);
}
