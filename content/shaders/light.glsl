// How light arrives and is thrown back, for vertex and fragment shaders alike. World space, y up, linear colours.

struct Spot {
    vec3 place, direction;
    vec3 light;                            // colour times strength, as white would show it at one metre
    float rim;                             // cosine of half the cone
};

const int MOST_LAMPS = 8;

uniform vec3 eye;
uniform Spot key, fill, third;
uniform int lampCount;
uniform vec4 lampPlaces[MOST_LAMPS];       // w: 1 / range squared
uniform vec3 lampLights[MOST_LAMPS];
uniform vec3 up, down, door, toDoor;       // the room: from above, from below, the open door and where it is
uniform float exposure;

struct Spotlit {
    vec3 toLamp, light;
};

struct Finish {
    vec3 tint;
    float roughness, metalness;
    float polish;                          // how well it mirrors the door
};

struct Shine {
    vec3 key, rest;                        // apart, since only the key casts a shadow
};

const vec3 STEEL = vec3(0.397, 0.413, 0.423);

float fifth(float x) {
    float square = x * x;
    return square * square * x;
}

// Of a material as a whole: with its grain, plaster would be blotchy.
float polishOf(float roughness) {
    return 1.0 - smoothstep(0.45, 0.7, roughness);
}

Spotlit arriving(Spot spot, vec3 place) {
    vec3 way = spot.place - place;
    float near = inversesqrt(dot(way, way) + 1e-6);
    vec3 toLamp = way * near;
    return Spotlit(toLamp, spot.light * (smoothstep(spot.rim, 1.0, -dot(toLamp, spot.direction)) * near * near));
}

// One spot on one surface; normal and toEye have length 1.
vec3 reflected(Spotlit spot, vec3 normal, vec3 toEye, Finish f) {
    vec3 between = normalize(toEye + spot.toLamp);
    float lamp = max(dot(normal, spot.toLamp), 0.0), view = max(dot(normal, toEye), 0.001);
    float a = f.roughness * f.roughness, b = a * a, k = a * 0.5, facing = max(dot(normal, between), 0.0);
    float spread = facing * facing * (b - 1.0) + 1.0;
    vec3 mirror = mix(vec3(0.04), f.tint, f.metalness);
    mirror += (1.0 - mirror) * fifth(1.0 - max(dot(toEye, between), 0.0));
    float gloss = b / (4.0 * spread * spread * (lamp * (1.0 - k) + k) * (view * (1.0 - k) + k));
    return ((1.0 - mirror) * (1.0 - f.metalness) * f.tint + mirror * gloss) * lamp * spot.light;
}

// The third spot and the small lamps, which give no gloss.
vec3 dull(vec3 place, vec3 normal) {
    Spotlit spot = arriving(third, place);
    vec3 light = spot.light * max(dot(normal, spot.toLamp), 0.0);
    for (int i = 0; i < lampCount; ++i) {
        vec3 way = lampPlaces[i].xyz - place;
        float square = dot(way, way) + 1e-8, left = max(1.0 - square * lampPlaces[i].w, 0.0);
        light += lampLights[i] * (left * left * clamp(0.4 + 0.6 * dot(normal, way) * inversesqrt(square), 0.0, 1.0));
    }
    return light;
}

vec3 room(vec3 normal, vec3 toEye, Finish f) {
    vec3 seen = reflect(-toEye, normal), mirror = mix(vec3(0.04), f.tint, f.metalness);
    mirror += (max(vec3(1.0 - f.roughness), mirror) - mirror) * fifth(1.0 - max(dot(normal, toEye), 0.0));
    vec3 soft = mix(down, up, 0.5 + 0.5 * normal.y) + door * 0.13 * max(dot(normal, toDoor), 0.0);
    vec3 sharp = mix(down, up, 0.5 + 0.5 * seen.y)
               + door * (f.polish * pow(max(dot(seen, toDoor), 1e-3), mix(14.0, 2.0, f.roughness)));
    return (1.0 - f.metalness) * f.tint * soft + mirror * sharp;
}

// open: how much of the room's light arrives; it does not dim the lamps.
Shine shine(vec3 place, vec3 normal, float open, Finish f) {
    vec3 toEye = normalize(eye - place);
    return Shine(reflected(arriving(key, place), normal, toEye, f),
                 reflected(arriving(fill, place), normal, toEye, f) + open * room(normal, toEye, f)
                     + dull(place, normal) * f.tint * (1.0 - 0.6 * f.metalness));
}

// From light to the screen. The last line is within about a step in 255 of sRGB's curve.
vec3 develop(vec3 x) {
    x *= exposure;
    x = clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
    return min(12.92 * x, max(1.13005 * sqrt(max(x - 0.00228, 0.0)) - 0.13448 * x + 0.005719, 0.0387));
}
