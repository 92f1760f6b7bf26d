// The light of a whole vertex, ready for the screen: all that is left for a pixel is to choose by the shadow.

out vec3 inLight, inShade;
out vec4 inShadowMap;
flat out float whichShadowMap;

const float MEAN_GRAIN = 0.93;
const float LEAST_ROUGHNESS = 0.36;        // a sharper gloss would flicker from vertex to vertex

void lightVertex(Item item) {
    float bare = 0.2 * item.wears * step(0.9, openAndEdge.y);
    Finish finish = Finish(mix(item.colour.rgb * MEAN_GRAIN, STEEL, bare), max(item.roughness, LEAST_ROUGHNESS),
                           max(item.metalness, bare), polishOf(item.roughness));
    Shine light = shine(item.place, item.normal, openAndEdge.x, finish);
    inShade = develop(light.rest + item.glow);
    inLight = develop(light.rest + item.glow + light.key);
    inShadowMap = shadowPlace(item);
    whichShadowMap = float(has(item, IN_FOCUS));
}
