layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;

uniform mat4 toScreen;
uniform bool isDistanceField;

out vec2 at;
out vec4 colour;
flat out float field;

void main() {
    at = uv;
    colour = paint;
    field = float(isDistanceField);
    gl_Position = toScreen * vec4(place, 0.0, 1.0);
}
