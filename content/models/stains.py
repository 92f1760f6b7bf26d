"""The dark patches that lie on surfaces: under the bomb, and where it went off.  python3 stains.py"""
import os, struct, zlib
import numpy as np

HERE = os.path.dirname(os.path.abspath(__file__))


def save(name, alpha):
    """White, to take the colour of its material."""
    size = len(alpha)
    pixels = np.full((size, size, 4), 255, np.uint8)
    pixels[..., 3] = np.round(np.clip(alpha, 0, 1) * 255)
    chunks = ((b'IHDR', struct.pack('>IIBBBBB', size, size, 8, 6, 0, 0, 0)),
              (b'IDAT', zlib.compress(b''.join(b'\0' + row.tobytes() for row in pixels), 9)), (b'IEND', b''))
    with open(os.path.join(HERE, name + '.png'), 'wb') as file:
        file.write(b'\x89PNG\r\n\x1a\n')
        for kind, data in chunks:
            file.write(struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data)))


def grid(size):
    return np.meshgrid(*[np.linspace(-1, 1, size)] * 2)


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)


x, y = grid(64)
save('contact', smooth((1 - abs(x)) / .28) * smooth((1 - abs(y)) / .36))

x, y = grid(256)
random = np.random.RandomState(7)
rays = sum(np.sin(k * np.arctan2(y, x) + random.uniform(0, 7)) / k ** .55 for k in random.randint(3, 90, 46))
reach = .74 + .26 * rays / abs(rays).max()
save('scorch', smooth((1 - np.hypot(x, y) / reach) * 2.6))
