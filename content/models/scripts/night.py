"""The pictures of the title's night: sky and sea, ripples, fog, and the lighthouse's beam.  python3 night.py

harbour.py has the shapes that carry them, and the same directions: degrees to the right of straight ahead, and up.
"""
import numpy as np
from paint import save_png, smooth

MOON, LIGHTHOUSE, TOWN = (-29, 13), 27.5, (-41, -37.5, -35, -31.5, -24.5, -21.5)
DISC, MOON_PICTURE = 1.28, 1.6        # the moon's radius, and half the width of its picture
SEAS = ((-.30, .42, .36), (.24, .36, .24), (.36, .08, .27), (.68, .26, .13), (.60, -.12, .19), (-.62, .10, .32),
        (-.20, -.36, .27), (-.50, -.42, .15), (-.05, .76, .14))
random = np.random.RandomState(11)


def save(name, *channels):
    """Three channels are a colour, a fourth is its alpha. One is the alpha of white, to take the colour of its
    material."""
    if len(channels) == 1:
        channels = (np.ones_like(channels[0]), *channels)
    save_png(name, np.dstack(channels))


def noise(u, v, across, octaves=4):
    """From 0 to 1. It repeats as u goes from 0 to 1, with so many lumps; v counts lumps."""
    total = 0
    for octave in range(octaves):
        cells = across * 2 ** octave
        grid = random.rand(256, cells)
        x, y = u * cells, v * 2 ** octave
        i, j, s, t = np.floor(x).astype(int), np.floor(y).astype(int), smooth(x % 1), smooth(y % 1)
        rows = [grid[(j + k) % 256, i % cells] * (1 - s) + grid[(j + k) % 256, (i + 1) % cells] * s for k in (0, 1)]
        total = total + (rows[0] * (1 - t) + rows[1] * t) / 2 ** octave
    return total / (2 - 2 ** (1 - octaves))


def grid(width, height):
    return np.meshgrid((np.arange(width) + .5) / width, (np.arange(height) + .5) / height)


def light(colour, amount):
    return np.array([int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)]) * amount[..., None]


def bell(x, width):
    return np.exp(-(x / width) ** 2)


def moon_disc(x, y, cloud):
    far = np.hypot(x, y)
    sea = np.clip(sum(smooth((1.3 - np.hypot(x - a, y - b) / r) / .9) for a, b, r in SEAS), 0, 1)
    colour = light('#eef4f0', 1 - .10 * far ** 3) - light('#2b2723', sea)
    save('night_moon', *colour.transpose(2, 0, 1), smooth((1.03 - far) / .09) * (1 - .82 * cloud))


def sky():
    """Finer ahead and at the horizon: both angles grow with the square of the way from the picture's middle. The same
    clouds pass before the moon, whose picture is finer still."""
    u, v = grid(1024, 512)
    right, up = 180 * (2 * u - 1) * abs(2 * u - 1), 90 * (1 - 2 * v) * abs(1 - 2 * v)
    x, y = grid(128, 128)
    x, y = (2 * x - 1) * MOON_PICTURE, (1 - 2 * y) * MOON_PICTURE
    around, high = (np.append(right, x / np.cos(np.radians(MOON[1])) + MOON[0]) / 360 + .5,
                    abs(np.append(up, y + MOON[1])))
    clouds = smooth((noise(around, 14 * np.log(high + 5) / 2.6, 22, 5) - .40) * 3.4) * smooth(high / 5)
    moon_disc(x / DISC, y / DISC, clouds[u.size:].reshape(x.shape))
    cloud, height = clouds[:u.size].reshape(u.shape), abs(up)
    moon = np.hypot(right - MOON[0], up - MOON[1])
    air = (light('#050a11', np.ones_like(u)) + light('#1c3440', np.exp(-height / 15))
           + light('#16242a', np.exp(-height / 3.5)))
    above = (air + light('#35526b', np.exp(-moon / 13) * (1.15 - .75 * cloud))
             + light('#6f8592', np.exp(-moon / 3.4) * (1 - .6 * cloud))
             + light('#0d161b', 4 * cloud * (1 - cloud) * np.exp(-moon / 22) * 1.6) - light('#050a0e', cloud)
             + light('#2e1d08', bell(right + 33, 12) * np.exp(-height / 2.6)))
    below = (air * .92
             + light('#7d97a8', bell(right - MOON[0], 2.6 + height * .20) * np.exp(-height / 22) * smooth(height / 2.5))
             + light('#1b3040', bell(right - MOON[0], 22) * np.exp(-height / 22))
             + light('#d9a050', bell(right - LIGHTHOUSE, .45 + height * .085) * np.exp(-height / 11)
                     * smooth((height - 1.3) / 1.5)))
    for lamp in TOWN:
        below += light('#9a6420', bell(right - lamp, .16 + height * .05) * np.exp(-height / 3.2))
    shore = smooth(up / .5 + .5)[..., None]
    picture = above * shore + below * (1 - shore) + (random.rand(*u.shape, 1) - .5) / 255
    save('night_sky', *picture.transpose(2, 0, 1))


def ripples():
    """The dark sides of the waves, from the horizon to 32 degrees below it."""
    u, v = grid(512, 384)
    far = 34 * np.log(v + .045)
    waves = sum(noise(u, far * pace, across, 3) * weight for pace, across, weight in
                ((1.5, 26, smooth(1 - v / .3)), (1.2, 11, smooth(v / .3) * smooth((.75 - v) / .45)),
                 (1, 5, smooth((v - .3) / .45))))
    save('night_ripples', np.round(smooth((waves - .40) * 4.2) * smooth(v / .14) * smooth((1 - v) / .2) * 31) / 31)


def fog():
    u, v = grid(512, 128)
    save('night_fog', smooth((noise(u, 4.5 * v, 5) - .25) * 1.7) * smooth(v / .6) ** 1.5 * smooth((1 - v) / .4))


def beam():
    u, v = grid(256, 64)
    save('night_beam', bell((2 * v - 1) / (u + .05), .5) * (1 - u) ** 1.4 * (.55 + .45 * np.exp(-6 * u))
         * smooth((1 - abs(2 * v - 1)) / .2))


sky(), ripples(), fog(), beam()
