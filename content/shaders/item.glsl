// A vertex of the geometry pool, and the row of the item table that says where it stands and what it is made of.
// GeometryPool has the same two layouts.

layout(location = 0) in vec3 ownPlace;
layout(location = 1) in vec4 ownNormal;
layout(location = 2) in vec4 paint;
layout(location = 3) in vec2 uv;
layout(location = 4) in vec2 openAndEdge;
layout(location = 5) in float slot;

uniform highp sampler2D items;
uniform mat4 toScreen, toShadow, toFocusShadow;
uniform vec3 shadowFrom;
uniform vec2 shadowLifts;                  // in either map, for each metre from the key

const float LEAST_LIFT = 0.0005;           // shadows are cast by simpler meshes
const int SLOTS_IN_ROW = 128, TEXELS_IN_SLOT = 6;
const int UNLIT = 1, ADDITIVE = 2, SCANLINE = 4, ON_TOP = 8, DISTANCE_FIELD = 16, OPAQUE = 32, TWO_SIDED = 64,
          IN_FOCUS = 128, PATTERN = 256, WOOD = 512;

struct Item {
    vec3 place, normal;                    // of this vertex, in the world
    vec4 colour;
    vec3 glow;
    float wears, roughness, metalness, outline;
    int flags;
};

vec4 texel(int which) {
    int number = int(slot);
    return texelFetch(items, ivec2((number & (SLOTS_IN_ROW - 1)) * TEXELS_IN_SLOT + which, number >> 7), 0);
}

Item readItem() {
    mat4x3 matrix = transpose(mat3x4(texel(0), texel(1), texel(2)));
    vec3 squares = max(vec3(dot(matrix[0], matrix[0]), dot(matrix[1], matrix[1]), dot(matrix[2], matrix[2])), 1e-12);
    vec3 normal = mat3(matrix) * (ownNormal.xyz / squares);
    normal *= inversesqrt(dot(normal, normal) + 1e-20);

    vec4 colour = texel(3), glow = texel(4), finish = texel(5);
    int flags = int(finish.w);
    vec3 linear = paint.rgb * (paint.rgb * (paint.rgb * 0.305306 + 0.682171) + 0.012523);
    return Item(matrix * vec4(ownPlace, 1.0), normal, colour * vec4(linear, paint.a),
                glow.rgb * ((flags & UNLIT) != 0 ? paint.rgb : linear), glow.a, finish.x, finish.y, finish.z, flags);
}

bool has(Item item, int flag) {
    return (item.flags & flag) != 0;
}

// Where to look in the shadow map: a little off the surface, which would otherwise shade itself.
vec4 shadowPlace(Item item) {
    bool isInFocus = has(item, IN_FOCUS);
    float lift = (isInFocus ? shadowLifts.y : shadowLifts.x) * distance(item.place, shadowFrom);
    vec4 lifted = vec4(item.place + item.normal * max(lift, LEAST_LIFT), 1.0);
    return isInFocus ? toFocusShadow * lifted : toShadow * lifted;
}
