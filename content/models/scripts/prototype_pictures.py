"""The two pictures of the prototypes: the rhythm's strip and the ticker's mask."""
import os, sys
import numpy as np
sys.path.append(os.path.dirname(os.path.abspath(__file__)))
from film import MODELS, write


def beats(cycle=240, wide=64):
    """Two cycles, from the bottom up, with a mark for each sixth. The fifth is the one to hit."""
    sage, white, yellow = (147, 160, 151), (243, 241, 234), (244, 192, 30)
    marks = {0: (26, 2, sage), 2: (16, 3, white), 3: (16, 3, white), 4: (30, 6, yellow)}
    pixels = np.full((2 * cycle, wide, 3), (16, 17, 20), np.uint8)
    for sixth in range(13):
        half, thick, colour = marks.get(sixth % 6, (5, 1, sage))
        y = 2 * cycle - sixth * cycle // 6
        pixels[max(y - thick, 0):y + thick, wide // 2 - half:wide // 2 + half] = colour
    return pixels


def dots(columns=84, rows=21, cell=8):
    """Dark, with a hole for each lamp."""
    y, x = np.mgrid[:cell, :cell] - (cell - 1) / 2
    one = np.where((np.hypot(x, y) < cell * .47)[..., None], (150, 70, 20, 24), (11, 3, 3, 255))
    return np.tile(one.astype(np.uint8), (rows, columns, 1))


write(os.path.join(MODELS, 'prototype_beats.png'), beats())
write(os.path.join(MODELS, 'prototype_dots.png'), dots())
