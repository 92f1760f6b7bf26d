// A texture's colour and alpha. A distance field is white, with an edge that is one pixel wide at any size.

uniform sampler2D picture;

const float OUTLINE = 128.0 / 255.0;
const float FIELD_TEXELS = 16.0;           // from 0 to 1: twice DistanceField::SPREAD
const float SHARPENING = -0.6;             // levels: small print blurs in the ones that the device would blend

vec4 pictureAt(vec2 at, bool isDistanceField) {
    vec4 texel = texture(picture, isDistanceField ? at / vec2(textureSize(picture, 0)) : at, SHARPENING);
    vec2 across = dFdx(at), upwards = dFdy(at);
    float texelsInPixel = clamp(sqrt(0.5 * (dot(across, across) + dot(upwards, upwards))), 1e-3, FIELD_TEXELS);
    float covered = clamp((texel.r - OUTLINE) * FIELD_TEXELS / texelsInPixel + 0.5, 0.0, 1.0);
    return isDistanceField ? vec4(1.0, 1.0, 1.0, covered) : texel;
}
