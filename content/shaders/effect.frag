uniform sampler2D picture;
uniform float greyscale;
uniform float rampOffset;
uniform float radius;  // of the blur, in pixels

in vec2 at;
out vec4 pixel;

void main() {
    // Nine looks at a copy whose texels are as large as the steps between them.
    vec2 stride = radius / vec2(textureSize(picture, 0));
    float level = log2(max(radius, 1.0));
    vec3 colour = vec3(0.0);
    for (int y = -1; y <= 1; ++y)
        for (int x = -1; x <= 1; ++x)
            colour += textureLod(picture, at + stride * vec2(x, y), level).rgb *
                      float((2 - abs(x)) * (2 - abs(y))) / 16.0;

    float grey = dot(colour, vec3(0.3, 0.59, 0.11)) + rampOffset;
    pixel = vec4(mix(colour, vec3(grey), greyscale), 1.0);
}
