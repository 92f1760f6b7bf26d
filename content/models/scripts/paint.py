"""What the scripts that paint pictures share."""
import os, struct, zlib
import numpy as np

MODELS = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def save_png(name, picture):
    """Rows from the top, of channels from 0 to 1: grey with alpha, a colour, or a colour with alpha."""
    height, width, channels = picture.shape
    pixels = np.round(np.clip(picture, 0, 1) * 255).astype(np.uint8)
    rows = np.diff(pixels, axis=1, prepend=np.zeros((height, 1, channels), np.uint8))
    chunks = ((b'IHDR', struct.pack('>IIBBBBB', width, height, 8, {2: 4, 3: 2, 4: 6}[channels], 0, 0, 0)),
              (b'IDAT', zlib.compress(b''.join(b'\1' + row.tobytes() for row in rows), 9)), (b'IEND', b''))
    with open(os.path.join(MODELS, name + '.png'), 'wb') as file:
        file.write(b'\x89PNG\r\n\x1a\n')
        for kind, data in chunks:
            file.write(struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data)))


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)
