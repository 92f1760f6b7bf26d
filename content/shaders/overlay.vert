layout(location = 0) in vec2 place;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 paint;

uniform vec2 size;
uniform bool isDistanceField;

out vec2 at;
out vec4 colour;
flat out float field;

void main() {
    at = uv;
    colour = paint;
    field = float(isDistanceField);
    gl_Position = vec4(place / size * 2.0 - 1.0, 0.0, 1.0);
}
