"""The uneven ink of the binder's rubber stamps: a border, and a pattern for the letters.  python3 stamp.py"""
import os, subprocess
import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))
random = np.random.RandomState(11)


def save(name, alpha):
    """White, to take the colour of its material."""
    pixels = np.full((*alpha.shape, 4), 255, np.uint8)
    pixels[..., 3] = np.round(np.clip(alpha, 0, 1) * 15) * 17
    subprocess.run(['convert', '-size', '%dx%d' % alpha.shape[::-1], '-depth', '8', 'rgba:-', '-strip',
                    os.path.join(HERE, name + '.png')],
                   input=pixels.tobytes(), check=True)


def noise(shape, size):
    """Blotches about that many pixels across, with a spread of 1."""
    y, x = np.meshgrid(*map(np.fft.fftfreq, shape), indexing='ij')
    blotches = np.fft.ifft2(np.fft.fft2(random.normal(size=shape)) * np.exp(-(x * x + y * y) * size * size * 4)).real
    return blotches / blotches.std()


def ink(shape, grain):
    """Pressed harder on the left, and dry in specks."""
    pressure = np.linspace(1.25, 1, shape[1]) + .12 * noise(shape, shape[0] / 3)
    return np.clip(pressure + .3 * noise(shape, grain), .15, .95)


HIGH, WIDE, CORNER = 160, 512, 18
y, x = np.meshgrid(np.arange(HIGH) - HIGH / 2 + .5, np.arange(WIDE) - WIDE / 2 + .5, indexing='ij')
dx, dy = abs(x) - (WIDE / 2 - 4 - CORNER), abs(y) - (HIGH / 2 - 4 - CORNER)
depth = (CORNER - np.hypot(np.maximum(dx, 0), np.maximum(dy, 0)) - np.minimum(np.maximum(dx, dy), 0)
         + .5 * noise(x.shape, 3))
lines = sum(np.clip(half - abs(depth - middle) + .5, 0, 1) for middle, half in ((4.5, 4.5), (16, 1.5)))
save('border', lines * ink(x.shape, 2))
save('ink', ink((24, 128), 1))
