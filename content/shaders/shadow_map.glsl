// How much of the key light arrives at a pixel.

uniform highp sampler2DArrayShadow shadowMap;

in vec4 inShadowMap;
flat in float whichShadowMap;

vec4 shadowLookUp() {
    vec3 at = inShadowMap.xyz / inShadowMap.w;
    return vec4(at.xy, whichShadowMap, at.z);
}

float hardShadow() {
    return texture(shadowMap, shadowLookUp());
}

float softShadow() {
    vec4 at = shadowLookUp();
    vec3 step = vec3(0.55, 1.1, 0.0) / float(textureSize(shadowMap, 0).x);
    vec4 one = step.xyzz, other = vec4(step.y, -step.x, 0.0, 0.0);
    return 0.25 * (texture(shadowMap, at + one) + texture(shadowMap, at - one)
                 + texture(shadowMap, at + other) + texture(shadowMap, at - other));
}
