"""What the watch room's window shows: the harbour at night, and the drops on the glass.  python3 window_view.py

The harbour is painted in metres on a backdrop that stands 6 m outside; y = 0 is the horizon, at the height of the eye.
"""
import numpy as np
from paint import save_png, smooth

WIDE, ABOVE, BELOW, PIXELS = 12, 4, 3, 128          # pixels to a metre
SHORE = -.42
WARM, PALE, RED, GREEN = (1, .55, .18), (.85, .88, .8), (1, .08, .04), (.08, 1, .35)

x, y = np.meshgrid(np.linspace(-WIDE / 2, WIDE / 2, WIDE * PIXELS),
                   np.linspace(ABOVE, -BELOW, (ABOVE + BELOW) * PIXELS))
random = np.random.RandomState(13)


def waves(u, v, count=14):
    return sum(np.sin(u * random.normal() + v * random.normal() + random.uniform(0, 7))
               for _ in range(count)) / count ** .5


def box(left, right, low, high):
    return smooth(np.minimum(np.minimum(x - left, right - x), np.minimum(y - low, high - y)) * PIXELS + .5)


def spar(a, b, thick):
    along = np.subtract(b, a)
    t = np.clip(((x - a[0]) * along[0] + (y - a[1]) * along[1]) / along.dot(along), 0, 1)
    return smooth((thick / 2 - np.hypot(x - a[0] - t * along[0], y - a[1] - t * along[1])) * PIXELS + .5)


def cover(shape, colour):
    picture[:] += shape[..., None] * (np.array(colour) - picture)


def shine(shape, colour):
    picture[:] += shape[..., None] * np.array(colour)


def lamp(u, v, colour, size=.014, strength=1, water=SHORE):
    """A light with its halo in the rain, and its broken trail on the water below."""
    far = np.hypot(x - u, y - v) / size
    shine(strength * (1.3 * np.exp(-far * far) + .10 / (1 + (far / 2.6) ** 2) ** 1.5), colour)
    depth = np.maximum(water - y, 0)
    trail = (np.exp(-((x - u + sway * (.012 + .035 * depth)) / (size * (1.3 + 2.2 * depth))) ** 2)
             * np.exp(-depth / (size * 38)))
    shine(strength * .34 * trail * crests * (y < water), colour)


def house(u, foot, wide, high):
    roof = (smooth((foot + high + (wide / 2 - abs(x - u)) * .8 - y) * PIXELS + .5)
            * box(u - wide / 2, u + wide / 2, SHORE, 9))
    cover(roof, np.array((.0050, .0068, .0115)) * random.uniform(.6, 1.5))
    for _ in range(random.randint(0, 3)):
        left, low = u + random.uniform(-.36, .2) * wide, foot + random.uniform(.25, .7) * high
        shine(box(left, left + .020, low, low + .028) * random.uniform(.15, .8), WARM)


def crane(u, lean):
    tip = (u + lean * .62, SHORE + 1.12)
    for a, b, thick in (((u - .11, SHORE), (u - .04, SHORE + .5), .022),
                        ((u + .11, SHORE), (u + .04, SHORE + .5), .022),
                        ((u - .09, SHORE + .2), (u + .09, SHORE + .2), .016), ((u, SHORE + .55), tip, .024),
                        ((u - lean * .08, SHORE + .6), (u - lean * .08, SHORE + .86), .018),
                        ((u - lean * .08, SHORE + .86), tip, .008), (tip, (tip[0], SHORE + .6), .007)):
        cover(spar(a, b, thick), (.003, .004, .007))
    cover(box(u - .11, u + .11, SHORE + .48, SHORE + .62), (.003, .004, .007))
    lamp(*tip, RED, .010, .8)


def trawler(u, v, size, side):
    dark, along, up = (.002, .003, .005), (x - u) / size * side, (y - v) / size
    hull = np.minimum(np.minimum(.11 + .10 * np.maximum(along + .1, 0) ** 2 * 3 - up, up),
                      np.minimum(.42 + .5 * up - along, along + .46 + .2 * up))
    cover(smooth(hull * size * PIXELS + .5), dark)
    cover(np.exp(-(along / .42) ** 6 + np.minimum(up, 0) * 5) * (up < 0) * .7, dark)

    def at(a, b):
        return u + a * size * side, v + b * size
    cover(box(*sorted((at(-.32, 0)[0], at(-.08, 0)[0])), v, at(0, .29)[1]), dark)
    for a, b, thick in ((at(.16, .1), at(.16, .72), .016), (at(-.22, .25), at(-.22, .50), .012),
                        (at(.16, .70), at(.50, .21), .005),
                        (at(.16, .70), at(-.22, .48), .005), (at(.16, .22), at(-.06, .44), .010)):
        cover(spar(a, b, thick * size), dark)
    for a in (-.27, -.20, -.13):
        shine(box(at(a, 0)[0] - .02 * size, at(a, 0)[0] + .02 * size, at(0, .20)[1], at(0, .25)[1]) * .55, WARM)
    lamp(*at(.16, .73), PALE, .013, .8, v)
    lamp(*at(-.20, .22), WARM, .024, .3, v)


# Low cloud, lit from below by the town; water that mirrors it.
haze = np.exp(-abs(y - SHORE) / np.where(y > SHORE, 1.5, 1.1))
picture = np.array((.005, .009, .020)) + haze[..., None] * np.array((.022, .034, .058))
picture *= (1 + .13 * waves(x * .9, y * 2.6) * (y > SHORE))[..., None]
shine(np.exp(-((x + 1.6) / 2.2) ** 2 - ((y - SHORE) / .9) ** 2), (.028, .014, .004))
distance = np.log(np.maximum(SHORE + .25 - y, .01))
sway = waves(x * 3, distance * 60)
crests = smooth(.55 + .6 * waves(x * 9, distance * 75))
picture *= np.where(y < SHORE, .42 + .26 * crests, 1)[..., None]

hill = SHORE + smooth((1.3 - x) / 3.4) * (.85 + .07 * waves(x * 1.6, 0))
cover(smooth((hill - y) * PIXELS / 3) * (y > SHORE), (.010, .014, .024))
for row in (.46, .30, .15, 0):
    for u in np.arange(-6, .7 - row * 4.2, .19):
        house(u + random.uniform(-.04, .04), SHORE + row + .03, random.uniform(.13, .22), random.uniform(.09, .17))
cover(np.maximum(box(-1.56, -1.44, SHORE + .3, SHORE + .92),
                 smooth((SHORE + 1.24 - abs(x + 1.5) * 5.5 - y) * PIXELS / 5) * (y > SHORE + .9)),
      (.004, .006, .010))
shine(smooth((.028 - np.hypot(x + 1.5, y - SHORE - .82)) * PIXELS) * .4, (1, .8, .45))
crane(.25, 1), crane(-2.9, -1)

# The mole, with the lighthouse at its head.
cover(box(-6, 1.95, SHORE - .02, SHORE + .05), (.003, .004, .007))
cover(smooth((.062 - (y - SHORE) * .04 - abs(x - 1.8)) * PIXELS + .5) * box(0, 6, SHORE, SHORE + .62),
      (.035, .040, .050))
cover(np.maximum(box(1.74, 1.86, SHORE + .60, SHORE + .62), box(1.765, 1.835, SHORE + .68, SHORE + .72)),
      (.004, .005, .008))
shine(np.exp(-((y - SHORE - .65) / (.02 + .07 * abs(x - 1.8))) ** 2 - abs(x - 1.8) / np.where(x > 1.8, 1.8, .25)),
      (.10, .10, .085))
lamp(1.8, SHORE + .65, (1, .9, .65), .030)
for u in np.arange(-5.8, 1.6, .47):
    lamp(u + random.uniform(-.08, .08), SHORE + .13, WARM, random.uniform(.011, .017), random.uniform(.6, 1))
lamp(2.9, SHORE - .04, GREEN, .012, .7, SHORE - .1), lamp(1.15, SHORE - .30, RED, .013, .8, SHORE - .38)
trawler(-1.15, -1.28, 1.05, 1), trawler(.62, -.98, .62, -1), trawler(3.4, -1.4, 1.1, -1), trawler(-3.6, -1.0, .7, 1)
save_png('harbour', np.clip(picture, 0, 1) ** (1 / 2.2))

# Drops: each a little lens, bright below and dark above.
x, y = np.meshgrid(*[np.arange(512.)] * 2)
light, dark = np.zeros_like(x), np.zeros_like(x)
for _ in range(520):
    u, v, r = *random.uniform(4, 508, 2), .8 + 1.7 * random.uniform() ** 3
    light += np.exp(-((x - u) / r) ** 2 - ((y - v - r * .5) / (r * .7)) ** 2) * random.uniform(.15, .5)
    dark += np.exp(-((x - u) / r) ** 2 - ((y - v + r * .6) / r) ** 2) * .5
for _ in range(22):
    u, v, run = random.uniform(8, 504), random.uniform(60, 500), random.uniform(30, 110)
    light += np.exp(-((x - u - .9 * waves(y * .09, 0, 4)) / .8) ** 2) * (y < v) * smooth(1 - (v - y) / run) * .16
grey = light / (light + dark + 1e-3)
save_png('drops', np.dstack([grey * .74, grey * .80, grey * .88, light + dark]))
