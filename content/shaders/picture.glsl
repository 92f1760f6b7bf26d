// A texture's colour and alpha. A distance field is white, with an edge that is one pixel wide at any size.

uniform sampler2D picture;

const float OUTLINE = 128.0 / 255.0;

vec4 pictureAt(vec2 at, bool isDistanceField) {
    vec4 texel = texture(picture, isDistanceField ? at / vec2(textureSize(picture, 0)) : at);
    float perPixel = max(length(vec2(dFdx(texel.r), dFdy(texel.r))), 1e-4);
    return isDistanceField ? vec4(1.0, 1.0, 1.0, clamp((texel.r - OUTLINE) / perPixel + 0.5, 0.0, 1.0)) : texel;
}
