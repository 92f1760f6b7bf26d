uniform highp sampler2DShadow shadowMap;

in vec3 inLight, inShade;
in vec4 inShadowMap;
out vec4 pixel;

void main() {
    pixel = vec4(mix(inShade, inLight, textureProj(shadowMap, inShadowMap)), 1.0);
}
