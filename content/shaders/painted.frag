#include "picture.glsl"
#include "shadow_map.glsl"

uniform vec2 scanline;                     // its lower edge and its height, in pixels

in vec3 inLight, inShade;
in vec3 atAndAlpha;
flat in vec4 manner;
out vec4 pixel;

void main() {
    vec4 texel = pictureAt(atAndAlpha.xy, manner.x > 0.5);
    float behindFront = (gl_FragCoord.y - scanline.x) / scanline.y;
    float wave = sin(clamp(behindFront, 0.0, 1.0) * 3.14159), band = wave * wave;
    float alpha = max(clamp(atAndAlpha.z, 0.0, 1.0) * texel.a * mix(1.0, band, manner.z), manner.w);
    vec3 colour = mix(inShade, inLight, hardShadow()) * texel.rgb;
    pixel = vec4(colour, manner.y) * alpha;
}
