"""Soft patches: the shadow under the bomb, where it went off, the fire's core, and a window's reflection on dark glass.
python3 stains.py"""
import numpy as np
from paint import save_png, smooth


def save(name, alpha):
    """White, to take the colour of its material."""
    save_png(name, np.dstack([np.ones_like(alpha)] * 3 + [alpha]))


def grid(size):
    return np.meshgrid(*[np.linspace(-1, 1, size)] * 2)


x, y = grid(64)
save('contact', smooth((1 - abs(x)) / .28) * smooth((1 - abs(y)) / .36))

x, y = grid(192)
random = np.random.RandomState(5)
far = np.hypot(*np.meshgrid(np.fft.fftfreq(192) * 192, np.fft.fftfreq(192) * 192))


def billows(steep, low, high):
    """Round lumps with creases between them: noise of these wave lengths, folded at nought."""
    waves = (np.fft.fft2(random.normal(size=far.shape))
             * np.where((far > low) & (far < high), np.maximum(far, 1) ** -steep, 0))
    noise = np.fft.ifft2(waves).real
    return abs(noise) / noise.std()


lumps = .8 * billows(1.6, 1.2, 6) + .45 * billows(1.1, 5, 14) + .16 * billows(1, 14, 40)
save('blaze', smooth((1.05 - np.hypot(x, y)) / .7) * (.05 + .95 * np.clip(lumps / 1.7, 0, 1)))

x, y = grid(256)
random = np.random.RandomState(7)
rays = sum(np.sin(k * np.arctan2(y, x) + random.uniform(0, 7)) / k ** .55 for k in random.randint(3, 90, 46))
reach = .74 + .26 * rays / abs(rays).max()
save('scorch', smooth((1 - np.hypot(x, y) / reach) * 2.6))

x, y = grid(64)
slant = x + .55 * y                                               # two panes, the upper corner brightest
panes = (smooth((slant + .78) / .06) * smooth((-.16 - slant) / .06)
         + .6 * smooth((slant + .05) / .06) * smooth((.17 - slant) / .06))
save('sheen', panes * (.25 + .75 * smooth((.7 - y) / 1.7)) * smooth((1 - np.maximum(abs(x), abs(y))) / .04))
