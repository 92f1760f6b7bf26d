"""Fibres: the pattern of paper and card, 256 x 256 and grey, without seams. Cloudy pulp, a fine tooth, a few hairs."""
import os, sys
import numpy as np
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.append(os.path.join(HERE, '..', 'models', 'scripts'))
from film import write

SIZE = 256
chance = np.random.default_rng(11)


def cloud(shortest, longest):
    """Noise of the waves that fit into the picture between so many times."""
    far = np.hypot(*np.meshgrid(np.fft.fftfreq(SIZE) * SIZE, np.fft.fftfreq(SIZE) * SIZE))
    waves = (np.fft.fft2(chance.normal(size=(SIZE, SIZE))) * ((far >= longest) & (far < shortest))
             / np.maximum(far, 1) ** .7)
    noise = np.fft.ifft2(waves).real
    return noise / noise.std()


hairs = np.zeros((SIZE, SIZE))
for _ in range(260):
    x, y, turn, bend = *chance.uniform(0, SIZE, 2), chance.uniform(0, 2 * np.pi), chance.normal(0, .12)
    shade = chance.uniform(-1, .5)
    for _ in range(chance.integers(4, 13)):
        x, y, turn = x + np.cos(turn), y + np.sin(turn), turn + bend
        hairs[int(y) % SIZE, int(x) % SIZE] = shade

tone = .965 + .006 * cloud(30, 4) + .010 * cloud(128, 30) + .04 * hairs
write(os.path.join(HERE, 'fibres.png'), (np.clip(np.stack([tone] * 3, 2), 0, 1) * 255).astype(np.uint8))
