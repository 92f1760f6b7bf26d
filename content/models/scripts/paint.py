"""What the scripts that paint pictures share."""
import os, struct, zlib
import numpy as np

MODELS = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))


def save_png(name, picture):
    """Rows from the top, of three or four channels from 0 to 1."""
    height, width, channels = picture.shape
    pixels = np.round(np.clip(picture, 0, 1) * 255).astype(np.uint8)
    chunks = ((b'IHDR', struct.pack('>IIBBBBB', width, height, 8, 6 if channels == 4 else 2, 0, 0, 0)),
              (b'IDAT', zlib.compress(b''.join(b'\0' + row.tobytes() for row in pixels), 9)), (b'IEND', b''))
    with open(os.path.join(MODELS, name + '.png'), 'wb') as file:
        file.write(b'\x89PNG\r\n\x1a\n')
        for kind, data in chunks:
            file.write(struct.pack('>I', len(data)) + kind + data + struct.pack('>I', zlib.crc32(kind + data)))


def smooth(t):
    t = np.clip(t, 0, 1)
    return t * t * (3 - 2 * t)
